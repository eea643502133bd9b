using System.Numerics;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Physics;
using Whistlemark.Match;

namespace Whistlemark.Players;

/// <summary>
/// Takes a throw-in: walks to the ball, picks it up once the referee lets him, and throws it. While he has it in his
/// hands nothing else can move it.
/// </summary>
internal sealed class ThrowInTaking(AIPlayerController player) : Taking(player)
{
    /// <summary>Where the ball lies in the right hand; the left one is on its other side then.</summary>
    private static readonly Vector3 inHand = new(0.075f, 0.128f, 0.1f);

    /// <summary>Seconds after the beginning of the throw: his hands come down to the ball, have it, and are behind his head.</summary>
    private const float ReachesDown = 0.2f, Grasps = 0.36f, Raises = 0.95f;

    private Sequence? throwing;
    private SceneObject? anchor;
    private int layerBefore;
    private bool holdsBall;
    private double takenAt;
    private Vector3 lay;

    /// <summary>To whom he throws it.</summary>
    private AIPlayerController? mate;

    private ThrowInValues Throw => Player.throwInValues;

    public bool IsDone { get; private set; }

    public void Begin() => IsDone = false;

    public void Update()
    {
        if (!CanTake) return;
        if (throwing is { IsDone: false } || IsDone)
        {
            Player.Halt();
            float seconds = (float)(GameTime.Now - takenAt);
            if (seconds < Grasps) Player.Face(lay);
            // He came from the pitch and has it at his back: he turns round while he straightens up.
            else if (!IsDone && mate.IsAlive()) Player.Face(mate.Position, AIPlayerController.TurnRate * Scalars.ShareOf(Grasps, Raises, seconds));
            return;
        }

        var aside = (Player.Position - Ball).Flat();
        aside = aside.Length() > 0.01f ? aside.NormalizedOrZero() : -Player.Forward;
        if (!Reach(Ball + aside * Throw.throwStandOffset, Throw.throwArriveTolerance)) return;
        if (Player.teamAIManager.OrNone() is { } team)
        {
            if (team.IsThrowInDelayPaused) return;
            team.NotifyThrowInExecutionStarted(Player);
        }

        mate = null;
        TakeBall();
        throwing = Player.StartSequence(Perform());
    }

    /// <summary>Whatever took him away from the throw, the ball is free again.</summary>
    public void Stop()
    {
        Player.StopSequence(throwing);
        throwing = null;
        // Otherwise he would run off with his arms over his head.
        if (holdsBall) Player.ReturnToLocomotion(0.2f);
        LetGo();
        IsDone = false;
    }

    /// <summary>After everybody has moved: the ball is where the hand is now.</summary>
    public void PinBall()
    {
        if (!holdsBall || Player.ball.OrNone()?.Transform is not { } ball || anchor is null) return;
        if (ball.Parent != anchor.Transform) ball.SetParent(anchor.Transform, keepWorld: false);
        float share = Scalars.ShareOf(ReachesDown, Grasps, (float)(GameTime.Now - takenAt));
        ball.SetPose(Vectors.Blend(lay, anchor.Transform.Position, share), Player.Facing.Rotation);
        Player.ballRb.OrNone()?.IsKinematic = true;
    }

    private IEnumerator<Wait> Perform()
    {
        Player.animator.OrNone()?.SetTrigger("isThrow");
        yield return Wait.Seconds(Grasps);
        // Whoever was free before he bent down may be marked by now.
        mate = FindMate();
        yield return Wait.Seconds(Throw.ReleaseAfter - Grasps);
        LetGo();
        Player.divereKick.OrNone()?.ReleaseDribbleOwnership(0.3f);
        var forward = Player.Facing.Forward;
        if (Player.ballRb.OrNone() is { } ball)
            ball.Velocity += (forward + Vector3.UnitY * 0.5f).NormalizedOrZero() * (mate.IsAlive() ? PowerTo(mate.Position) : Throw.throwPower);
        MatchDataTransfer.InvalidateGoalScorer();
        IsDone = true;
    }

    private void TakeBall()
    {
        if (Player.animator.OrNone()?.BoneTransform(Bone.RightHand) is not { } hand || Player.ball is not { } ball) return;
        if (!anchor.IsAlive())
        {
            anchor = new SceneObject("BallHoldAnchor_THROW", hand);
            anchor.Transform.LocalPosition = inHand;
        }

        layerBefore = ball.Layer;
        ball.Layer = Layers.IgnoreRays;
        (holdsBall, takenAt, lay) = (true, GameTime.Now, Ball);
        PinBall();
    }

    private void LetGo()
    {
        if (!holdsBall) return;
        holdsBall = false;
        if (Player.ball.OrNone() is not { } ball) return;
        ball.Transform.LeaveHands();
        ball.Layer = layerBefore;
        if (Player.ballRb.OrNone() is not { } body) return;
        body.IsKinematic = false;
        body.UseGravity = true;
    }

    /// <summary>The nearest with room around him. Somebody who is marked counts as further away.</summary>
    private AIPlayerController? FindMate()
    {
        AIPlayerController? best = null;
        float least = float.MaxValue;
        foreach (var candidate in Player.aiDivereKick?.teammates ?? [])
        {
            if (candidate.OrNone()?.Get<AIPlayerController>() is not { } mate || mate == Player) continue;
            float way = Vectors.FlatDistance(mate.Position, Player.Position),
                cost = way + Throw.MarkedCosts * (1f - Scalars.Clamp01(RoomOf(mate) / Throw.Room));
            if (way > Throw.Shortest && cost < least) (best, least) = (mate, cost);
        }

        return best;
    }

    private float RoomOf(AIPlayerController mate)
    {
        float room = float.MaxValue;
        if (Player.teamAIManager.OrNone() is not { } teams) return room;
        foreach (var other in teams.teamA.Contains(Player) ? teams.teamB : teams.teamA)
            if (other.IsActiveAndEnabled) room = MathF.Min(room, Vectors.FlatDistance(other.Position, mate.Position));
        return room;
    }

    /// <summary>Always at the same angle, so hard that it comes down on the mate's chest or before his feet.</summary>
    private float PowerTo(Vector3 place)
    {
        const float Rise = 0.5f, Above = 1.2f;
        float way = Vectors.FlatDistance(place, Ball);
        float power = MathF.Sqrt(-PhysicsWorld.Gravity.Y * way * way * (1f + Rise * Rise) / (2f * (Rise * way + Above)));
        return Math.Clamp(power, Throw.LeastPower, Throw.throwPower);
    }
}

public sealed record ThrowInValues
{
    public float throwStandOffset { get; init; } = 0.75f;
    public float throwArriveTolerance { get; init; } = 0.2f;

    /// <summary>Seconds from the beginning of the throw until the ball leaves the hands.</summary>
    public float ReleaseAfter { get; init; } = 1.48f;

    /// <summary>Metres a second at most, and at least.</summary>
    public float throwPower { get; init; } = 15f;
    public float LeastPower { get; init; } = 5f;

    /// <summary>Nobody throws it to a mate who is nearer. An opponent within the room of another makes him as good as so much further away.</summary>
    public float Shortest { get; init; } = 3f;
    public float Room { get; init; } = 4f;
    public float MarkedCosts { get; init; } = 12f;
}
