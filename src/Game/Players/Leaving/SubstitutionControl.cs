using System.Numerics;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.Players;

/// <summary>The team moves him itself: a substitute on his way on, or a player who is to keep goal.</summary>
internal sealed class SubstitutionControl(AIPlayerController player)
{
    private Vector3 shownVelocity;
    private double shownUntil;
    private Sequence? rising;

    public bool IsActive { get; private set; }

    /// <summary>He sat hurt on the grass, and isn't on his feet yet.</summary>
    public bool IsGettingUp => rising is { IsDone: false };

    public void Begin(bool stopAgent)
    {
        if (player.IsSendOffLocked) return;
        IsActive = false;
        player.DropEverything();
        player.StopSequence(rising);
        rising = player.StartSequence(player.injury.StandUp());
        ClearVelocity();
        player.SetRole(AIRole.Idle);
        player.Halt();
        if (player.agent.OrNone() is { } agent) agent.IsStopped = stopAgent;
        IsActive = true;
    }

    public void End(AIRole fallbackRole, SceneObject? anchor, SceneObject? mark)
    {
        IsActive = false;
        ClearVelocity();
        player.Resume();
        player.SetRole(fallbackRole, anchor, mark);
    }

    /// <summary>What his legs show while he is carried along without walking himself.</summary>
    public void ShowVelocity(Vector3 velocity, float seconds)
    {
        shownVelocity = velocity.Flat();
        shownUntil = GameTime.Now + MathF.Max(seconds, 0.02f);
    }

    public void ClearVelocity() => (shownVelocity, shownUntil) = (Vector3.Zero, -1);

    public bool TryHold()
    {
        if (!IsActive) return false;
        var velocity = player.Locomotion;
        if (velocity.Length() <= 0.05f) velocity = GameTime.Now <= shownUntil ? shownVelocity : Vector3.Zero;
        player.TurnTo(velocity, 12f, deadZone: 0.05f);
        player.UpdateAnimatorVelParams(velocity);
        return true;
    }
}
