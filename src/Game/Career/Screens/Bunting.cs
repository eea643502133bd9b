using Whistlemark.Catalogue;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Career.Screens;

/// <summary>The flags of all nations of the world cup, on a string along the top of the window.</summary>
public sealed class Bunting : Graphic
{
    private const float FlagSize = 13f, StringHeight = 1.5f;

    private static readonly string[] nations = [.. Clubs.Of(Leagues.WorldCupIndex).Select(static nation => nation.Name)];
    private int hung;

    public static SceneObject AddTo(Canvas canvas)
    {
        var bunting = canvas.Transform.AddStretched("Bunting");
        bunting.Add(new Bunting());
        return bunting.Owner;
    }

    protected override void Paint(Painter painter)
    {
        painter.Fill(0f, 0f, painter.Width, StringHeight, Look.Ash);
        float apart = painter.Width / nations.Length;
        // One more in each picture: the first time a flag is shown it must be painted, and all at once would hold up the screen.
        if (hung < nations.Length) hung++;
        for (int i = 0; i < hung; i++) TeamBadge.Paint(painter, nations[i], (i + 0.5f) * apart - FlagSize / 2f, StringHeight, FlagSize);
    }
}
