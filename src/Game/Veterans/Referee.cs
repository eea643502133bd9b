using Whistlemark.Art.Sounds;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Physics;
using Whistlemark.Match;
using Phase = Whistlemark.Match.MatchDataTransfer.KnockoutMatchPhase;

namespace Whistlemark.Veterans;

/// <summary>The referee of the older match: the whistles that begin and end a half, fouls and cards.</summary>
[RunOrder(MatchOrder.Decisions)]
public sealed partial class Referee : Component
{
    /// <summary>A first half that nobody ends is over after this minute.</summary>
    private const int LatestHalfTime = 64;

    private bool isHalfOver;
    private bool wasReacting;

    /// <summary>Game seconds in which the players walk off.</summary>
    public float halfTimeSeconds = 10f;

    public required RigidBody Ball { get; init; }

    public required Animator Animator { get; init; }

    public required AudioSource Whistle { get; init; }

    public required UIButtonVisibilityController Buttons { get; init; }

    /// <summary>Something is being settled in which nobody can commit a foul.</summary>
    public bool IsPlayStopped => Ball.IsKinematic || SoccerPlayer.IsFreeKickActive || CornerManager.IsCornerActive || isHalfOver;

    /// <summary>Kick-off, at the beginning and after each goal.</summary>
    public void StartMatch()
    {
        Whistle.PlayOneShot(GameSounds.WhistleKickOff);
        foreach (var player in SoccerPlayer.All) player.isMatchStarted = true;
        if (TimerController.Instance is { } clock) clock.isMatchStarted = true;
    }

    /// <summary>Half time. The match goes on from the dressing room.</summary>
    public void FirstHalfMatch()
    {
        if (!EndHalf()) return;
        foreach (var player in SoccerPlayer.All) player.isMatchFirstHalfFinished = true;
        MatchDataTransfer.PendingKnockoutPhase = !MatchDataTransfer.IsWorldCupKnockoutMatch ? Phase.None
            : MatchDataTransfer.CurrentKnockoutPhase == Phase.ExtraTimeFirstHalf ? Phase.ExtraTimeSecondHalf : Phase.RegulationSecondHalf;
        After(halfTimeSeconds, static () => SceneManager.Load("HalftimeRoom"));
    }

    /// <summary>Full time. The result is somebody else's.</summary>
    public void SecondHalfFinished()
    {
        if (!EndHalf()) return;
        foreach (var player in SoccerPlayer.All) player.isMatchSecondHalfFinished = true;
    }

    protected override void OnFirstFrame() => TakeCards();

    protected override void OnUpdate()
    {
        bool isExtraTime = MatchDataTransfer.IsWorldCupKnockoutMatch && MatchDataTransfer.CurrentKnockoutPhase == Phase.ExtraTimeFirstHalf;
        if (TimerController.Instance is { isMatchStarted: true, Minutes: > LatestHalfTime } && !TeamSetup.isSecondHalf && !isExtraTime) FirstHalfMatch();
        if (!isHalfOver) AppointKicker();
        CallForKickOff();
    }

    private bool EndHalf()
    {
        if (isHalfOver) return false;
        isHalfOver = true;
        Whistle.PlayOneShot(TeamSetup.isSecondHalf ? GameSounds.WhistleFullTime : GameSounds.WhistleHalfTime);
        IStopsWithTheMatch.StopAll();
        if (TimerController.Instance is { } clock) clock.isMatchStarted = false;
        Log.Debug($"Home Team Goals: {FirstHalfData.HomeTeamGoals}", this);
        Log.Debug($"Away Team Goals: {FirstHalfData.AwayTeamGoals}", this);
        Log.Debug($"Yellow Cards: {string.Join(", ", FirstHalfData.YellowCards)}", this);
        Log.Debug($"Red Cards: {string.Join(", ", FirstHalfData.RedCards)}", this);
        return true;
    }

    /// <summary>As soon as everybody is back after a goal, there is nothing left to wait for.</summary>
    private void CallForKickOff()
    {
        bool isReacting = false;
        foreach (var player in SoccerPlayer.All) isReacting |= player.IsReacting;
        if (wasReacting && !isReacting && !isHalfOver)
        {
            Buttons.ForgetGoal();
            Buttons.ShowStartMatchButton();
        }

        wasReacting = isReacting;
    }
}
