using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.App.Advertising;

/// <summary>What a firm shows when it has the whole screen. The firms are those of the boards round the pitch.</summary>
internal sealed record SponsorPoster(string Firm, string Slogan, Colour Ground, Colour Ink, Icon Sign)
{
    private static readonly SponsorPoster[] all =
    [
        new("NORDLYS AIR", "sponsor_nordlys", Colour.Hex("#13406B"), Colour.Hex("#E8EEF2"), new Icon("M2 15l20-9-7 13-4-5zM11 14l11-8M11 14v5l2-2.5")),
        new("KORVO TYRES", "sponsor_korvo", Colour.Hex("#B83A20"), Colour.Hex("#FFFFFF"),
            new Icon("M12 2.5a9.5 9.5 0 1 0 .01 0M12 7a5 5 0 1 0 .01 0M12 11a1 1 0 1 0 .01 0M12 7v4M12 13v4M7 12h4M13 12h4")),
        new("MOLINO PASTA", "sponsor_molino", Colour.Hex("#F2C230"), Colour.Hex("#8C1C13"),
            new Icon("M7.5 2v6.5a4.5 4.5 0 0 0 9 0V2M10.5 2v6M13.5 2v6M12 13v9")),
        new("HALDE CLOCKS", "sponsor_halde", Colour.Hex("#16181D"), Colour.Hex("#F5F5F0"), Icon.Watch),
    ];

    private static SponsorPoster? last;

    /// <summary>Never the same firm twice running.</summary>
    public static SponsorPoster Random()
    {
        // What is advertised has no bearing on a match, so it leaves the match's own chance alone.
        var others = all.Where(static poster => poster != last).ToArray();
        return last = others[System.Random.Shared.Next(others.Length)];
    }

    public void Build(Canvas canvas)
    {
        canvas.Transform.AddStretched("Ground").Add(new PosterGround { Colour = Ground, Ink = Ink });
        var frame = canvas.AddFrame("Poster");
        frame.AddIcon("Sign", Sign, 820f, 170f, 340f, Ink);
        frame.AddText("Firm", Firm, Lettering.Display, 88f, 250f, 1100f, 112f, colour: Ink);
        frame.AddText("Slogan", "", new TextStyle(Face.Bold, 30f), 94f, 376f, 700f, 48f, colour: Ink).InTheirLanguage(Slogan);
    }

    /// <summary>The firm's colour with broad slanting bands, and a dark edge above and below for what the game says.</summary>
    private sealed class PosterGround : Graphic
    {
        private const float Edge = 76f, Band = 240f;

        private static readonly Sprite slant = new(Band, Band, static brush => brush.Shape("M0 24L9 0h9L9 24z", 0f, 0f, Band / 24f, Colour.White));

        public PosterGround() => BlocksPointer = true;

        public Colour Ink { get; init; }

        protected override void Paint(Painter painter)
        {
            painter.Fill(0f, 0f, painter.Width, painter.Height, Colour);
            for (float x = -Band; x < painter.Width; x += Band)
                painter.Sprite(slant, x, Edge, Band * 1.8f, painter.Height - 2f * Edge, Ink.WithOpacity(0.07f));
            painter.Fill(0f, 0f, painter.Width, Edge, Look.Ink900);
            painter.Fill(0f, painter.Height - Edge - 32f, painter.Width, Edge + 32f, Look.Ink900);
        }
    }
}
