using SkiaSharp;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Text;

namespace Whistlemark.Engine.Rendering;

/// <summary>A speech bubble for a <see cref="WorldLabel"/>, with the speaker's name over his words and a tip that points down at him.</summary>
public sealed record SpeechPlate(Colour Fill, Colour Ink) : WorldPlate
{
    /// <summary>Height of the tip, and how near its middle may come to the sides.</summary>
    internal const float Tip = 26f, TipMargin = 44f;

    private const float Margin = 26f, Corner = 16f, WidestLine = 620f;

    public string Speaker { get; init; } = "";

    public Colour SpeakerInk { get; init; } = Ink;

    internal override Texture Paint(string text, Colour mark)
    {
        bool rightToLeft = Texts.Selected.RightToLeft;
        var words = new TypesetText(text, new TextStyle(Face.Bold, 36f, 46f), 1f, ToSkia(Ink), SKColors.Empty, 0f,
            WidestLine, wraps: true, rightToLeft ? TextAlign.End : TextAlign.Start);
        var speaker = new TypesetText(Speaker, new TextStyle(Face.Body, 28f, 38f), 1f, ToSkia(SpeakerInk), SKColors.Empty, 0f, WidestLine);
        float width = MathF.Max(words.Width, speaker.Width) + 2f * Margin, height = words.Height + speaker.Height + 1.4f * Margin;

        using var bitmap = new SKBitmap(new SKImageInfo((int)MathF.Ceiling(width), (int)MathF.Ceiling(height + Tip), SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        using (var paint = new SKPaint { Color = ToSkia(Fill), IsAntialias = true })
        using (var tip = SKPath.ParseSvgPathData("M-24 0h48L0 26z"))
        {
            canvas.Clear(SKColors.Transparent);
            canvas.DrawRoundRect(0f, 0f, width, height, Corner, Corner, paint);
            tip.Offset(width / 2f, height - 1f);
            canvas.DrawPath(tip, paint);
            speaker.Paint(canvas, rightToLeft ? width - Margin - speaker.Width : Margin, 0.7f * Margin);
            words.Paint(canvas, rightToLeft ? width - Margin - words.Width : Margin, 0.7f * Margin + speaker.Height);
        }

        return new Texture(text, bitmap.Width, bitmap.Height, bitmap.GetPixelSpan().ToArray());
    }
}
