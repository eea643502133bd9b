/*
 * Films a stretch of a match at even intervals and exports the pictures as one contact sheet. Run
 * sets up the scene and its scripted referee, and its local Play advances both while moving the
 * referee's body after the ball. Take captures a single picture and also serves other benches,
 * which must have set their view before calling it.
 */
using System.Numerics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.UI;

namespace Whistlemark.Bench.Matches;

/// <summary>A stretch of a match as the player sees it, picture after picture, with a referee who keeps up with play.</summary>
internal static class MatchFilm
{
    /// <summary>
    /// Metres a second, and the distance in metres beyond which the referee starts to move.
    /// </summary>
    private const float Pace = 5.5f, FromBall = 11f;

    public const string Help = """
        FILE.png                              a stretch of a match
        --from S --every S --frames N --columns N
        --camera first|shoulder|television|ball
        --bare                                without the screens
        --seed N
        """;

    public static int Run(Arguments arguments)
    {
        GameWindow.Open("Whistlemark bench", 960, 540);
        Runtime.Start((ulong)arguments.Number("seed", 1));
        AppServices.Create();
        SceneCatalogue.Register();
        MatchDay.Prepare(arguments);
        if (!SceneManager.Load("Divere")) return 1;
        Runtime.Step();
        var script = new ScriptedReferee(static _ => { }, goalless: false) { Eye = new FairEye() };
        script.Enter();
        string camera = arguments.Text("camera", "shoulder");
        // The ball camera is no mode of the game's switcher; Follow sets its view anew before each
        // picture instead.
        if (camera != "ball") MatchSound.Look(camera);

        var ball = SceneManager.FindByTag("Ball")!.Transform;
        var legs = SceneManager.FindByTag("Referee")!.Transform;
        var pictures = new Raylib_cs.Image[(int)arguments.Number("frames", 30)];
        Play(arguments.Number("from", 20));
        for (int i = 0; i < pictures.Length; i++)
        {
            Play(arguments.Number("every", 1.0 / 3));
            if (camera == "ball") Follow(ball.Position);
            pictures[i] = Take(arguments.Has("bare"));
        }

        return Raylib_cs.Raylib.ExportImage(Shot.ContactSheet(pictures, (int)arguments.Number("columns", 6)), arguments[0] ?? "film.png") ? 0 : 1;

        void Play(double seconds)
        {
            for (double until = GameTime.Now + seconds; GameTime.Now < until - 1e-6;)
            {
                Runtime.Step();
                script.Act();
                var way = (ball.Position - legs.Position).Flat();
                // Moves him about 9 cm a step, and only while he is more than 11 m off, so he
                // halts near that distance and can't overrun the ball. He turns towards it even
                // when standing.
                if (way.Length() > FromBall) legs.Position += way.NormalizedOrZero() * (Pace * GameTime.Delta);
                legs.Rotation = Rotations.Look(way);
            }
        }
    }

    /// <summary>The referee's script needs the screens that the picture is to be without.</summary>
    internal static Raylib_cs.Image Take(bool bare)
    {
        // Lists only the canvases that are on, so that switching them back doesn't show one that
        // the game had hidden.
        var canvases = bare ? SceneManager.FindAll<Canvas>().FindAll(static canvas => canvas.Enabled) : [];
        foreach (var canvas in canvases) canvas.Enabled = false;
        GameWindow.Draw();
        GameWindow.Draw();
        foreach (var canvas in canvases) canvas.Enabled = true;
        return WindowCapture.Take();
    }

    private static void Follow(Vector3 ball)
    {
        var eye = ball + new Vector3(-9f, 3.5f, -3f);
        // The eye rises with the ball but the target stays at a height of 0.8 m, so a high ball is
        // looked down past, with the ground in view.
        ViewPoint.Take(FormattableString.Invariant($"{eye.X},{eye.Y},{eye.Z}>{ball.X},{0.8f},{ball.Z}@45"));
    }
}
