using System.Numerics;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.UI;
using Whistlemark.Match;

namespace Whistlemark.Veterans;

/// <summary>
/// An outfield player of the older match. He has no plan and no team to ask: in every frame he goes through the same
/// questions, and the first that concerns him decides what he does.
/// </summary>
[RunOrder(MatchOrder.Players)]
public sealed partial class SoccerPlayer : Component
{
    /// <summary>In extra time for good: from here on nobody plays.</summary>
    private const int LastMinute = 106;

    /// <summary>Metres between the ball and its spot after which a kick-off has been taken.</summary>
    private const float KickedOff = 3f;

    /// <summary>The colour of a name tells its owner's card.</summary>
    public static readonly Colour RedName = new(1f, 0f, 0f), YellowName = new(1f, 0.92156863f, 0.015686275f);

    private static readonly List<SoccerPlayer> all = [];

    /// <summary>What he does by himself until it is done: a restart, or a party.</summary>
    private Sequence? errand;

    private Legs legs = null!;
    private ITextLabel? soccerNameText;
    private bool hasCheckedCards;

    /// <summary>Metres a second; a dribble finds a pace of its own.</summary>
    public float moveSpeed = 5f;

    /// <summary>Metres from which he plays the ball.</summary>
    public float kickDistance = 1.5f;

    /// <summary>Metres a second of his passes.</summary>
    public float passForce = 20f;

    public bool isHomeTeamPlayer;
    public bool isMatchStarted, isMatchFirstHalfFinished, isMatchSecondHalfFinished;
    public bool goalScoredForHomeTeam, goalScoredForAwayTeam;

    /// <summary>Chosen to throw the ball in; <see cref="isThrowInActive"/> is everybody else's.</summary>
    public bool isThrowInForHomeTeam, isThrowInForAwayTeam;

    public bool isThrowInActive;

    /// <summary>Everybody who still plays, in the order of the scene.</summary>
    public static IReadOnlyList<SoccerPlayer> All => all;

    public required RigidBody Ball { get; init; }

    public required Animator Animator { get; init; }

    /// <summary>Of the home side and of the away side.</summary>
    public required Transform Goalkeeper { get; init; }

    public required Transform Goalkeeper2 { get; init; }

    /// <summary>Where he shoots.</summary>
    public required Transform GoalTransform { get; init; }

    /// <summary>His place in the team; it moves up in the course of a half.</summary>
    public required Transform SoccerTargetPoint { get; init; }

    public required Transform HomeCelebrationPoint1 { get; init; }

    /// <summary>Where the play is, as the teams follow it.</summary>
    public required Transform MiddlePoint { get; init; }

    /// <summary>The way out for those who have finished.</summary>
    public required Transform OutSidePoint { get; init; }

    public AudioSource? KickSound { get; init; }

    /// <summary>Where he waits for the kick-off.</summary>
    public required Vector3 InitialPosition { get; init; }

    /// <summary>Shown the red card. He goes, and doesn't come back.</summary>
    public bool IsRed => soccerNameText is { } name && name.Colour == RedName;

    /// <summary>On his feet and in the match.</summary>
    public bool CanPlay => !IsDown && !IsRed;

    /// <summary>A goal still keeps him busy.</summary>
    public bool IsReacting => goalScoredForHomeTeam || goalScoredForAwayTeam;

    /// <summary>His name over his head, whose colour is his card.</summary>
    public ITextLabel? NameLabel => soccerNameText;

    private float ToBall => Vector3.Distance(Transform.Position, Ball.Position);

    /// <summary>Nobody plays a ball that lies outside or in somebody's hands.</summary>
    private bool IsBallDead => Ball.IsKinematic || !OldGround.Holds(Ball.Position, margin: 0.5f);

    /// <summary>Whoever of a side is nearest to the ball; somebody who can't play only if nobody else is left.</summary>
    public static SoccerPlayer? ClosestToBall(bool isHomeTeam) =>
        all.Where(player => player.isHomeTeamPlayer == isHomeTeam).MinBy(static player => (!player.CanPlay, player.ToBall));

    protected override void OnCreate()
    {
        legs = Get<Legs>()!;
        soccerNameText = Owner.Child(TeamSetup.LabelName)?.Get<ITextLabel>();
        if (soccerNameText is null) Log.Error("soccerName label or its text component was not found.", this);
    }

    protected override void OnEnable() => all.Add(this);

    protected override void OnDisable()
    {
        all.Remove(this);
        LeaveSetPieces();
    }

    protected override void OnUpdate()
    {
        if (TeamSetup.isSecondHalf && !hasCheckedCards) CheckPlayerCardStatus();
        if (IsRed || isMatchFirstHalfFinished)
        {
            LeavePitch();
            return;
        }

        if (isMatchSecondHalfFinished || TimerController.Instance is { Minutes: > LastMinute }) return;
        if (IsDown || errand is { IsDone: false }) return;
        if (!isMatchStarted)
        {
            isMatchStarted = Vector3.Distance(Ball.Position, OldGround.KickOffSpot) > KickedOff;
            legs.Watch(Ball.Position);
        }
        else if (IsReacting) errand = StartSequence(goalScoredForHomeTeam == isHomeTeamPlayer ? CelebrateRoutine() : ReturnRoutine());
        else if (IsFreeKickActive) WaitForFreeKick();
        else if (CornerManager.IsCornerActive) PlayCorner();
        else if (isThrowInForHomeTeam || isThrowInForAwayTeam) errand = StartSequence(StartThrowIn());
        else Play();
    }

    /// <summary>Open play.</summary>
    private void Play()
    {
        if (isThrowInActive || IsBallDead || IsBallInGoalkeeperZone() || HasJustKicked) KeepPlace();
        else if (ToBall <= kickDistance) PlayBall();
        else if (AwaitsBall || IsClosestTeammateToBall()) RunTowardsBall();
        else KeepPlace();
    }

    /// <summary>Who was sent off before the break stays in the dressing room, and who was booked is still booked.</summary>
    private void CheckPlayerCardStatus()
    {
        hasCheckedCards = true;
        string name = soccerNameText?.Text ?? "";
        if (FirstHalfData.RedCards.Contains(name))
        {
            Log.Debug($"{name} kırmızı kart gördü. Oyundan çıkartılıyor.", this);
            Owner.SetActive(false);
        }
        else if (FirstHalfData.YellowCards.Contains(name))
        {
            Log.Debug($"{name} sarı kart gördü. İsmi sarıya boyanıyor.", this);
            soccerNameText!.Colour = YellowName;
        }
    }

    private void LeavePitch()
    {
        if (errand is { IsDone: false }) LeaveSetPieces();
        if (!IsDown && legs.RunTo(OutSidePoint.Position, RunningSpeed, within: 1f)) Owner.SetActive(false);
    }
}
