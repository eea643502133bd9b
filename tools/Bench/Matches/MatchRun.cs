using Whistlemark.App.Loading;
using Whistlemark.Career;
using Whistlemark.Engine.UI;
using Whistlemark.Match;

namespace Whistlemark.Bench.Matches;

/// <summary>
/// One whole match without a window, from the first whistle to the report. The referee is a script that presses the
/// very buttons that the player has, as soon as the screen offers them.
/// </summary>
internal sealed class MatchRun
{
    private const string Pitch = "Divere", DressingRoom = "HalftimeRoom";
    private const int MostSteps = 60 * 60 * 45;

    private readonly Action<string> tell;
    private Scene? scene;
    private MatchWatch? watch;
    private bool leaving;
    private ScriptedReferee? referee;
    private Mishaps? mishaps;
    private StuckWatch? stuck;

    public MatchRun(Action<string> tell) => this.tell = tell;

    /// <summary>No goal counts: a knockout tie then goes the whole way.</summary>
    public bool Goalless { get; init; }

    /// <summary>Anything may happen, drawn from this.</summary>
    public Random? Fate { get; init; }

    /// <summary>Told of whatever is stuck.</summary>
    public Action<string>? Note { get; init; }

    public bool IsFinished { get; private set; }

    public int Steps { get; private set; }

    public int Halves { get; private set; }

    /// <summary>Runs until the match has its report, or for as long as no match should take.</summary>
    public void Play()
    {
        SceneManager.Load(Pitch);
        for (; Steps < MostSteps && !IsFinished; Steps++)
        {
            Runtime.Step();
            // A scene is prepared beside the game, in real time.
            while (AsyncLoader.Instance is { IsLoading: true })
            {
                Thread.Sleep(1);
                Runtime.Step();
            }

            if (SceneManager.Active != scene) Enter(SceneManager.Active);
            if (scene!.Name == DressingRoom) leaving = leaving || SceneManager.Find<RefereeLockerRoom>()?.startSecondHalfButton?.Press() == true;
            else if (scene.Name == Pitch) Referee();
        }
    }

    private void Referee()
    {
        if (SceneManager.Find<MatchEndManager>() is { resultCanvas.Owner.ActiveInHierarchy: true })
        {
            CloseHalf();
            tell($"full time: {MatchDataTransfer.HomeTeam} {FirstHalfData.HomeTeamGoals}:{FirstHalfData.AwayTeamGoals} {MatchDataTransfer.AwayTeam}, {MatchEndManager.lastEarnedXP} XP, {MatchEndManager.lastEarnedCash} coins");
            IsFinished = true;
            return;
        }

        bool isDawdling = mishaps is { IsDawdling: true };
        if (!isDawdling) referee!.Act();
        bool isRunning = TimerController.Instance is { isMatchStarted: true };
        if (isRunning) watch!.Look();
        if (!isRunning && !MatchDataTransfer.IsPenaltyShootoutActive) return;
        stuck?.Look(isDawdling);
        mishaps?.Act();
    }

    private void Enter(Scene entered)
    {
        CloseHalf();
        (scene, leaving) = (entered, false);
        if (entered.Name != Pitch)
        {
            tell($"in {entered.Name}");
            return;
        }

        Halves++;
        Runtime.Step();
        watch = new MatchWatch();
        referee = new ScriptedReferee(tell, Goalless) { Talks = true };
        referee.Enter();
        if (Fate is not null) mishaps = new Mishaps(Fate, tell);
        if (Note is not null) stuck = new StuckWatch(Note);
        tell($"half {Halves}: {Label("home")} defends goal A, {Label("away")} goal B");

        // Some may have been sent off.
        static string Label(string side)
        {
            var person = Enumerable.Range(1, 11).Select(number => SceneManager.FindByName($"{side}Player{number}")).First(static person => person is not null)!;
            return $"{person.Name} {person.Child(TeamSetup.LabelName)!.Get<ITextLabel>()!.Text}";
        }
    }

    private void CloseHalf()
    {
        if (watch is not null) tell($"{MatchWatch.Heading}\n{watch.Line(Halves)}");
        watch = null;
    }
}
