using System.Numerics;
using Whistlemark.Engine.Physics;
using Whistlemark.Match;

namespace Whistlemark.Players;

/// <summary>
/// Strikes the ball for a player whom the computer leads. The team may choose the receiver and plan the way of the
/// ball; without it he passes to the nearest whom he sees.
/// </summary>
public sealed partial class AIDivereKick : Component
{
    /// <summary>How far the ball may be from the spot before his feet.</summary>
    private const float Reach = 1.5f;

    private const float UsualBlock = 0.18f;

    private AIPlayerController? selfCtrlFound;
    private AIPlayerController? selfCtrl => selfCtrlFound ??= Owner.GetInParents<AIPlayerController>(includeInactive: true);
    private DivereKick? playerDivereKick;
    private Sequence? kickGesture;

    public DivereComponents? divereComponents;
    public KickValues values = new();

    /// <summary>The goal that he shoots at.</summary>
    public SceneObject? targetGoal;

    /// <summary>Metres a second of a pass that nobody planned.</summary>
    public float passSpeed = 7f;

    public float goalWidthMeters = 7.32f;

    /// <summary>Everybody of his side who is in play, he too; one list for all of them.</summary>
    public List<SceneObject> teammates = [];

    /// <summary>When he last struck the ball.</summary>
    public double LastKickTime { get; private set; } = double.NegativeInfinity;

    private RigidBody? Ball => divereComponents?.ballRigidbody.OrNone();

    private Vector3 Forward => Transform.Forward.Flat().NormalizedOrZero();

    /// <summary>Gives up the ball, so that the feet it leaves don't take it back.</summary>
    public void ReleaseOwnershipBeforeKick(float blockSeconds)
    {
        if (playerDivereKick.IsAlive())
        {
            playerDivereKick.ReleaseDribbleOwnership(blockSeconds);
            return;
        }

        if (divereComponents.IsAlive()) divereComponents.isDribbling = false;
        BallPossessionArbiter.ResolveFromBall(Ball, createIfMissing: false)?.ForceReleaseOwner(blockSeconds);
    }

    protected override void OnCreate()
    {
        divereComponents ??= Owner.GetInParents<DivereComponents>(includeInactive: true);
        playerDivereKick = Owner.GetInChildren<DivereKick>(includeInactive: true);
        if (divereComponents.IsAlive() && !divereComponents.ballRigidbody.IsAlive()) divereComponents.ballRigidbody = selfCtrl?.ball?.Get<RigidBody>();
    }

    private bool IsBallWithin(float reach) => Ball is { } ball && Vector3.Distance(ball.Position, Transform.Position) <= reach;

    /// <summary>Sends the ball on its way, whoever or whatever held it.</summary>
    private void Launch(Vector3 velocity, float blockSeconds = UsualBlock)
    {
        var ball = Ball!;
        ReleaseOwnershipBeforeKick(blockSeconds);
        ball.Transform.LeaveHands();
        ball.IsKinematic = false;
        ball.UseGravity = true;
        ball.Velocity = velocity;
        ball.AngularVelocity = Vector3.Zero;
        LastKickTime = GameTime.Now;
        if (selfCtrl.OrNone() is { } player)
        {
            // Struck from where it lay or out of the air, it never met his body.
            ball.Get<LastTouch>()?.Note(player.Owner);
            player.FollowKick(velocity);
        }

        MatchDataTransfer.RecordAppliedKick(this);
    }

    /// <summary>A pass is stroked, a shot is struck.</summary>
    private void PlayPass() => PlayKick(volume: Math.Clamp(Ball!.Velocity.Length() / 25f, 0.4f, 0.9f));

    private void PlayKick(float pitch = 1f, float volume = 1f)
    {
        if (divereComponents?.footballSound.OrNone() is not { } sound) return;
        sound.Pitch = pitch;
        sound.Volume = volume;
        sound.Play();
    }

    private void PlayKickGesture(float seconds = 0.35f)
    {
        if (divereComponents?.divereAnimator.OrNone() is not { } animator) return;
        StopSequence(kickGesture);
        animator.SetBool("shooting", true);
        kickGesture = After(seconds, () => animator.SetBool("shooting", false));
    }

    private static float Between(Vector2 range) => Chance.Range(range.X, range.Y);

    /// <summary>Mostly near the middle, now and then anywhere.</summary>
    private static float AimAside(float middle, float most, float chanceOfMiddle)
    {
        float width = Chance.Value < chanceOfMiddle ? middle : most;
        return Chance.Range(-width, width);
    }
}
