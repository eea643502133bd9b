using System.Numerics;
using Whistlemark.Engine.Physics;
using Whistlemark.Match;

namespace Whistlemark.Veterans;

// What he does with the ball.
public sealed partial class SoccerPlayer
{
    /// <summary>Metres between the opposing goalkeeper and a ball that is worth a shot.</summary>
    private const float ShootingRange = 30f;

    /// <summary>Metres from which a foot reaches a ball that rolls slowly.</summary>
    private const float FootReach = 0.7f;

    /// <summary>Faster than this it is played as it comes.</summary>
    private const float ComesFast = 5f;

    /// <summary>Metres to the mates among whom he chooses.</summary>
    private const float LongestPass = 32f;

    /// <summary>Metres a second of a pass to the man beside him, and how much faster it is for each metre.</summary>
    private const float SlowestPass = 6f, FasterPerMetre = 0.52f;

    /// <summary>Degrees by which a shot may miss what he aimed at.</summary>
    private const float Astray = 7f;

    /// <summary>With so many passes a kick-off begins, so that the ball isn't out before anybody has played.</summary>
    private const int PractisedKickOff = 3;

    private const string LegLayer = "Kicking Leg";

    private Sequence? touch;
    private bool isFirstTouch;

    /// <summary>So many passes, his own among them, still go as they were practised.</summary>
    private int practisedPasses;

    private double awaitsBallUntil;

    /// <summary>When he last passed or shot, and which of the two it was.</summary>
    public double LastKickTime { get; private set; } = double.NegativeInfinity;

    public bool LastKickWasShot { get; private set; }

    private Transform OtherGoalkeeper => isHomeTeamPlayer ? Goalkeeper2 : Goalkeeper;

    private bool HasJustKicked => GameTime.Now - LastKickTime < 0.6;

    /// <summary>It was played to him, so he goes to meet it.</summary>
    private bool AwaitsBall => GameTime.Now < awaitsBallUntil;

    /// <summary>Sends him the ball, at so many metres a second; he goes to meet it.</summary>
    public void ReceiveBall(float passForce)
    {
        var way = Transform.Position - Ball.Position;
        Ball.Velocity = way.NormalizedOrZero() * passForce + Vector3.UnitY * Chance.Range(1f, 3f);
        awaitsBallUntil = GameTime.Now + way.Length() / passForce + 1;
    }

    /// <summary>The ball is near enough to be played.</summary>
    private void PlayBall()
    {
        ThinkOfTackling();
        if (IsDown) return;
        bool isBusy = touch is { IsDone: false };
        if (isBusy || (ToBall > FootReach && Ball.Velocity.Length() < ComesFast))
        {
            RunTowardsBall();
            return;
        }

        legs.Watch(Ball.Position);
        if (!isFirstTouch) touch = StartSequence(FirstTouchCheck());
        else if (Vector3.Distance(OtherGoalkeeper.Position, Ball.Position) <= ShootingRange) touch = StartSequence(KickAndDelay());
        else if (Chance.Range(1, 3) == 2) touch = StartSequence(DribbleAndDelay());
        else
        {
            PlayLeg("Pass Right");
            PassBall();
        }
    }

    /// <summary>Everybody is nervous at first, and gets rid of the ball; but a kick-off was practised.</summary>
    private IEnumerator<Wait> FirstTouchCheck()
    {
        isFirstTouch = true;
        passForce = 30f;
        PlayLeg("Pass Right");
        PassBall(isHasty: true);
        passForce = 15f;
        yield return Wait.Seconds(1f);
    }

    private IEnumerator<Wait> KickAndDelay()
    {
        const float Swing = 0.3f;
        yield return Wait.Seconds(Swing - 0.13f);
        PlayLeg("Shot Right");
        yield return Wait.Seconds(0.13f);
        // Somebody may have taken it away from him.
        if (ToBall > kickDistance || IsBallDead) yield break;
        Shoot();
    }

    /// <summary>Takes the ball along: stops it, and pushes it ahead of him.</summary>
    private IEnumerator<Wait> DribbleAndDelay()
    {
        const int Pushes = 5;
        Ball.Velocity *= 0.25f;
        yield return Wait.Seconds(0.3f);
        if (ToBall > kickDistance || IsBallDead) yield break;
        PlayLeg("Pass Right");
        var ahead = (GoalTransform.Position - Ball.Position).Flat().NormalizedOrZero();
        for (int i = 0; i < Pushes; i++)
        {
            float kickForce = Chance.Range(2f, 8f);
            moveSpeed = Chance.Range(2f, 7f);
            Ball.AddForce(ahead * (kickForce / moveSpeed), ForceMode.VelocityChange);
        }
    }

    private void Shoot()
    {
        float kickForce = Chance.Range(17f, 28f);
        var aim = (GoalTransform.Position - Transform.Position).Flat().NormalizedOrZero();
        aim = Vector3.Transform(aim, Rotations.About(Vector3.UnitY, Chance.Range(-Astray, Astray)));
        Kick(aim * kickForce + Vector3.UnitY * Chance.Range(2f, 6f), isShot: true);
    }

    /// <summary>To anybody in reach: he doesn't look for long.</summary>
    private void PassBall(bool isHasty = false)
    {
        if (PickMate() is not { } mate) return;
        var way = mate.Transform.Position - Ball.Position;
        if (Vector3.Distance(Ball.Position, OldGround.KickOffSpot) < FootReach) practisedPasses = PractisedKickOff;
        float speed = isHasty && practisedPasses == 0 ? passForce : MathF.Min(passForce, SlowestPass + way.Length() * FasterPerMetre);
        mate.ReceiveBall(speed);
        NoteKick(isShot: false);
        (mate.practisedPasses, practisedPasses) = (Math.Max(0, practisedPasses - 1), 0);
    }

    private void Kick(Vector3 velocity, bool isShot)
    {
        Ball.Velocity = velocity;
        NoteKick(isShot);
    }

    private void NoteKick(bool isShot)
    {
        (LastKickTime, LastKickWasShot) = (GameTime.Now, isShot);
        MatchDataTransfer.RecordAppliedKick(this);
        KickSound.OrNone()?.Play();
    }

    /// <summary>His other leg goes on running.</summary>
    private void PlayLeg(string kick) => Animator.CrossFade(kick, 0.05f, Animator.LayerIndex(LegLayer));

    /// <summary>Of two whom he happens to see within reach, the one further ahead; without anybody in reach, just anybody.</summary>
    private SoccerPlayer? PickMate()
    {
        var mates = all.FindAll(IsMate);
        var near = mates.FindAll(mate => mate.CanPlay && Vector3.Distance(mate.Transform.Position, Transform.Position) < LongestPass);
        if (near.Count == 0) return mates.Count > 0 ? Chance.Pick(mates) : null;
        SoccerPlayer one = Chance.Pick(near), other = Chance.Pick(near);
        return ToGoal(one) < ToGoal(other) ? one : other;

        float ToGoal(SoccerPlayer mate) => Vector3.Distance(mate.Transform.Position, GoalTransform.Position);
    }

    private bool IsMate(SoccerPlayer other) => other != this && other.isHomeTeamPlayer == isHomeTeamPlayer;
}
