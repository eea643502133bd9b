using System.Globalization;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Menus.LeaguePicker;

/// <summary>The way from the first division to the world cup: a stop for each level that opens something, and where the referee is.</summary>
public sealed class LevelRoad : Graphic
{
    private const float First = 80f, Step = 330f, Line = 69f, Stop = 40f;

    private static readonly Sprite open = new(Stop, Stop, static brush =>
    {
        brush.Circle(Stop / 2f, Stop / 2f, Stop / 2f, Look.Flag);
    });

    private static readonly Sprite closed = new(Stop, Stop, static brush =>
    {
        brush.Circle(Stop / 2f, Stop / 2f, Stop / 2f - 1f, Look.Ink800);
        brush.Ring(Stop / 2f, Stop / 2f, Stop / 2f - 2f, 3f, Colour.Hex("#8FA1A8"));
    });

    /// <summary>Levels at which leagues open, each with what it opens.</summary>
    private static readonly (int Level, string Text)[] stops =
        [(1, "road_first_divisions"), (3, "road_top_leagues"), (10, ""), (13, "")];

    public int Level { get; set; } = 1;

    private string[] names = [];
    private string you = "";

    public void Refresh()
    {
        // The two great competitions are names, and names are the same in every language.
        names = [.. stops.Select(static stop => stop.Text.Length > 0 ? Texts.Get("UITexts", stop.Text)
            : Leagues.All.First(league => league.RequiredLevel == stop.Level).Name)];
        you = Texts.Get("UITexts", "road_you", Level);
    }

    protected override void OnCreate() => Refresh();

    protected override void Paint(Painter painter)
    {
        float end = First + (stops.Length - 1) * Step, here = PlaceOf(Level);
        painter.Sprite(Boxes.Round3, First, Line - 3f, end - First, 6f, Look.InkLine);
        if (here > First) painter.Sprite(Boxes.Round3, First, Line - 3f, here - First, 6f, Look.Flag);
        for (int i = 0; i < stops.Length; i++)
        {
            float x = First + i * Step;
            bool reached = Level >= stops[i].Level;
            painter.Sprite(reached ? open : closed, x - Stop / 2f, Line - Stop / 2f, Colour.White);
            painter.Text(stops[i].Level.ToString(CultureInfo.InvariantCulture), Lettering.Number(19f), reached ? Look.OnFlag : Look.Chalk,
                x - Stop / 2f, Line - Stop / 2f, Stop, Stop, TextAlign.Centre);
            painter.Text(names[i], Lettering.Strong, Look.Chalk, x - Stop / 2f, Line + 26f, i == stops.Length - 1 ? 140f : Step - 20f, 22f);
        }

        FocusFlag.PaintMarker(painter, here, Line + 4f, 50f);
        if (here < end) painter.Text(you, Lettering.Strong, Look.Chalk, here + 14f, 32f, Step - 60f, 22f);
        else painter.Text(you, Lettering.Strong, Look.Chalk, here - Step, 32f, Step - 36f, 22f, TextAlign.End);
    }

    /// <summary>Between two stops the referee has come as far as his level says, and never stands on a stop he hasn't reached.</summary>
    private static float PlaceOf(int level)
    {
        for (int i = 1; i < stops.Length; i++)
        {
            if (level >= stops[i].Level) continue;
            float share = (level - stops[i - 1].Level) / (float)(stops[i].Level - stops[i - 1].Level);
            return First + (i - 1 + 0.25f + share * 0.6f) * Step;
        }

        return First + (stops.Length - 1) * Step;
    }
}
