/*
 * Paints the match from above on a canvas: field, keepers, players with their aims and tasks, the
 * ball's trail and a title. Positions on the pitch go through On, which turns them into picture
 * points, while Dot, Fill and Write do the simple painting. FollowBall has to be called at least
 * once before the first Draw, which reads the last point of the trail. The scene must be loaded
 * before a board is made, because the manager is looked up at construction.
 */
using System.Globalization;
using System.Numerics;
using SkiaSharp;
using Whistlemark.Art.Stadium;
using Whistlemark.Players;
using Whistlemark.TeamAI;

namespace Whistlemark.Bench.Tactics;

/// <summary>
/// The pitch with everybody on it, where each is going and what he is about. Side A is red and plays to the right; the
/// ball draws its way since the last picture.
/// </summary>
internal sealed class TacticsBoard
{
    public const int Width = 640, Height = 430;
    /// <summary>
    /// Picture points to one unit of the pitch, so ten units are 56 points.
    /// </summary>
    private const float Scale = 5.6f;

    private static readonly SKColor red = new(0xe0, 0x3a, 0x3a), blue = new(0x3a, 0x6f, 0xe0);

    private readonly TeamAIManager teams = SceneManager.Find<TeamAIManager>()!;
    private readonly List<Vector3> trail = [];

    public void FollowBall() => trail.Add(teams.ball!.Transform.Position);

    public void Draw(SKCanvas canvas)
    {
        Fill(canvas, new SKRect(0, 0, Width, Height), SKColors.White);
        Fill(canvas, new SKRect(4, 4, Width - 4, Height - 4), new SKColor(0x2f, 0x6b, 0x35));
        DrawLines(canvas);
        // Either keeper may be missing and is then left out.
        foreach (var keeper in (ReadOnlySpan<SceneObject?>)[teams.goalkeeperA, teams.goalkeeperB])
            if (keeper is not null) Dot(canvas, keeper.Transform.Position, keeper == teams.goalkeeperA ? red : blue, "G");
        foreach (var player in teams.teamA) DrawPlayer(canvas, player, red);
        foreach (var player in teams.teamB) DrawPlayer(canvas, player, blue);
        using var way = new SKPaint { Color = new SKColor(255, 255, 255, 150), StrokeWidth = 1.5f, IsAntialias = true };
        // A jump of three units or more between two points is left out, so that a ball put down
        // elsewhere draws no line across the pitch.
        for (int i = 1; i < trail.Count; i++)
            if (Vector3.Distance(trail[i], trail[i - 1]) < 3f) canvas.DrawLine(On(trail[i - 1]), On(trail[i]), way);
        using var ball = new SKPaint { Color = SKColors.Yellow, IsAntialias = true };
        // The dot grows with the ball's height: at 2 units up its radius is 5.5 instead of 3.5.
        canvas.DrawCircle(On(trail[^1]), 3.5f + trail[^1].Y, ball);
        // The last point stays, so that the next trail begins where this one ended.
        trail.RemoveRange(0, trail.Count - 1);
        string title = string.Create(CultureInfo.InvariantCulture, $"{GameTime.Now:0.0} s   {teams.CurrentRestartPhase}   ball: {(teams.possessingTeam == 0 ? "loose" : teams.teamAHasBall ? "red" : "blue")}{(teams.IsNormalLivePlay ? "" : "   (held)")}");
        Write(canvas, title, 12, 20, SKColors.White, 13);
    }

    /// <summary>
    /// The axes change places: Z runs to the right and X runs down. A place 10 units along Z and 5
    /// along X from the centre lands at 320 + 56 = 376 and 215 + 6 + 28 = 249.
    /// </summary>
    private static SKPoint On(Vector3 place) => new(Width / 2f + (place.Z - Pitch.Centre.Z) * Scale, Height / 2f + 6 + (place.X - Pitch.Centre.X) * Scale);

