using System.Numerics;

namespace Whistlemark.Players;

// How a kick out of play comes about: he turns into it, swings with the leg whose turn it is, has the ball before that
// foot when it comes, and only then the ball leaves.
public sealed partial class AIDivereKick
{
    private const string LegLayer = "Kicking Leg";

    /// <summary>Where in a stride the right foot passes the standing one; the left does half a stride later.</summary>
    private const float Passing = 0.2f;

    private const double HalfFrame = 0.5 / 60;

    private Sequence? strike;
    private Vector3 strikeWay;
    private bool swings;
    private KickingFoot? kickingFoot;

    /// <summary>He is about to kick, and thinks of nothing else.</summary>
    public bool IsStriking => strike is { IsDone: false };

    /// <summary>His legs while he is about to kick: on through the ball, the way that it will go. False when he isn't.</summary>
    internal bool LeadStrike()
    {
        if (!IsStriking || selfCtrl is not { } player) return false;
        player.FollowKick(strikeWay);
        if (player.HasBall && !swings) player.LeadBall(strikeWay);
        else player.RunThrough(strikeWay);
        return true;
    }

    /// <summary>The leg whose turn it is kicks, for those who run up to a ball that lies still.</summary>
    internal void SwingLeg(bool isShot) => PlayLeg(isShot, NextSwing(selfCtrl!).IsRight);

    /// <summary>This foot will be at the ball in a moment, in whatever motion it is.</summary>
    internal void LeadFoot(bool isRight)
    {
        kickingFoot?.LetGo();
        if (Ball is { } ball && divereComponents?.divereAnimator.OrNone() is { } animator) kickingFoot = new KickingFoot(animator, ball, isRight, Swing);
    }

    /// <summary>Called off, as by a tackle.</summary>
    internal void CancelStrike()
    {
        if (!IsStriking) return;
        StopSequence(strike);
        EndSwing();
    }

    /// <param name="aim">Where the ball is to go; asked again and again, since receivers run.</param>
    /// <param name="contact">Sends it there.</param>
    /// <param name="settle">Makes up his mind for good, before the leg swings.</param>
    private void BeginStrike(Func<Vector3> aim, bool isShot, Action contact, Action? settle = null) =>
        strike = StartSequence(Strike(aim, isShot, contact, settle));

    private IEnumerator<Wait> Strike(Func<Vector3> aim, bool isShot, Action contact, Action? settle)
    {
        var player = selfCtrl!;
        var role = player.role;
        // Who takes a kick-off may be somebody else by his role before he has swung.
        bool WasRobbed() => role == AIPlayerController.AIRole.BallCarrier && player.role != role;
        double latest = GameTime.Now + values.TurnSeconds;
        while (true)
        {
            strikeWay = (aim() - Ball!.Position).Flat().NormalizedOrZero();
            if (WasRobbed() || !HasBallNear(player)) yield break;
            bool isTurned = Vectors.Angle(player.Forward, strikeWay) < values.TurnedWithin
                && Vectors.FlatDistance(player.Position, Ball.Position) < values.BallWithin;
            if (isTurned || GameTime.Now >= latest) break;
            yield return Wait.Frame;
        }

        settle?.Invoke();
        // The standing foot comes down beside the ball, so he waits for it: a quarter of a stride on average.
        var (wait, isRight) = NextSwing(player);
        swings = true;
        playerDivereKick.OrNone()?.IsStriking = true;
        double start = GameTime.Now + wait - HalfFrame, at = start + Swing;
        bool isPlayed = false;
        // The referee may put the ball elsewhere at any moment.
        while (GameTime.Now < at && HasBallNear(player))
        {
            if (!isPlayed && GameTime.Now >= start)
            {
                isPlayed = true;
                PlayLeg(isShot, isRight);
            }

            strikeWay = (aim() - Ball!.Position).Flat().NormalizedOrZero();
            BringBall(player, isRight, (float)(at + HalfFrame - GameTime.Now));
            yield return Wait.Frame;
        }

        if (!WasRobbed() && HasBallNear(player))
        {
            contact();
            // He runs the way that the ball goes, and would have it again before it is away from him.
            playerDivereKick.OrNone()?.BlockPossessionRequests(values.LeavesBallSeconds);
        }

        EndSwing();
    }

    /// <summary>Seen from him and not from the spot before his feet, which swings round as he turns.</summary>
    private bool HasBallNear(AIPlayerController player) =>
        Ball is { IsKinematic: false } && Vectors.FlatDistance(player.Position, Ball!.Position) < values.BallLostFrom;

    private void EndSwing()
    {
        swings = false;
        playerDivereKick.OrNone()?.IsStriking = false;
    }

    /// <summary>Seconds until a leg can begin to swing, and whether it is the right one. Who stands may begin at once.</summary>
    private (float Seconds, bool IsRight) NextSwing(AIPlayerController player)
    {
        if (player.animator.OrNone()?.CurrentState() is not { Length: > 0f } stride || player.Locomotion.Length() < values.StandingBelow) return (0f, true);
        float place = Scalars.Repeat(Passing - Swing / stride.Length - stride.NormalizedTime, 1f);
        bool isRight = place < 0.5f;
        float wait = Scalars.Repeat(place, 0.5f) * stride.Length;
        // What was the turn of the other leg a moment ago still is, or he would wait too long.
        return wait > values.LongestWait ? (0f, !isRight) : (wait, isRight);
    }

    /// <summary>The ball rolls to where the foot will be.</summary>
    private void BringBall(AIPlayerController player, bool isRight, float seconds)
    {
        var ball = Ball!;
        var forward = player.Forward;
        var right = new Vector3(forward.Z, 0f, -forward.X);
        var run = player.agent.OrNone()?.Velocity ?? Vector3.Zero;
        var place = player.Position + run * seconds + forward * values.FootAhead + right * (isRight ? values.FootAside : -values.FootAside);
        var velocity = run + Vectors.ClampLength((place - ball.Position).Flat() / seconds - run, values.MostPull);
        ball.Velocity = velocity.WithY(MathF.Min(ball.Velocity.Y, 0f));
    }

    private void PlayLeg(bool isShot, bool isRight)
    {
        if (divereComponents?.divereAnimator.OrNone() is not { } animator) return;
        LeadFoot(isRight);
        animator.CrossFade((isShot ? "Shot " : "Pass ") + (isRight ? "Right" : "Left"), 0.05f, animator.LayerIndex(LegLayer));
    }
}
