using System.Numerics;
using Whistlemark.Dialogue;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Stadium = Whistlemark.Art.Stadium.Pitch;

namespace Whistlemark.Bench.Matches;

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
    private RigidBody? ball;
    private Vector3 ballWas;
    private MatchWatch? watch;
    private bool leaving;

    public MatchRun(Action<string> tell) => this.tell = tell;

    /// <summary>No goal counts: a knockout tie then goes the whole way.</summary>
    public bool Goalless { get; init; }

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
            if (SceneManager.Active != scene) Enter(SceneManager.Active);
            if (scene!.Name == DressingRoom) leaving = leaving || Press("StartButton");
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

        foreach (string button in buttons)
            if (Press(button)) break;
        if (TimerController.Instance is not { isMatchStarted: true }) return;
        watch!.Look();
        LookForGoals();
    }

    private bool Press(string name)
    {
        if (SceneManager.FindByName(name)?.Get<Button>() is not { } button || !button.Press()) return false;
        tell($"pressed {name}");
        return true;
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
        ball = SceneManager.FindByTag("Ball")!.Get<RigidBody>();
        tell($"half {Halves}: {Label("homePlayer3")} defends goal A, {Label("awayPlayer3")} goal B");

        static string Label(string person) => $"{person} {SceneManager.FindByName(person)!.Child(TeamSetup.LabelName)!.Get<ITextLabel>()!.Text}";
    }

    private void CloseHalf()
    {
        if (watch is not null) tell($"{MatchWatch.Heading}\n{watch.Line(Halves)}");
        watch = null;
    }

    /// <summary>A ball that was in the goal and lies on the spot for the kick-off has been scored.</summary>
    private void LookForGoals()
    {
        var place = ball!.Position;
        float fromLine = Stadium.HalfLength - MathF.Abs(ballWas.Z - Stadium.Centre.Z);
        bool wasInGoal = fromLine < 1f && MathF.Abs(ballWas.X - Stadium.Centre.X) < Stadium.GoalWidth / 2f;
        if (wasInGoal && place == Stadium.KickOffSpot && !Goalless) Score(bySideA: ballWas.Z > Stadium.Centre.Z);
        ballWas = place;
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
