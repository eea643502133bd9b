using System.Numerics;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.Players;

/// <summary>A player who was brought down: he falls, lies there for a while and gets up, or can't.</summary>
internal sealed class Falling(AIPlayerController player)
{
    /// <summary>How long each fall lasts. In some he gets up by himself; one has a motion of its own for that.</summary>
    private static readonly (string State, float Seconds, string? ThenStandsUp)[] falls =
    [
        ("Flat Fall", 8f, null),
        ("Soccer Trip", 8f, null),
        ("Hit On The Back", 3.6f, null),
        ("Jogging Stumble", 2.8f, null),
        ("Hit To Side Of Body", 4.2f, "Hit To Side Of Body Standing Up"),
    ];

    private const float StandingUp = 2f;

    private Sequence? fall;
    private Quaternion bodyTurn, visualTurn;

    public bool IsDown { get; private set; }

    public void Fall()
    {
        player.StopSequence(fall);
        player.injury.ForgetRoll();
        player.SetRole(AIRole.FoulVictim, player.anchorPoint, player.markTarget);
        IsDown = true;
        (bodyTurn, visualTurn) = (player.Transform.Rotation, player.Facing.Rotation);
        player.Halt();
        fall = player.StartSequence(Lie());
    }

    /// <summary>He lies as he fell, whoever would like to turn or move him.</summary>
    public bool TryHold()
    {
        if (!IsDown) return false;
        player.Transform.Rotation = bodyTurn;
        player.Facing.Rotation = visualTurn;
        player.Halt();
        player.UpdateAnimatorVelParams(Vector3.Zero);
        return true;
    }

    /// <summary>Ends the fall, because something more important has hold of him.</summary>
    public void Stop() => Stop(ScramblingUp);

    private void Stop(float fade)
    {
        player.StopSequence(fall);
        if (!IsDown) return;
        IsDown = false;
        player.Resume();
        player.ReturnToLocomotion(fade);
    }

    private IEnumerator<Wait> Lie()
    {
        var animator = player.animator.OrNone();
        var (state, seconds, standsUp) = falls[Chance.Range(0, falls.Length)];
        if (animator is null || !animator.HasState(0, state)) Log.Warn($"{player.Name} doesn't know how to fall: {state}.", player);
        animator?.CrossFade(state, 0.1f);
        yield return player.Played(seconds);
        if (standsUp is not null)
        {
            animator?.CrossFade(standsUp, 0.24f);
            yield return player.Played(StandingUp);
        }

        if (player.injury.IsPending)
        {
            IsDown = false;
            player.injury.Begin();
            yield break;
        }

        Stop(0.12f);
        if (player.role == AIRole.FoulVictim) player.SetRole(AIRole.Support, player.anchorPoint, player.markTarget);
    }
}
