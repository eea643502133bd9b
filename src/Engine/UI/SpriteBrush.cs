using SkiaSharp;

namespace Whistlemark.Engine.UI;

/// <summary>
/// Paints a sprite with smooth shapes, in canvas units from the top left. Each call is finished at once; there is
/// no state to set up or put back.
/// </summary>
public sealed class SpriteBrush
{
    private readonly SKCanvas canvas;

    internal SpriteBrush(SKCanvas canvas) => this.canvas = canvas;

    public void Box(float x, float y, float width, float height, float radius, Colour colour)
    {
        using var paint = Filled(colour);
        canvas.DrawRoundRect(x, y, width, height, radius, radius, paint);
    }

    /// <summary>An outline that lies wholly inside the box.</summary>
    public void Outline(float x, float y, float width, float height, float radius, float thickness, Colour colour)
    {
        using var paint = Drawn(colour, thickness);
        float half = thickness / 2f, round = MathF.Max(0f, radius - half);
        canvas.DrawRoundRect(x + half, y + half, width - thickness, height - thickness, round, round, paint);
    }

    /// <summary>The soft shadow of a box that stands a little above its ground.</summary>
    public void Shadow(float x, float y, float width, float height, float radius, float drop, float blur, Colour colour)
    {
        using var paint = Filled(colour);
        using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur / 2f);
        paint.MaskFilter = soft;
        canvas.DrawRoundRect(x, y + drop, width, height, radius, radius, paint);
    }

    public void Circle(float x, float y, float radius, Colour colour)
    {
        using var paint = Filled(colour);
        canvas.DrawCircle(x, y, radius, paint);
    }

    public void Ring(float x, float y, float radius, float thickness, Colour colour)
    {
        using var paint = Drawn(colour, thickness);
        canvas.DrawCircle(x, y, radius, paint);
    }

    public void Line(float x1, float y1, float x2, float y2, float thickness, Colour colour)
    {
        using var paint = Drawn(colour, thickness);
        canvas.DrawLine(x1, y1, x2, y2, paint);
    }

    /// <summary>The lines of a path in SVG's notation, moved and scaled; the thickness grows with the scale.</summary>
    public void Trace(string path, float x, float y, float scale, float thickness, Colour colour)
    {
        using var paint = Drawn(colour, thickness);
        Draw(path, x, y, scale, paint);
    }

    /// <summary>The area of a path in SVG's notation, moved and scaled.</summary>
    public void Shape(string path, float x, float y, float scale, Colour colour)
    {
        using var paint = Filled(colour);
        Draw(path, x, y, scale, paint);
    }

    /// <summary>A box whose colour changes from one edge to the opposite one.</summary>
    public void Shade(float x, float y, float width, float height, Colour from, Colour to, bool sideways = false)
    {
        using var paint = new SKPaint { IsAntialias = true };
        using var shader = SKShader.CreateLinearGradient(
            new SKPoint(x, y), sideways ? new SKPoint(x + width, y) : new SKPoint(x, y + height),
            [Of(from), Of(to)], SKShaderTileMode.Clamp);
        paint.Shader = shader;
        canvas.DrawRect(x, y, width, height, paint);
    }

    private void Draw(string path, float x, float y, float scale, SKPaint paint)
    {
        using var shape = SKPath.ParseSvgPathData(path) ?? throw new FormatException($"'{path}' is no path.");
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(scale);
        canvas.DrawPath(shape, paint);
        canvas.Restore();
    }

    private static SKPaint Filled(Colour colour) => new() { IsAntialias = true, Color = Of(colour) };

    private static SKPaint Drawn(Colour colour, float thickness) => new()
    {
        IsAntialias = true,
        Color = Of(colour),
        Style = SKPaintStyle.Stroke,
        StrokeWidth = thickness,
        StrokeCap = SKStrokeCap.Round,
        StrokeJoin = SKStrokeJoin.Round,
    };

    private static SKColor Of(Colour colour)
    {
        var (r, g, b, a) = colour.ToBytes();
        return new SKColor(r, g, b, a);
    }
}
