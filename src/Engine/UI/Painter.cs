using Whistlemark.Engine.Text;
namespace Whistlemark.Engine.UI;
public sealed class Painter
{
    public float Width;
    public float Height;
    public void Fill(float x, float y, float width, float height, Colour colour) { }
    public void Sprite(Sprite sprite, float x, float y, float width, float height, Colour colour) { }
    public void Wedge(Sprite sprite, float x, float y, float width, float height, float share, Colour colour) { }
    public void Picture(IPicture picture, float x, float y, float width, float height, Colour colour) { }
    public void Text(string text, TextStyle style, Colour colour, float x, float y, float width, float height, TextAlign align, VerticalAlign vertical, bool wraps) { }
}
public sealed class Brush { }
