using System.Numerics;
using Whistlemark.Engine.Animation;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.Players;

// From the fall to the last limp. Stopping the course ends it at any step.
internal sealed partial class Injury
{
    private const float LongestWalk = 35f;

    private static readonly (PlayerInjuryState State, string Motion, float Fade)[] goingDown =
    [
        (PlayerInjuryState.StartingInjury, "IdleInjured", 0.24f),
        (PlayerInjuryState.GoingToKneel, "GoToKneelInjured", 0.18f),
        (PlayerInjuryState.WaitingOnKneel, "IdleKneelInjured", 0.18f),
        (PlayerInjuryState.GoingToSit, "GoToSitInjured", 0.22f),
    ];

    private IEnumerator<Wait> Run()
    {
        if (player.animator.OrNone() is not { } animator)
        {
            Log.Warn("Injury animation skipped because Animator is missing.", player);
            Recover();
            yield break;
        }

        foreach (var (state, motion, fade) in goingDown)
        {
            State = state;
            animator.CrossFade(motion + group, fade);
            yield return Wait.Frame;
            yield return player.Played(state == PlayerInjuryState.WaitingOnKneel ? 0.55f : 0.95f * LengthOf(animator));
        }

        State = PlayerInjuryState.SittingInjured;
        animator.CrossFade("IdleSitInjured" + group, 0.22f);
        yield return Wait.Until(() => isToldToGetUp || isTreated);

        State = PlayerInjuryState.GettingUp;
        animator.CrossFade("SitToIdleInjured" + group, 0.22f);
        yield return Wait.Frame;
        yield return player.Played(0.95f * LengthOf(animator));

        animator.CrossFade("WalkInjured" + group, 0.18f);
        if (isTreated)
        {
            State = PlayerInjuryState.LeavingFieldInjured;
            var way = Limp(new Vector3(NearestSideline(), 0f, player.Position.Z), Values.injuredExitWalkSpeed, LongestWalk, within: 0.3f);
            while (way.MoveNext()) yield return way.Current;
            State = PlayerInjuryState.WaitingForReentry;
            animator.CrossFade("IdleInjured" + group, 0.22f);
            atSideline?.Invoke(player);
            yield return Wait.Until(() => mayReturn);
            State = PlayerInjuryState.Reentering;
        }
        else
        {
            State = PlayerInjuryState.WalkingInjured;
            float speed = player.jogSpeed * Values.injuredWalkSpeedMultiplier;
            var way = Limp(player.Position + player.Forward * (speed * Values.injuredWalkDuration), speed, Values.injuredWalkDuration, within: 0f);
            while (way.MoveNext()) yield return way.Current;
        }

        Recover();
    }

    private void Recover()
    {
        State = PlayerInjuryState.Recovered;
        if (Values.keepReducedSpeedAfterInjury) SpeedFactor = Math.Clamp(Values.injuredWalkSpeedMultiplier, 0.1f, 1f);
        player.Resume();
        player.ReturnToLocomotion(0.18f);
        if (player.role == AIRole.FoulVictim) player.SetRole(AIRole.Support, player.anchorPoint, player.markTarget);
    }

    private static float LengthOf(Animator animator) => (animator.NextState() is { Exists: true } next ? next : animator.CurrentState()).Length;

    private IEnumerator<Wait> Limp(Vector3 target, float speed, float longest, float within)
    {
        player.TryFindGround(target, 5f, out var place);
        bool stands = false;
        for (float left = longest; left > 0f && Vectors.FlatDistance(player.Position, place) > within; left -= stands ? 0f : GameTime.Delta)
        {
            // The referee has a word with him, however long that takes.
            if (player.IsSpokenTo != stands)
            {
                stands = !stands;
                player.animator.OrNone()?.CrossFade((stands ? "IdleInjured" : "WalkInjured") + group, 0.22f);
            }

            if (!stands)
            {
                // Again and again: a replay takes him off his way.
                if (player.agent.OrNone() is { } legs) legs.Speed = speed;
                player.Walk(place);
                player.TurnTo(player.Locomotion, 8f, deadZone: 0.05f);
            }

            yield return player.Played();
        }
    }

    private float NearestSideline() =>
        MathF.Abs(player.Position.X - Values.leftSidelineX) <= MathF.Abs(player.Position.X - Values.rightSidelineX)
            ? Values.leftSidelineX : Values.rightSidelineX;
}
