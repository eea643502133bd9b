/*
 * Plays the asked number of halves in each of five views and prints one line of percentages per
 * view. Play loads a fresh match, lets PlayersEye steer and a fair ScriptedReferee answer, and has
 * SightWatch count into the SightCount that the halves of a view share. With a file name as first
 * argument a window is opened, and the pictures from all these halves end up on one sheet.
 */
using Whistlemark.Engine.Rendering;
using Whistlemark.Match;

namespace Whistlemark.Bench.Matches;

/// <summary>Counts, view by view, how much the player has seen of what he is asked about.</summary>
internal static class Sight
{
    public const string Help = """
        [--halves N]                          how much of what he is asked the player could see, in each view:
                                              the last touch may be in the picture and yet hidden behind somebody
        --view N                              only in this one, from 0
        --seconds N   --seed N
        FILE.png                              pictures of the questions as well
        """;

    public static int Run(Arguments arguments)
    {
        // Null means that no pictures are wanted, and the window, the services and the export
        // depend on that.
        List<Raylib_cs.Image>? pictures = arguments[0] is null ? null : [];
        if (pictures is not null) GameWindow.Open("Whistlemark bench", 960, 540);
        Console.WriteLine(SightCount.Heading);
        for (int view = 0; view < 5; view++)
        {
            if (arguments.Has("view") && (int)arguments.Number("view", 0) != view) continue;
            var count = new SightCount();
            for (int half = 0; half < (int)arguments.Number("halves", 1); half++) Play(half, view, arguments, count, pictures);
            Console.WriteLine(count);
        }

        // Without pictures the result is 0; with them it is 1 if the sheet can't be written.
        return pictures is null || Raylib_cs.Raylib.ExportImage(Shot.ContactSheet([.. pictures], 4), arguments[0]!) ? 0 : 1;
    }

    private static void Play(int half, int view, Arguments arguments, SightCount count, List<Raylib_cs.Image>? pictures)
    {
        // The seed depends on the half and not on the view, so the views are compared over the
        // same seeds.
        Runtime.Start((ulong)arguments.Number("seed", 1) + (ulong)half);
        if (pictures is not null) AppServices.Create();
        SceneCatalogue.Register();
        MatchDay.Prepare(arguments);
        SceneManager.Load("Divere");
        Runtime.Step();
        var script = new ScriptedReferee(static _ => { }, goalless: false) { Eye = new FairEye() };
        script.Enter();
        var cameras = SceneManager.Find<CameraSwitcher>()!;
        cameras.SetMode(CameraMode.BroadcastTV);
        // The view's number is how often the camera is switched on from the broadcast one, so view
        // 0 is the broadcast view itself.
        for (int i = 0; i < view; i++) cameras.UI_SwitchCamera();
        count.View = cameras.CurrentCamera!.Name;
        // It looks up objects of the scene as it is created, as the watch below does, so both must
        // come after the load and be new for each half.
        var legs = new PlayersEye();
        var watch = new SightWatch(cameras, count, pictures);
        for (int step = 0; step < arguments.Number("seconds", 180) * 60f; step++)
        {
            Runtime.Step();
            // The axes set here take effect in a later step, while the watch judges the picture of
            // the step just made.
            legs.Act();
            script.Act();
            watch.Look();
        }
    }
}
