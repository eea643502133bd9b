using System.Numerics;
using Whistlemark.Art.Sounds;
using Whistlemark.Match;

namespace Whistlemark.Veterans;

// Fouls. The whistle stops play; then he says whose free kick it is.
public sealed partial class Referee
{
    /// <summary>What a penalty needs at each end: corners of the area (x and z), and the mark.</summary>
    private static readonly (Vector2 From, Vector2 To, Vector3 Mark)
        lowEnd = (new(192.91f, 94.587f), new(232.947f, 110.89f), new(212.928f, OldGround.BallHeight, 105.777f)),
        highEnd = (new(192.91f, 183.12f), new(232.947f, 199.44f), new(212.928f, OldGround.BallHeight, 188.22f));

    private bool? kicksForHomeSide;
    private Vector3 foulSpot;

    /// <summary>Seconds for which the ball lies still after a decision.</summary>
    public float freezeDuration = 1f;

    public required SceneObject FoulPanel { get; init; }

    /// <summary>The foul button: play stops and he is asked. The ball rolls on, but its place is remembered.</summary>
    public void StopForFoul()
    {
        if (IsPlayStopped) return;
        Whistle.PlayOneShot(GameSounds.WhistleFoul);
        foulSpot = OldGround.Within(Ball.Position, margin: 0f).WithY(OldGround.BallHeight);
        SoccerPlayer.IsFreeKickActive = true;
        FoulPanel.SetActive(true);
    }

    /// <summary>It was nothing: play goes on.</summary>
    public void ForgetFoul()
    {
        FoulPanel.SetActive(false);
        SoccerPlayer.IsFreeKickActive = false;
    }

    /// <summary>The home team has fouled: the others kick.</summary>
    public void FoulForHomeTeam() => GiveFreeKick(toHomeTeam: false);

    public void FoulForAwayTeam() => GiveFreeKick(toHomeTeam: true);

    public static bool IsInsidePenaltyArea(Vector3 position, Vector2 corner1, Vector2 corner2)
    {
        Vector2 least = Vector2.Min(corner1, corner2), most = Vector2.Max(corner1, corner2);
        return position.X >= least.X && position.X <= most.X && position.Z >= least.Y && position.Z <= most.Y;
    }

    private void GiveFreeKick(bool toHomeTeam)
    {
        FoulPanel.SetActive(false);
        Whistle.PlayOneShot(GameSounds.WhistleShort);
        FreezeBall();
        // In the second half the away club plays on the home side.
        bool isHomeSide = toHomeTeam != TeamSetup.isSecondHalf;
        var (from, to, mark) = isHomeSide ? highEnd : lowEnd;
        Ball.Position = IsInsidePenaltyArea(foulSpot, from, to) ? mark : foulSpot;

        SoccerPlayer.IsFreeKickActive = true;
        kicksForHomeSide = isHomeSide;
        AppointKicker();
    }

    /// <summary>Somebody else if the first is sent off before he has kicked.</summary>
    private void AppointKicker()
    {
        if (kicksForHomeSide is not { } side || SoccerPlayer.currentFreeKickTaker is not null) return;
        if (SoccerPlayer.ClosestToBall(side) is { } kicker) kicker.PerformFreeKick(EndFreeKick);
        else EndFreeKick();
    }

    private void EndFreeKick()
    {
        kicksForHomeSide = null;
        SoccerPlayer.IsFreeKickActive = false;
    }

    private void FreezeBall()
    {
        Ball.IsKinematic = true;
        After(freezeDuration, () => Ball.IsKinematic = false);
    }
}
