using Whistlemark.Engine.Rendering;

namespace Whistlemark.Engine.UI;

/// <summary>A texture that somebody else owns: a portrait, or what an off-screen camera sees.</summary>
public sealed class RawImage : Graphic
{
    public Texture? Texture { get; set; }

    protected internal override void Paint(Painter painter)
    {
        if (Texture.IsAlive()) painter.Picture(Texture, 0f, 0f, painter.Width, painter.Height, Colour);
    }
}
