using System.Numerics;
using Whistlemark.Engine.Physics;
using Whistlemark.Match;

namespace Whistlemark.Veterans;

/// <summary>The strip beyond a touchline. A ball that gets there is held until the referee has said whose it is.</summary>
public sealed class ThrowInController : Component
{
    private bool isAsking;

    /// <summary>Seconds for the answer; then the home side throws.</summary>
    public float selectionTimeout = 3f;

    public required DecisionPanel Panel { get; init; }

    protected override void OnCreate()
    {
        Panel.First.Click.Add(() => OnSelectionMade(!TeamSetup.isSecondHalf));
        Panel.Second.Click.Add(() => OnSelectionMade(TeamSetup.isSecondHalf));
    }

    protected override void OnTriggerEnter(Collider other) => Consider(other);

    /// <summary>What was asked when the ball came may be answered by now.</summary>
    protected override void OnTriggerStay(Collider other) => Consider(other);

    private void Consider(Collider other)
    {
        if (other.Owner.Tag != "Ball" || !TimerController.IsMatchOn || SoccerPlayer.IsKickAwaited || Panel.Desk.IsWanted(DeskRequest.BallOut)) return;
        if (other.Owner.Get<RigidBody>() is not { IsKinematic: false } ball || IsThrownIn(ball)) return;
        ball.IsKinematic = true;
        isAsking = true;
        Panel.Default = TeamSetup.isSecondHalf ? Panel.Second : Panel.First;
        Panel.Ask(selectionTimeout, () => OnSelectionMade(isHomeTeam: true));
    }

    /// <summary>It has just left the thrower's hands and is on its way back to the pitch.</summary>
    private static bool IsThrownIn(RigidBody ball) => Vector3.Dot(ball.Velocity, (OldGround.Centre - ball.Position).Flat().NormalizedOrZero()) > 1f;

    /// <summary>Both lines share the panel: only the one that asked is answered.</summary>
    private void OnSelectionMade(bool isHomeTeam)
    {
        if (!isAsking) return;
        isAsking = false;
        Panel.Owner.SetActive(false);
        AssignThrowIn(isHomeTeam);
    }

    private void AssignThrowIn(bool isHomeTeam)
    {
        Log.Debug($"Taç, {(isHomeTeam ? "Ev Sahibi" : "Deplasman")} takımına verildi.", this);
        var thrower = SoccerPlayer.ClosestToBall(isHomeTeam);
        foreach (var player in SoccerPlayer.All) player.isThrowInActive = player != thrower;
        if (thrower is null) return;
        (thrower.isThrowInForHomeTeam, thrower.isThrowInForAwayTeam) = (isHomeTeam, !isHomeTeam);
    }
}
