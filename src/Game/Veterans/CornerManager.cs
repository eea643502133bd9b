using System.Numerics;
using Whistlemark.Engine.Physics;
using Whistlemark.Match;

namespace Whistlemark.Veterans;

/// <summary>
/// A strip beyond a goal line. A ball that gets there is a corner or a goal kick, as the referee says; the object's name
/// tells whose corner it would be.
/// </summary>
public sealed class CornerManager : Component
{
    private bool isAsking;

    /// <summary>A given corner is being taken.</summary>
    public static bool IsCornerActive;

    /// <summary>The strip where the ball went out last; empty when that is settled.</summary>
    public static string currentCornerTrigger = "";

    /// <summary>Seconds for the answer; then it is no corner.</summary>
    public float selectionTimeout = 5f;

    static CornerManager()
    {
        Runtime.Starting += ForgetCorner;
        SceneManager.SceneUnloading += static _ => ForgetCorner();
    }

    public required RigidBody Ball { get; init; }

    public required DecisionPanel Panel { get; init; }

    /// <summary>Where the ball is put for a corner, and where if it is none.</summary>
    public required Vector3 CornerPosition { get; init; }

    public required Vector3 NoCornerPosition { get; init; }

    public void GiveCorner()
    {
        if (!Settle(CornerPosition)) return;
        foreach (var player in SoccerPlayer.All) player.ResetWaitingState();
        IsCornerActive = true;
    }

    public void NoCorner()
    {
        if (Settle(NoCornerPosition)) ForgetCorner();
    }

    /// <summary>It has been taken, or was none.</summary>
    internal static void ForgetCorner() => (IsCornerActive, currentCornerTrigger) = (false, "");

    protected override void OnCreate()
    {
        Panel.First.Click.Add(GiveCorner);
        Panel.Second.Click.Add(NoCorner);
    }

    protected override void OnTriggerEnter(Collider other) => Consider(other);

    /// <summary>What was asked when the ball came may be answered by now.</summary>
    protected override void OnTriggerStay(Collider other) => Consider(other);

    private void Consider(Collider other)
    {
        if (other.Owner != Ball.Owner || Ball.IsKinematic || !TimerController.IsMatchOn || SoccerPlayer.IsKickAwaited || Panel.Desk.IsWanted(DeskRequest.BallOut)) return;
        isAsking = true;
        currentCornerTrigger = Name;
        Log.Debug($"Trigger'a girildi: {Name}", this);
        Panel.Ask(selectionTimeout, NoCorner);
    }

    /// <summary>All strips share the panel: false for those that didn't ask.</summary>
    private bool Settle(Vector3 place)
    {
        if (!isAsking) return false;
        isAsking = false;
        Panel.Owner.SetActive(false);
        // It may have come back from the boards, into the goalkeeper's hands.
        Ball.LetGo();
        Ball.Position = place;
        Ball.Sleep();
        return true;
    }
}
