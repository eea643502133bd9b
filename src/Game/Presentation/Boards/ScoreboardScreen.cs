using SkiaSharp;
using Whistlemark.Art;
using Whistlemark.Art.Stadium;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Text;
using Whistlemark.Match;

namespace Whistlemark.Presentation;

/// <summary>
/// The great screen in the stadium, in the stadium's own language: who plays, the score and the minute. It is painted
/// anew when one of them changes.
/// </summary>
public sealed class ScoreboardScreen : Component
{
    private const int Width = 640, Height = 224;
    private (string? Home, string? Away, int HomeGoals, int AwayGoals, int Minute) shown = (null, null, 0, 0, -1);
    private Texture? picture;
    private readonly Material screen = new("Led scoreboard", StadiumShaders.Led) { Queue = Lamps.GlareQueue + 1 };

    protected override void OnCreate()
    {
        if (Get<Renderer>() is { } renderer) renderer.SharedMaterial = screen;
    }

    protected override void OnUpdate()
    {
        var now = (MatchDataTransfer.HomeTeam, MatchDataTransfer.AwayTeam, FirstHalfData.HomeTeamGoals, FirstHalfData.AwayTeamGoals,
            TimerController.Instance?.Minutes ?? 0);
        if (now == shown) return;
        shown = now;
        picture?.Destroy();
        screen.MainTexture = picture = Painting.Draw("Scoreboard", Width, Height, Paint);
    }

    protected override void OnDestroy()
    {
        picture?.Destroy();
        screen.Destroy();
    }

    private void Paint(SKCanvas canvas)
    {
        using var small = new SKFont(SystemFaces.Find(900), 40f);
        using var large = new SKFont(SystemFaces.Find(900), 118f);
        using var paint = new SKPaint { IsAntialias = true, Color = Colour.Hex("#0A1013").ToSkia() };
        canvas.DrawRect(0, 0, Width, Height, paint);
        PaintTeam(shown.Home, 160f);
        PaintTeam(shown.Away, Width - 160f);

        paint.Color = Colour.Hex("#F5F8F4").ToSkia();
        canvas.DrawFitted(shown.HomeGoals.ToString(), 160f, 182f, 160f, large, paint);
        canvas.DrawFitted(shown.AwayGoals.ToString(), Width - 160f, 182f, 160f, large, paint);
        paint.Color = Colour.Hex("#FF7A1A").ToSkia();
        canvas.DrawFitted($"{shown.Minute}'", Width / 2f, 156f, 130f, small, paint);

        void PaintTeam(string? name, float middle)
        {
            if (name is null) return;
            paint.Color = (Clubs.Find(name)?.Kit.Shirt ?? Colour.White).ToSkia();
            canvas.DrawRect(middle - 140f, 66f, 280f, 8f, paint);
            paint.Color = Colour.Hex("#F5F8F4").ToSkia();
            canvas.DrawFitted(Clubs.Find(name)?.NameInCapitals ?? name, middle, 52f, 280f, small, paint);
        }
    }
}
