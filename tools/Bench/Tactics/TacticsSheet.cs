/*
 * Plays a match and paints moments of it side by side into one PNG picture. Run prepares the scene
 * and referee, plays up to the first moment, gives a set piece if asked, then takes turns between
 * Play and the board's Draw. Play records the ball after every step, which is what the board's
 * trail is made of.
 */
using SkiaSharp;
using Whistlemark.Bench.Matches;

namespace Whistlemark.Bench.Tactics;

/// <summary>A match seen from above, moment after moment, as a coach would draw it.</summary>
internal static class TacticsSheet
{
    public static int Run(Arguments arguments)
    {
        int frames = (int)arguments.Number("frames", 12), columns = (int)arguments.Number("columns", 3);
        double every = arguments.Number("every", 2);
        Runtime.Start((ulong)arguments.Number("seed", 1));
        SceneCatalogue.Register();
        MatchDay.Prepare(arguments);
        if (!SceneManager.Load("Divere")) return 1;
        Runtime.Step();
        var referee = new ScriptedReferee(static _ => { }, arguments.Has("goalless")) { Eye = arguments.Has("unfair") ? null : new FairEye() };
        referee.Enter();

        // Rounds up: 12 frames in 3 columns need 4 rows, 13 need 5.
        int rows = (frames + columns - 1) / columns;
        using var surface = SKSurface.Create(new SKImageInfo(columns * TacticsBoard.Width, rows * TacticsBoard.Height));
        var board = new TacticsBoard();
        // One interval short, because the loop plays one before each picture: 10 - 2 = 8 seconds
        // here, and the first picture comes at about 10.
        Play(arguments.Number("from", 10) - every, board, referee);
        if (arguments.Has("award")) Awards.Give(arguments.Text("award", ""), (float)arguments.Number("z", -30), referee);
        for (int i = 0; i < frames; i++)
        {
            Play(every, board, referee);
            // Saved and restored around each picture, or the shifts would add up.
            surface.Canvas.Save();
            surface.Canvas.Translate(i % columns * TacticsBoard.Width, i / columns * TacticsBoard.Height);
            board.Draw(surface.Canvas);
            surface.Canvas.Restore();
        }

        using var file = File.Create(arguments[0] ?? "tactics.png");
        using var data = surface.Snapshot().Encode(SKEncodedImageFormat.Png, 90);
        data.SaveTo(file);
        return 0;
    }

    private static void Play(double seconds, TacticsBoard board, ScriptedReferee referee)
    {
        for (double until = GameTime.Now + seconds; GameTime.Now < until;)
        {
            Runtime.Step();
            referee.Act();
            board.FollowBall();
        }
    }
}
