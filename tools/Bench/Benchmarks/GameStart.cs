using System.Diagnostics;
using System.Globalization;
using Whistlemark.App.Loading;
using Whistlemark.App.Quality;
using Whistlemark.Bench.Matches;
using Whistlemark.Engine.Storage;
using Whistlemark.Engine.UI;

namespace Whistlemark.Bench.Benchmarks;

/// <summary>
/// Starts the real game as a player does, twice in the same folder: through every menu, with a click on the first match.
/// Measures from that click until the match is on the screen, and what the game then keeps in memory.
/// </summary>
internal static class GameStart
{
    public const string Help = """
        [--starts N]                          starts the real game, walks through the menus and measures
                                              from the click on a match until it is there
        --quality low|medium|high
        """;

    /// <summary>From the very first start to the hub.</summary>
    public const string FirstWay = "wait:1; click:AcceptPrivacy; wait:0.5; click:SettingsButton; wait:0.5; key:Escape; wait:0.5; click:CareerButton; wait:1; click:CloseInfo; wait:0.5; "
        + "key:Down; wait:0.5; key:Down; wait:0.5; key:Down; wait:0.5; click:Anatolia; wait:0.5; click:ChooseLeague; wait:1; ";

    private const string LaterWay = "wait:1; click:SettingsButton; wait:0.5; key:Escape; wait:0.5; click:CareerButton; wait:1; ";
    private const string Hub = "click:UpgradesTab; wait:0.5; click:OffersTab; wait:0.5; click:StatisticsTab; wait:0.5; click:SeasonTab; wait:0.5; click:Play1; wait:0.1";
    private const double SecondsOfPlay = 10;

    public static int Run(Arguments arguments)
    {
        Settings.Set(MobileQualityManager.GraphicsQualityPrefKey,
            (int)Enum.Parse<GraphicsQualityProfile>(arguments.Text("quality", "medium"), ignoreCase: true));
        Settings.Save();
        for (int start = 1; start <= arguments.Number("starts", 2); start++)
        {
            // A process of its own: what the first start left in memory must not help the second.
            var game = new ProcessStartInfo(Environment.ProcessPath!, ["start-once", start == 1 ? FirstWay + Hub : LaterWay + Hub]);
            game.Environment["WHISTLEMARK_DATA"] = DataFolder.Root;
            // As the game's own project has it.
            game.Environment["DOTNET_TieredPGO"] = "0";
            Console.Write($"start {start}: ");
            using var process = Process.Start(game)!;
            process.WaitForExit();
            if (process.ExitCode != 0) return process.ExitCode;
        }

        return 0;
    }

    /// <summary>Runs the game from its own entry point until it ends; the player has his turn before each step.</summary>
    public static void Play(Action player)
    {
        Runtime.StepStarting += player;
        typeof(SceneCatalogue).Assembly.EntryPoint!.Invoke(null, [Array.Empty<string>()]);
    }

    /// <summary>The game itself, with a script in the player's place.</summary>
    public static int PlayOnce(Arguments arguments)
    {
        var script = new InputScript(arguments[0]!);
        ScriptedReferee? referee = null;
        (double Wall, double Thread, double AllCores) clicked = default;
        double shownAt = 0;
        Play(Step);
        return shownAt > 0 ? 0 : 1;

        void Step()
        {
            if (Runtime.QuitRequested) return;
            bool loading = AsyncLoader.Instance is { IsLoading: true };
            if (shownAt > 0)
            {
                referee!.Act();
                if (ProcessorClock.Wall - shownAt < SecondsOfPlay * 1000) return;
                Console.WriteLine($"{Environment.WorkingSet >> 20} MB in memory after {SecondsOfPlay:0} s");
                Runtime.Quit();
            }
            else if (clicked.Wall > 0 && !loading)
            {
                shownAt = ProcessorClock.Wall;
                Console.Write(string.Create(CultureInfo.InvariantCulture, $"from the click to the match {(shownAt - clicked.Wall) / 1000:F2} s ")
                    + string.Create(CultureInfo.InvariantCulture, $"({(ProcessorClock.Thread - clicked.Thread) / 1000:F2} s of work for the game's thread, {(ProcessorClock.AllCores - clicked.AllCores) / 1000:F2} s for all), "));
                referee = new ScriptedReferee(static _ => { }, goalless: true);
                referee.Enter();
            }
            else if (clicked.Wall == 0 && loading)
            {
                clicked = (ProcessorClock.Wall, ProcessorClock.Thread, ProcessorClock.AllCores);
            }
            else if (!script.Step() && clicked.Wall == 0)
            {
                Console.Error.WriteLine("The script found no match to click on.");
                Runtime.Quit();
            }
        }
    }
}
