namespace Whistlemark.Engine.UI;

/// <summary>Anything that shows a text: a label on the screen or one that floats over a head.</summary>
public interface ITextLabel : IMortal
{
    string Text { get; set; }

    Colour Colour { get; set; }
}
