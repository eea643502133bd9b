using System.Numerics;
using Whistlemark.Engine.Animation;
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

    private Sequence? throwing;
    private SceneObject? anchor;
    private int layerBefore;
    private Vector3 sizeBefore;
    private bool holdsBall;

    private ThrowInValues Throw => Player.throwInValues;

    public bool IsDone { get; private set; }

    public void Begin() => IsDone = false;

    public void Update()
    {
        if (!CanTake) return;
        if (throwing is { IsDone: false } || IsDone)
        {
            Player.Halt();
            if (!IsDone && NearestMate() is { } mate) Player.Face(mate.Transform.Position);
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

        TakeBall();
        throwing = Player.StartSequence(Perform());
    }

    /// <summary>Whatever took him away from the throw, the ball is free again.</summary>
    public void Stop()
    {
        Player.StopSequence(throwing);
        throwing = null;
        LetGo();
        IsDone = false;
    }

    /// <summary>After everybody has moved: the ball is where the hand is now.</summary>
    public void PinBall()
    {
        if (!holdsBall || Player.ball.OrNone()?.Transform is not { } ball || anchor is null) return;
        if (ball.Parent != anchor.Transform)
        {
            sizeBefore = ball.LocalScale;
            ball.SetParent(anchor.Transform, keepWorld: false);
        }

        ball.SetPose(anchor.Transform.Position, Player.Facing.Rotation);
        Player.ballRb.OrNone()?.IsKinematic = true;
    }

    private IEnumerator<Wait> Perform()
    {
        Player.animator.OrNone()?.SetTrigger("isThrow");
        yield return Wait.Seconds(Throw.ReleaseAfter);
        LetGo();
        Player.divereKick.OrNone()?.ReleaseDribbleOwnership(0.3f);
        var forward = Player.Facing.Forward;
        if (Player.ballRb.OrNone() is { } ball) ball.Velocity += (forward + Vector3.UnitY * 0.5f).NormalizedOrZero() * Throw.throwPower;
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
        holdsBall = true;
        PinBall();
    }

    private void LetGo()
    {
        if (!holdsBall) return;
        holdsBall = false;
        if (Player.ball.OrNone() is not { } ball) return;
        if (ball.Transform.Parent is not null)
        {
            ball.Transform.SetParent(null);
            // In the hands it has grown and shrunk with the thrower.
            ball.Transform.LocalScale = sizeBefore;
        }

        ball.Layer = layerBefore;
        if (Player.ballRb.OrNone() is not { } body) return;
        body.IsKinematic = false;
        body.UseGravity = true;
    }

    private SceneObject? NearestMate()
    {
        SceneObject? best = null;
        float least = float.MaxValue;
        foreach (var mate in Player.aiDivereKick?.teammates ?? [])
        {
            if (!mate.IsAlive() || mate == Player.Owner) continue;
            float distance = Vector3.DistanceSquared(mate.Transform.Position, Player.Position);
            if (distance < least) (best, least) = (mate, distance);
        }

        return best;
    }
}

public sealed record ThrowInValues
{
    public float throwStandOffset { get; init; } = 0.75f;
    public float throwArriveTolerance { get; init; } = 0.2f;

    /// <summary>Seconds from the beginning of the throw until the ball leaves the hands.</summary>
    public float ReleaseAfter { get; init; } = 1.48f;

    /// <summary>Metres a second.</summary>
    public float throwPower { get; init; } = 15f;
}
