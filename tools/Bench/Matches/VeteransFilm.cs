using System.Numerics;
using Raylib_cs;
using Whistlemark.Engine.Rendering;
using Whistlemark.Veterans;

namespace Whistlemark.Bench.Matches;

/// <summary>Plays an older match until a certain thing happens and shows it, picture after picture.</summary>
internal static class VeteransFilm
{
    private static readonly Dictionary<string, Func<SceneObject?>> moments = new()
    {
        ["play"] = static () => GameTime.Now > 5 ? SceneManager.FindByTag("Ball") : null,
        ["pass"] = static () => Find(static player => player.LastKickTime == GameTime.Now && !player.LastKickWasShot),
        ["shot"] = static () => Find(static player => player.LastKickTime == GameTime.Now && player.LastKickWasShot),
        ["slide"] = static () => Find(static player => Is(player, "Slide")),
        ["fall"] = static () => Find(static player => player.IsDown && !Is(player, "Slide")),
        ["throw"] = static () => Find(static player => Is(player, "ThrowIn")),
        ["freekick"] = static () => SoccerPlayer.currentFreeKickTaker?.Owner,
        ["corner"] = static () => Find(static player => Is(player, "CornerIdle")),
        ["party"] = static () => Find(static player => Is(player, "Celebrate")),
        ["card"] = static () => SceneManager.Find<Veterans.Referee>() is { RefCard.ActiveSelf: true } referee ? referee.Owner : null,
        ["red"] = static () => Find(static player => player.IsRed),
        ["catch"] = static () => SceneManager.FindAll<GoalKeeper>().Find(static keeper => keeper.Animator.CurrentState().Is("Catch"))?.Owner,
        ["off"] = static () => Find(static player => player.isMatchFirstHalfFinished),
    };

    public static string Help => $"""
        WHAT FILE.png                         what happened, picture after picture
        WHAT is                               {string.Join(" ", moments.Keys)}
        --nth N                               not the first time
        --after S --every S --frames N
        --from METRES                         away from it
        --stand                               from where television films
        --ball                                follows the ball
        """;

    public static int Run(Arguments arguments)
    {
        if (arguments[0] is not { } what || !moments.TryGetValue(what, out var happens)) return 2;
        GameWindow.Open("Whistlemark bench", 960, 540);
        AppServices.Create();
        var half = new VeteransHalf(arguments, (ulong)arguments.Number("seed", 1));
        SceneObject? hero = null, last = null;
        for (int left = (int)arguments.Number("nth", 1); left > 0 && !half.HasEnded; last = hero)
        {
            half.Step();
            hero = happens();
            if (hero is not null && hero != last) left--;
        }

        if (half.HasEnded || hero is null) return 1;
        Console.WriteLine($"{GameTime.Now:F1} s: {hero.Name}");
        if (arguments.Has("ball")) hero = SceneManager.FindByTag("Ball")!;
        var pictures = new Raylib_cs.Image[(int)arguments.Number("frames", 12)];
        Play(half, arguments.Number("after", 0));
        for (int i = 0; i < pictures.Length; i++)
        {
            Play(half, arguments.Number("every", 0.15));
            Follow(hero, (float)arguments.Number("from", 8), arguments.Has("stand"));
            GameWindow.Draw();
            GameWindow.Draw();
            pictures[i] = WindowCapture.Take();
        }

        return Raylib.ExportImage(Shot.ContactSheet(pictures), arguments[1] ?? what + ".png") ? 0 : 1;
    }

    private static void Play(VeteransHalf half, double seconds)
    {
        for (double until = GameTime.Now + seconds; GameTime.Now < until - 1e-6 && !half.HasEnded;) half.Step();
    }

    private static void Follow(SceneObject hero, float distance, bool fromStand)
    {
        var place = hero.Transform.Position.WithY(0.9f);
        var eye = fromStand ? new Vector3(OldGround.Left - 20f, 20f, place.Z) : place + new Vector3(-distance, distance * 0.35f, -distance * 0.4f);
        ViewPoint.Take(FormattableString.Invariant($"{eye.X},{eye.Y},{eye.Z}>{place.X},{place.Y},{place.Z}@{(fromStand ? 34 : 45)}"));
    }

    private static SceneObject? Find(Func<SoccerPlayer, bool> happens) => SoccerPlayer.All.FirstOrDefault(happens)?.Owner;

    private static bool Is(SoccerPlayer player, string state) => player.Animator.CurrentState().Is(state);
}
