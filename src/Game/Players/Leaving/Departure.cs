using System.Numerics;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.Players;

/// <summary>The way off the pitch: after a red card, for a substitute, or at half time.</summary>
internal sealed class Departure(AIPlayerController player)
{
    /// <summary>Nobody is in the way of the match for longer, wherever his way has led him.</summary>
    private const float LongestWalk = 45f;

    private Sequence? walk;

    /// <summary>Why he was leaving already when he was sent off.</summary>
    private Reason before;

    public enum Reason
    {
        None,
        RedCard,
        Substitution,
        HalfTime,
    }

    public Reason Why { get; private set; }

    /// <summary>He has left and takes no further part.</summary>
    public bool IsGone { get; private set; }

    private DepartureValues Values => player.departureValues;

    /// <param name="protests">He hasn't shown yet what he thinks of the card.</param>
    public void SendOff(bool protests)
    {
        if (IsGone || Why == Reason.RedCard) return;
        player.StopSequence(walk);
        (before, Why) = (Why, Reason.RedCard);
        LetGoOfPlay();
        walk = player.StartSequence(Leave(protests));
    }

    /// <summary>The card was withdrawn: he plays on, unless he was leaving anyway. False when he is gone already.</summary>
    public bool Cancel(AIRole fallbackRole)
    {
        if (IsGone) return false;
        // He hasn't even seen it.
        if (Why != Reason.RedCard) return true;
        player.StopSequence(walk);
        Why = Reason.None;
        player.Resume();
        player.ReturnToLocomotion(0.1f);
        player.SetRole(fallbackRole, player.anchorPoint, player.markTarget);
        if (before == Reason.Substitution) MakeWayForSubstitute();
        else if (before == Reason.HalfTime) LeaveForHalfTime();
        return true;
    }

    public void MakeWayForSubstitute()
    {
        if (IsGone || Why != Reason.None) return;
        Why = Reason.Substitution;
        LetGoOfPlay();
        walk = player.StartSequence(Leave(protests: false));
    }

    public void LeaveForHalfTime()
    {
        if (IsGone || Why != Reason.None) return;
        Why = Reason.HalfTime;
        LetGoOfPlay();
        walk = player.StartSequence(WalkOut());
    }

    public bool TryHold() => Why != Reason.None;

    private void LetGoOfPlay()
    {
        if (FoulDirector.Current.Concerns(player)) FoulDirector.Current.Reset();
        player.DropEverything();
        // Hurt by the fall that has just ended: nobody would ask after it any more.
        if (player.injury.IsPending) player.injury.Stop();
        player.Halt();
    }

    private IEnumerator<Wait> Leave(bool protests)
    {
        if (player.injury.IsInjured)
        {
            var rising = player.injury.StandUp();
            while (rising.MoveNext()) yield return rising.Current;
        }

        if (protests && player.animator.OrNone() is { } animator)
        {
            // Whoever still runs breaks it off.
            player.UpdateAnimatorVelParams(Vector3.Zero);
            animator.SetTrigger("isAngry");
            yield return Wait.Seconds(0.2f);
            double latest = GameTime.Now + 2;
            while (animator.CurrentState().Is("Angry") && animator.CurrentState().NormalizedTime < 0.98f && GameTime.Now < latest)
            {
                player.FaceReferee();
                yield return Wait.Frame;
            }
        }

        var way = WalkOut();
        while (way.MoveNext()) yield return way.Current;
        IsGone = true;
        player.TellLeft();
        player.Owner.SetActive(false);
    }

    /// <summary>To the exit. Where there is none, or no way to it, he is where he was when it is over.</summary>
    private IEnumerator<Wait> WalkOut()
    {
        if ((Values.outSidePoint.OrNone() ?? SceneManager.FindByTag(Values.outSidePointTag)) is not { } exit)
        {
            Log.Warn($"{player.Name} finds no way off the pitch.", player);
            yield break;
        }

        var place = player.AtOwnHeight(exit.Transform.Position);
        float left = LongestWalk;
        while (Vectors.FlatDistance(player.Position, place) > Values.sendOffStopDistance && left > 0f)
        {
            if (player.IsSpokenTo)
            {
                player.Halt();
                player.FaceReferee();
                player.UpdateAnimatorVelParams(Vector3.Zero);
                yield return Wait.Frame;
                continue;
            }

            if (!player.IsReplayPaused) left -= GameTime.Delta;
            if (player.CanWalk)
            {
                player.agent.Speed = Values.sendOffSpeed;
                player.agent.IsStopped = false;
                player.SetDestinationSmart(place, needsBoth: true);
            }

            // Here and not with his frame, which a keeper in this role has switched off.
            player.TurnTo(player.Locomotion, 12f, deadZone: 0.05f);
            player.UpdateAnimatorVelParams(player.Locomotion);
            yield return Wait.Frame;
        }

        player.Halt();
        player.UpdateAnimatorVelParams(Vector3.Zero);
    }
}

public sealed record DepartureValues
{
    /// <summary>Where they go; whatever carries the tag when none is set.</summary>
    public SceneObject? outSidePoint { get; init; }
    public string outSidePointTag { get; init; } = "OutSidePoint";
    public float sendOffStopDistance { get; init; } = 0.6f;
    public float sendOffSpeed { get; init; } = 4.5f;
}
