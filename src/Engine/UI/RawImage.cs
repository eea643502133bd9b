namespace Whistlemark.Engine.UI;

/// <summary>A texture that somebody else owns: a photograph, or the picture of an off-screen camera.</summary>
public sealed class RawImage : Graphic
{
    public IPicture? Texture { get; set; }

    protected internal override void Paint(Painter painter)
    {
        if (Texture is not null) painter.Picture(Texture, 0f, 0f, painter.Width, painter.Height, Colour);
    }
}

/// <summary>A texture on the graphics card.</summary>
public interface IPicture
{
    /// <summary>The graphics card's number for it; 0 while there is none.</summary>
    uint TextureId { get; }

    /// <summary>True for what a camera has drawn: its first row is the lowest one.</summary>
    bool IsUpsideDown { get; }
}
