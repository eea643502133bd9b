using Whistlemark.Dialogue;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.UI;
using Whistlemark.Match;

namespace Whistlemark.Bench.Simulation;

/// <summary>
/// One whole match without a window, from the first whistle to the report. The referee is a script that presses the
/// very buttons that the player has, as soon as the screen offers them.
/// </summary>
internal sealed class MatchRun
{
    private const string Pitch = "Divere", DressingRoom = "HalftimeRoom";
    private const int MostSteps = 60 * 60 * 45;

    /// <summary>In the order in which they are looked for. Whoever blows for time doesn't blow for a restart any more.</summary>
    private static readonly string[] buttons = ["FinishMatchButton", "FirstHalfButton", "StartMatchButton"];

    private readonly Action<string> tell;
    private Scene? scene;
    private StandInTeams? teams;
    private bool leaving;

    public MatchRun(Action<string> tell) => this.tell = tell;

    /// <summary>Nobody shoots at the goals: a knockout tie then goes the whole way.</summary>
    public bool Goalless { get; init; }

    public bool IsFinished { get; private set; }

    public int Steps { get; private set; }

    public int Halves { get; private set; }

    public int Kicks { get; private set; }

    public int Outs { get; private set; }

    public double LongestPause { get; private set; }

    /// <summary>Runs until the match has its report, or for as long as no match should take.</summary>
    public void Play()
    {
        SceneManager.Load(Pitch);
        for (; Steps < MostSteps && !IsFinished; Steps++)
        {
            Runtime.Step();
            if (SceneManager.Active != scene) Enter(SceneManager.Active);
            if (scene!.Name == DressingRoom) leaving = leaving || Press("StartSecondHalfButton");
            else if (scene.Name == Pitch) Referee();
        }
    }

    private void Referee()
    {
        if (SceneManager.Find<MatchEndManager>() is { resultCanvas.Owner.ActiveInHierarchy: true })
        {
            Leave();
            tell($"full time: {MatchDataTransfer.HomeTeam} {FirstHalfData.HomeTeamGoals}:{FirstHalfData.AwayTeamGoals} {MatchDataTransfer.AwayTeam}, {MatchEndManager.lastEarnedXP} XP, {MatchEndManager.lastEarnedCash} coins");
            IsFinished = true;
            return;
        }

        foreach (string button in buttons)
            if (Press(button)) break;
        if (TimerController.Instance is { isMatchStarted: true }) teams!.Step();
    }

    private bool Press(string name)
    {
        if (SceneManager.FindByName(name)?.Get<Button>() is not { } button || !button.Press()) return false;
        tell($"pressed {name}");
        return true;
    }

    private void Enter(Scene entered)
    {
        Leave();
        (scene, leaving) = (entered, false);
        if (entered.Name != Pitch)
        {
            tell($"in {entered.Name}");
            return;
        }

        Halves++;
        teams = new StandInTeams { MayShoot = !Goalless, Scored = Score };
        Runtime.Step();
        tell($"half {Halves}: {Label("homePlayer3")} defends goal A, {Label("awayPlayer3")} goal B");

        static string Label(string person) => $"{person} {SceneManager.FindByName(person)!.Child(TeamSetup.LabelName)!.Get<ITextLabel>()!.Text}";
    }

    private void Leave()
    {
        if (teams is null) return;
        Kicks += teams.Kicks;
        Outs += teams.Outs;
        LongestPause = Math.Max(LongestPause, teams.LongestPause);
        teams = null;
    }

    /// <summary>The decision that the referee will take himself once he is asked.</summary>
    private void Score(bool bySideA)
    {
        bool home = bySideA != TeamSetup.isSecondHalf;
        if (home) FirstHalfData.HomeTeamGoals++;
        else FirstHalfData.AwayTeamGoals++;
        var scorer = MatchDataTransfer.SnapshotGoalScorer(home ? MatchDialogueLogicalTeam.Home : MatchDialogueLogicalTeam.Away, scene!);
        MatchDataTransfer.FinalizePendingGoal(MatchDataTransfer.BeginPendingGoal(scorer, TimerController.Instance!.currentTime));
        tell($"goal by {scorer.Name}, {FirstHalfData.HomeTeamGoals}:{FirstHalfData.AwayTeamGoals}");
    }
}
