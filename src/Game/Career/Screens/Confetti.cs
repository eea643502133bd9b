using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Career.Screens;

/// <summary>Paper that rains on a champion, in his colours, for as long as anybody looks.</summary>
public sealed class Confetti : Graphic
{
    private const int Pieces = 140;
    private const float Size = 12f;

    private double startedAt;

    public IReadOnlyList<Colour> Colours { get; set; } = [Look.Chalk, Look.Ash];

    protected override void OnEnable() => startedAt = GameTime.RealNow;

    protected override void Paint(Painter painter)
    {
        float time = (float)(painter.Now - startedAt);
        for (int i = 0; i < Pieces; i++)
        {
            // Each piece has a way of its own, without anybody keeping track of it.
            float own = Share(i, 0.618034f), speed = 70f + 90f * Share(i, 0.414214f), reach = painter.Height + 2f * Size;
            float fallen = speed * (time - 4f * own);
            if (fallen < 0f) continue;
            float x = painter.Width * Share(i, 0.732051f) + 26f * MathF.Sin(time * (0.7f + own) + i), y = fallen % reach - Size;
            // A turning piece shows its edge now and then.
            float width = Size * MathF.Abs(MathF.Cos(time * (2f + 3f * own) + i));
            painter.Fill(x, y, MathF.Max(width, 1.5f), Size * 0.62f, Colours[i % Colours.Count].WithOpacity(0.9f));
        }
    }

    private static float Share(int piece, float step) => (piece + 1) * step % 1f;
}