    private static void DrawPlayer(SKCanvas canvas, AIPlayerController player, SKColor colour)
    {
        // Without a path there is no destination to point at, so no line is drawn.
        if (player.agent is { HasPath: true } agent)
        {
            bool runs = player.HasActiveTacticalAssignment;
            using var aim = new SKPaint { Color = (runs ? SKColors.Yellow : colour).WithAlpha(170), StrokeWidth = runs ? 2 : 1, IsAntialias = true };
            canvas.DrawLine(On(player.Transform.Position), On(agent.Destination), aim);
        }

        Dot(canvas, player.Transform.Position, player.IsActiveAndEnabled ? colour : SKColors.Gray,
            player.Name.Replace("homePlayer", "").Replace("awayPlayer", ""));
        // The first match wins: a tactical assignment shows its movement intent. After that, the
        // four plain roles show nothing as long as they have no defensive assignment. With one,
        // its name is written, and other roles without one show the role itself.
        string about = player.HasActiveTacticalAssignment ? player.CurrentFootballMovementIntent.ToString()
            : player.role is AIPlayerController.AIRole.Attacker or AIPlayerController.AIRole.Defender or AIPlayerController.AIRole.SetPiecePosition or AIPlayerController.AIRole.Idle && player.CurrentDefensiveAssignment == AIPlayerController.DefensiveAssignment.None ? ""
            : player.CurrentDefensiveAssignment != AIPlayerController.DefensiveAssignment.None ? player.CurrentDefensiveAssignment.ToString()
            : player.role.ToString();
        Write(canvas, about, On(player.Transform.Position).X + 8, On(player.Transform.Position).Y - 5, SKColors.White, 9);
    }

    private static void DrawLines(SKCanvas canvas)
    {
        using var line = new SKPaint { Color = new SKColor(255, 255, 255, 90), Style = SKPaintStyle.Stroke, StrokeWidth = 1, IsAntialias = true };
        SKPoint a = On(new(Pitch.Left, 0, Pitch.GoalLineA)), b = On(new(Pitch.Right, 0, Pitch.GoalLineB));
        canvas.DrawRect(new SKRect(a.X, a.Y, b.X, b.Y), line);
        canvas.DrawLine(On(Pitch.Centre with { X = Pitch.Left }), On(Pitch.Centre with { X = Pitch.Right }), line);
        canvas.DrawCircle(On(Pitch.Centre), Pitch.CircleRadius * Scale, line);
        // The second number is the direction from the goal line into the field.
        foreach (var (goal, inwards) in ((float, float)[])[(Pitch.GoalLineA, 1f), (Pitch.GoalLineB, -1f)])
        {
            // At goal line B the inner edge lies 16.5 * 5.6 = 92.4 points to the left of the line,
            // so the two are sorted to give the rectangle its left side first.
            SKPoint from = On(new(-20.16f, 0, goal)), to = On(new(20.16f, 0, goal + inwards * 16.5f));
            canvas.DrawRect(new SKRect(MathF.Min(from.X, to.X), from.Y, MathF.Max(from.X, to.X), to.Y), line);
            // Subtracting the direction puts the goal one unit behind its line, outside the field.
            canvas.DrawLine(On(new(-3.66f, 0, goal - inwards)), On(new(3.66f, 0, goal - inwards)), line);
        }
    }

    private static void Dot(SKCanvas canvas, Vector3 place, SKColor colour, string text)
    {
        using var fill = new SKPaint { Color = colour, IsAntialias = true };
        canvas.DrawCircle(On(place), 6.5f, fill);
        // Starts left of the centre by a rough half of the text's width, more for two characters
        // than for one.
        Write(canvas, text, On(place).X - (text.Length > 1 ? 5 : 2.5f), On(place).Y + 3, SKColors.White, 8.5f);
    }

    private static void Fill(SKCanvas canvas, SKRect area, SKColor colour)
    {
        using var fill = new SKPaint { Color = colour };
        canvas.DrawRect(area, fill);
    }

    private static void Write(SKCanvas canvas, string text, float x, float y, SKColor colour, float size)
    {
        using var ink = new SKPaint { Color = colour, IsAntialias = true };
        using var font = new SKFont(SKTypeface.Default, size);
        // The y is the baseline, so the letters stand above it.
        canvas.DrawText(text, x, y, SKTextAlign.Left, font, ink);
    }
}
