using System.Numerics;
using Whistlemark.Match;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.Players;

/// <summary>
/// A hurt player: he goes down on the grass and waits for the referee, who tells him to get up or calls the medical
/// team. Treated, he leaves the field and comes back when he may.
/// </summary>
internal sealed partial class Injury(AIPlayerController player)
{
    private static readonly string[] groups = ["C", "D", "E", "G"];

    private Sequence? course;
    private string group = groups[0];
    private bool hasRolled, isToldToGetUp, isTreated, mayReturn;
    private SceneObject? referee;
    private Action<AIPlayerController>? atSideline;

    public PlayerInjuryState State { get; private set; }

    /// <summary>Hurt by a fall that isn't over yet.</summary>
    public bool IsPending => State == PlayerInjuryState.WaitingForFoulReaction;

    public bool IsInjured => State is not (PlayerInjuryState.None or PlayerInjuryState.WaitingForFoulReaction or PlayerInjuryState.Recovered);

    public bool IsSitting => State == PlayerInjuryState.SittingInjured && !isToldToGetUp;

    /// <summary>A player who was hurt is slower for the rest of the match.</summary>
    public float SpeedFactor { get; private set; } = 1f;

    private InjuryValues Values => player.injuryValues;

    /// <summary>Each fall has its own risk.</summary>
    public void ForgetRoll()
    {
        if (IsInjured) return;
        hasRolled = false;
        State = PlayerInjuryState.None;
    }

    public void Roll()
    {
        if (IsInjured || hasRolled) return;
        hasRolled = true;
        if (!Chance.Happens(Values.injuryChance)) return;
        group = Chance.Pick(groups);
        State = PlayerInjuryState.WaitingForFoulReaction;
    }

    public void Begin()
    {
        isToldToGetUp = isTreated = mayReturn = false;
        player.Halt();
        course = player.StartSequence(Run());
    }

    public void GetUp()
    {
        if (IsSitting) isToldToGetUp = true;
    }

    public bool CallMedics()
    {
        if (!IsSitting) return false;
        State = PlayerInjuryState.WaitingForMedicalTeam;
        return true;
    }

    public void BeginTreatment()
    {
        if (State == PlayerInjuryState.WaitingForMedicalTeam) State = PlayerInjuryState.UnderTreatment;
    }

    /// <summary>The medics don't come or have to stop: he waits again.</summary>
    public void CancelTreatment()
    {
        if (State is PlayerInjuryState.WaitingForMedicalTeam or PlayerInjuryState.UnderTreatment) State = PlayerInjuryState.SittingInjured;
    }

    public void LeaveField(SceneObject? looksAt, Action<AIPlayerController>? arrived)
    {
        if (State is not (PlayerInjuryState.WaitingForMedicalTeam or PlayerInjuryState.UnderTreatment)) return;
        (referee, atSideline) = (looksAt, arrived);
        isTreated = true;
    }

    public void AllowReturn()
    {
        if (State == PlayerInjuryState.WaitingForReentry) mayReturn = true;
    }

    /// <summary>Something more important has hold of him: he is on his feet and no longer hurt.</summary>
    public void Stop()
    {
        player.StopSequence(course);
        bool wasInjured = IsInjured;
        State = PlayerInjuryState.None;
        if (!wasInjured) return;
        TimerController.Instance?.ReleaseInjuryMedicalTreatmentSpeedLock();
        player.Resume();
        player.ReturnToLocomotion(0.18f);
    }

    /// <summary>He gets up without a word: for those who are sent off or replaced while they sit.</summary>
    public IEnumerator<Wait> StandUp()
    {
        bool isLow = State is >= PlayerInjuryState.WaitingOnKneel and <= PlayerInjuryState.GettingUp;
        Stop();
        if (!isLow || player.animator.OrNone() is not { } animator) yield break;
        string state = "SitToIdleInjured" + group;
        animator.CrossFade(state, 0.22f);
        yield return Wait.Seconds(1.4f);
        player.ReturnToLocomotion(0.18f);
        if (player.IsReplayPaused) player.StartSequence(StandAfterReplay());
    }

    /// <summary>The replay puts him back into the pose in which it found him.</summary>
    private IEnumerator<Wait> StandAfterReplay()
    {
        yield return Wait.While(() => player.IsReplayPaused);
        player.ReturnToLocomotion(0.18f);
    }

    /// <summary>Keeps him where his injury has him; false when he isn't hurt.</summary>
    public bool TryHold()
    {
        if (!IsInjured) return false;
        bool limps = State is PlayerInjuryState.WalkingInjured or PlayerInjuryState.LeavingFieldInjured;
        bool walks = limps && !player.IsSpokenTo;
        if (!walks || player.IsReplayPaused) player.Halt();
        if (State == PlayerInjuryState.WaitingForReentry && referee.IsAlive()) player.TurnTo(referee.Transform.Position - player.Position, 6f, deadZone: 0.1f);
        // Also on the grass he turns round to the referee, in real time like everybody who talks.
        if (player.IsSpokenTo && (limps || State <= PlayerInjuryState.SittingInjured)) player.FaceReferee(5f / MathF.Max(GameTime.Scale, 0.1f));
        player.UpdateAnimatorVelParams(walks ? player.Locomotion : Vector3.Zero);
        return true;
    }
}

public sealed record InjuryValues
{
    /// <summary>For each fall that is hard enough.</summary>
    public float injuryChance { get; init; } = 0.2f;

    /// <summary>How much of his speed is left to an injured player, then and for the rest of the match.</summary>
    public float injuredWalkSpeedMultiplier { get; init; } = 0.5f;
    public bool keepReducedSpeedAfterInjury { get; init; } = true;

    /// <summary>Seconds that he limps before he plays on, if he gets up by himself.</summary>
    public float injuredWalkDuration { get; init; } = 4f;

    /// <summary>Metres a second on his way to the touchline.</summary>
    public float injuredExitWalkSpeed { get; init; } = 1.4f;

    /// <summary>Where those who were treated wait.</summary>
    public float leftSidelineX { get; init; } = -36f;
    public float rightSidelineX { get; init; } = 36f;
}
