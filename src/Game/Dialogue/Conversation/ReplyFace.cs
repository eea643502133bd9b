using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Widgets;

namespace Whistlemark.Dialogue;

/// <summary>One of the four replies, under the number that gives it.</summary>
public sealed class ReplyFace : Graphic
{
    private const float TextX = 54f;
    private static readonly TextStyle style = new(Face.Bold, 18f, 23f);

    private string text = "";
    private bool isChosen;

    public required Button Button { get; init; }

    public required int Number { get; init; }

    public void Show(string reply)
    {
        text = reply;
        isChosen = false;
        Button.Interactable = true;
        Owner.SetActive(true);
    }

    public void Close(bool isChosen)
    {
        this.isChosen = isChosen;
        Button.Interactable = false;
    }

    protected override void Paint(Painter painter)
    {
        bool isOpen = Button.Interactable, isBright = isChosen || (isOpen && Button.IsFocused);
        float fade = isOpen || isChosen ? 1f : 0.4f;
        painter.Sprite(isBright ? Boxes.ButtonFocused : Boxes.InkPanel, 0f, 0f, painter.Width, painter.Height, Colour.White.WithOpacity(fade));
        var ink = isBright ? Look.OnFlag : Look.Chalk.WithOpacity(fade);
        painter.Text(Numbers.Of(Number), Lettering.Number(24f), isBright ? ink : Look.Ash.WithOpacity(fade), 20f, 0f, 24f, painter.Height);
        painter.Text(text, style, ink, TextX, 0f, painter.Width - TextX - 20f, painter.Height, wraps: true);
    }

    protected override void PaintFocus(Painter painter)
    {
        if (Button.Interactable) FocusFlag.Paint(painter, paper: false);
    }
}
