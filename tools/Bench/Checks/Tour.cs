/*
 * Plays the game as a new player would and checks the window and the stored career on the way. Run
 * gives GameStart.Play a callback that moves one iterator on by an item per call, so the clicks,
 * looks and waits of Way and Half happen piece by piece while the game runs. They are lazy:
 * nothing in them happens before the iterator gets there. A logged error makes the callback quit
 * the game, and isThrough tells a finished tour from a game that ended early.
 */
using System.Numerics;
using Whistlemark.App.Loading;
using Whistlemark.Bench.Benchmarks;
using Whistlemark.Bench.Matches;
using Whistlemark.Career;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Storage;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Profile;

namespace Whistlemark.Bench.Checks;

/// <summary>
/// The real game in its window, from the first start through one match to quitting. All waiting is counted in the game's own
/// steps, so a slow machine only takes longer.
/// </summary>
internal static class Tour
{
    public const string Help = """
        FOLDER                                goes a new player's way through the real game, with its data in an empty folder:
                                              fails at an error, a match that isn't booked once, or a window that shows nothing
        """;

    private const int MostStepsOfWaiting = 60 * 60, StepsOfPlay = 6 * 60, StepsBetweenLooks = 12;

    /// <summary>
    /// Also false while there is no loader at all.
    /// </summary>
    private static bool IsLoading => AsyncLoader.Instance is { IsLoading: true };

    public static int Run(Arguments arguments)
    {
        // A folder that doesn't exist yet will do; one with anything in it is refused before the
        // data folder is set.
        if (arguments[0] is not { } folder || (Directory.Exists(folder) && Directory.EnumerateFileSystemEntries(folder).Any()))
        {
            Console.Error.WriteLine("The tour needs an empty folder.");
            return 2;
        }

        // Set before the game starts, so that it finds no earlier career and leaves its data here.
        DataFolder.Root = folder;
        bool hasFailed = false, isThrough = false;
        // What the way throws is logged as a failed step, like any fault of the game.
        Log.Written += (level, _, _) => hasFailed |= level == LogLevel.Error;
        // Flattens the stretches into single items, which lets the callback know nothing of where
        // one ends and the next begins.
        using var way = Way().SelectMany(static stretch => stretch).GetEnumerator();
        GameStart.Play(() =>
        {
            // Once quitting is requested the way stands still; otherwise its last wait would go on
            // counting.
            if (hasFailed) Runtime.Quit();
            else if (!Runtime.QuitRequested) way.MoveNext();
        });
        // Logged only if no error explains the early end. The handler above hears this one too, so
        // the result becomes 1.
        if (!isThrough && !hasFailed) Log.Error("The game ended before the player quit.");
        return hasFailed ? 1 : 0;

        // Each stretch gives one item for each step that it takes.
        IEnumerable<IEnumerable<object?>> Way()
        {
            Chance.Seed(1);
            AudioOutput.Volume = 0f;
            yield return Do(GameStart.FirstWay);
            yield return Click("Play1");
            // Under snow nobody could tell the grass by its colour.
            MatchDataTransfer.SelectedWeather = WeatherMode.Clear;
            yield return Click("KitsCheckedButton");
            foreach (var stretch in Half(lastMinute: 45, static () => SceneManager.Active.Name == "HalftimeRoom")) yield return stretch;
            ExpectBooked(0);
            yield return Click("StartButton");
            foreach (var stretch in Half(lastMinute: 90, static () => Usable("SignButton") is not null)) yield return stretch;
            yield return Click("SignButton");
            yield return See("UpgradesTab");
            yield return Do("key:Escape");
            yield return See("CareerButton");
            ExpectBooked(1);
            // Set before the click, because the way is no longer moved on once the game has been
            // asked to quit.
            isThrough = true;
            yield return Do("click:QuitButton");
            // Never comes true: either the game ends during this wait, or the wait runs out and
            // throws.
            yield return Until("the end of the game", static () => false);
        }
    }

    private static IEnumerable<IEnumerable<object?>> Half(int lastMinute, Func<bool> isOver)
    {
        yield return See("StartMatchButton");
        yield return Until("the pitch in the window", WindowPicture.ShowsGrass);
        Chance.Seed(1);
        var referee = new ScriptedReferee(static _ => { }, goalless: true);
        referee.Enter();
        var ball = SceneManager.FindByTag("Ball")!.Transform;
        // A copy of the position, so it still tells where the ball lay after the ball has moved.
        var spot = ball.Position;
        yield return Do("key:Space");
        yield return Until("the kick-off", () => TimerController.IsMatchOn && Vector3.Distance(ball.Position, spot) > 2f);
        // Worked out only when the iterator gets here, after the kick-off, so the 360 frames count
        // from there.
        int playEnds = GameTime.Frame + StepsOfPlay;
        yield return Until("some play", () => GameTime.Frame > playEnds, referee.Act);
        // Moves the clock on to the half's last minute, 2700 s for minute 45, instead of playing
        // the half out.
        TimerController.Instance!.currentTime = lastMinute * 60f;
        yield return Until($"the whistle after minute {lastMinute}", isOver, referee.Act);
    }

    private static void ExpectBooked(int matches)
    {
        var profile = RefereeData.Load();
        int weeks = Fixtures.Load().Weeks.Count(static week => week.matches.Any(static match => match.IsPlayed));
        // A match has to show in all three: the count, the ratings and the weeks. A week counts
        // once however many of its matches are played, so one booked match means one week.
        if (profile.matchesPlayed != matches || profile.ratings.Count != matches || weeks != matches)
            Log.Error($"After {matches} matches the career has {profile.matchesPlayed}, with {profile.ratings.Count} ratings and results in {weeks} weeks.");
    }

    /// <summary>
    /// Waits for the button to be seen and usable first, since a click before that could hit
    /// nothing.
    /// </summary>
    private static IEnumerable<object?> Click(string button) => See(button).Concat(Do($"click:{button}"));

    private static IEnumerable<object?> See(string button) =>
        Until($"{button} in the window", () => Usable(button) is { } usable && WindowPicture.Shows(usable));

    /// <summary>
    /// Null if the object or its button is missing, or the button can't be used yet.
    /// </summary>
    private static Button? Usable(string name) => SceneManager.FindByName(name)?.Get<Button>() is { CanUse: true } button ? button : null;

    private static IEnumerable<object?> Do(string orders)
    {
        for (var script = new InputScript(orders); script.Step();) yield return null;
    }

    private static IEnumerable<object?> Until(string what, Func<bool> hasCome, Action? meanwhile = null)
    {
        // Counts up to 3600 steps. Those spent loading aren't among them, as the inner loop yields
        // without moving the counter.
        for (int waited = 1; waited <= MostStepsOfWaiting; waited++)
        {
            // A scene is prepared beside the game, for as long as the machine needs.
            do yield return null;
            while (IsLoading);

            // Such a step counts towards the limit, but skips both the look and the referee.
            if (ScriptedReferee.ThankSponsor()) continue;
            // Looks at every twelfth step only, because some conditions read the whole window
            // back.
            if (waited % StepsBetweenLooks == 0 && hasCome())
            {
                Console.WriteLine($"{SceneManager.Active.Name}: {what}");
                yield break;
            }

            meanwhile?.Invoke();
        }

        throw new TimeoutException($"In {SceneManager.Active.Name} the player waits in vain for {what}.");
    }
}
