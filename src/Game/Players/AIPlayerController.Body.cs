using System.Numerics;

namespace Whistlemark.Players;

// Where he looks, and what his body shows of how he moves.
public sealed partial class AIPlayerController
{
    public const string LocomotionState = "Dribble Blend Tree";

    internal const float TurnRate = 12f;

    /// <summary>Metres a second: who is faster looks where he runs.</summary>
    private const float Strolling = 1f;

    /// <summary>A defender with nobody to mark looks at the ball.</summary>
    public bool defenderFaceBall = true;

    private Vector3 kickDirection;
    private double kickSeenUntil;
    private int facedInFrame = -1;

    internal Transform Facing => visual.OrNone()?.Transform ?? Transform;

    internal Vector3 Forward => Facing.Forward.Flat().NormalizedOrZero();

    internal Vector3 Locomotion => agent.OrNone()?.Locomotion() ?? Vector3.Zero;

    /// <summary>Turns him a little towards a point on the ground; to be called again in each frame. Who talks with the referee looks at him.</summary>
    public void Face(Vector3 position, float turnRate = TurnRate)
    {
        if (IsTalking) return;
        facedInFrame = GameTime.Frame;
        TurnTo(position - Position, turnRate, deadZone: 0.01f);
    }

    /// <summary>For whoever tells the referee what he thinks of a card, or is spoken to and can't come.</summary>
    internal void FaceReferee(float turnRate = TurnRate)
    {
        if (teamAIManager.OrNone()?.ResolveRefereeTransform() is { } referee) Face(referee.Transform.Position, turnRate);
    }

    public void UpdateAnimatorVelParams(Vector3 velocity) => animator.OrNone()?.ShowMovement(Facing, velocity);

    /// <summary>He looks after a ball that he kicks, and nowhere else.</summary>
    internal bool FollowsKick => GameTime.Now < kickSeenUntil;

    /// <summary>Turns him after a ball that he has just kicked, so that his leg goes the way of the ball.</summary>
    internal void FollowKick(Vector3 velocity)
    {
        kickDirection = velocity;
        kickSeenUntil = GameTime.Now + 0.3;
    }

    internal void ReturnToLocomotion(float fade)
    {
        if (!animator.IsAlive()) return;
        // Also out of something that he is only about to do.
        if (!animator.CurrentState().Is(LocomotionState) || animator.NextState() is { Exists: true } next && !next.Is(LocomotionState))
            animator.CrossFade(LocomotionState, fade);
    }

    internal void TurnTo(Vector3 direction, float rate, float deadZone = 0.03f) => Facing.TurnTowards(direction, rate * GameTime.Delta, deadZone);

    private void FaceAndAnimate()
    {
        var velocity = Locomotion;
        if (tackling.Faces()) return;
        if (FollowsKick) TurnTo(kickDirection, 20f);
        else if (post.IsHeld)
        {
            velocity = post.Show(velocity);
            TurnTo(post.FacingPoint - Position, 8f);
        }
        else if (yellow.IsActive && role != AIRole.BallCarrier && facedInFrame != GameTime.Frame && velocity.Length() < Strolling) FaceReferee();
        else if (defending.Carrier is { } carrier && role is AIRole.Defender or AIRole.BallSeeker) TurnTo(carrier.Position - Position, TurnRate);
        else if (role == AIRole.Defender && defenderFaceBall && ball.IsAlive()) TurnTo(ball.Transform.Position - Position, TurnRate);
        // The carrier has turned already, by what he means to do with the ball.
        // Nor does he turn into his way who was told in this frame where to look.
        else if (role != AIRole.BallCarrier && facedInFrame != GameTime.Frame) TurnTo(velocity, TurnRate, deadZone: 0.05f);
        UpdateAnimatorVelParams(velocity);
    }
}
