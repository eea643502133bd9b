using System.Numerics;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Physics;
using Whistlemark.Match;

namespace Whistlemark.Veterans;

/// <summary>The goalkeeper of the older match: he stands before the middle of his goal and catches what comes near him.</summary>
[RunOrder(MatchOrder.Goalkeepers)]
public sealed class GoalKeeper : Component
{
    /// <summary>Metres from which he kicks a ball that he has let fall.</summary>
    private const float BeforeFoot = 1f;

    private Legs legs = null!;
    private Sequence? catching;

    /// <summary>Metres within which he catches the ball, and within which he goes for it.</summary>
    public float saveDistance = 1.5f, approachDistance = 3f;

    public float moveSpeed = 5f;

    /// <summary>The blow that he gives the ball when he plays it on.</summary>
    public float passForce = 20f;

    public required bool IsHomeTeamPlayer { get; init; }

    public required RigidBody Ball { get; init; }

    public required Animator Animator { get; init; }

    /// <summary>The place that he guards.</summary>
    public required Transform SoccerTargetPoint { get; init; }

    public AudioSource? KickSound { get; init; }

    /// <summary>It was put down before his goal for him to play on.</summary>
    private bool IsGoalKick => Vector3.Distance(Ball.Position, IsHomeTeamPlayer ? OldGround.LowGoalKick : OldGround.HighGoalKick) < 2f;

    protected override void OnCreate() => legs = Get<Legs>()!;

    protected override void OnDisable()
    {
        if (catching is { IsDone: false } && Ball.IsAlive()) Ball.LetGo();
    }

    protected override void OnUpdate()
    {
        if (catching is { IsDone: false }) return;
        legs.Watch(Ball.Position);
        float away = Vector3.Distance(Ball.Position, Transform.Position);
        bool isInPlay = !Ball.IsKinematic && !SoccerPlayer.IsFreeKickActive && OldGround.Holds(Ball.Position);
        if (isInPlay && away <= saveDistance) catching = StartSequence(HandleCatchSequence());
        else if (isInPlay && (away <= approachDistance || IsGoalKick)) legs.RunTo(Ball.Position, moveSpeed);
        else legs.RunTo(SoccerTargetPoint.Position, moveSpeed);
    }

    private IEnumerator<Wait> HandleCatchSequence()
    {
        Animator.SetBool("IsCatching", true);
        var taking = Ball.TakeInHand(Animator, Bone.RightHand);
        while (taking.MoveNext()) yield return taking.Current;
        yield return Wait.Seconds(1.8f);

        // He lets it fall before his foot.
        const float Falls = 2.2f, Struck = 2.44f;
        Animator.SetBool("IsCatching", false);
        Animator.SetBool("IsDropBallAndShoot", true);
        for (double fallsAt = GameTime.Now + Falls; GameTime.Now < fallsAt;)
        {
            if (ClosestMate() is { } mate) legs.Watch(mate.Transform.Position);
            yield return Wait.Frame;
        }

        Ball.LetGo();
        yield return Wait.Seconds(Struck - Falls);
        PassBall();
        Animator.SetBool("IsDropBallAndShoot", false);
        yield return Wait.Seconds(1f);
    }

    private void PassBall()
    {
        // The referee may have put it elsewhere.
        if (Vector3.Distance(Ball.Position, Transform.Position) > BeforeFoot) return;
        if (ClosestMate() is not { } mate || SoccerPlayer.IsFreeKickActive) return;
        Ball.Velocity = Vector3.Zero;
        Ball.AddForce((mate.Transform.Position - Transform.Position).NormalizedOrZero() * passForce, ForceMode.Impulse);
        MatchDataTransfer.InvalidateGoalScorer();
        KickSound.OrNone()?.Play();
    }

    private SoccerPlayer? ClosestMate() => SoccerPlayer.All
        .Where(player => player.isHomeTeamPlayer == IsHomeTeamPlayer)
        .MinBy(player => Vector3.Distance(player.Transform.Position, Transform.Position));
}
