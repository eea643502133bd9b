namespace Whistlemark.Veterans;

// What all players know of the restart that is being taken.
public sealed partial class SoccerPlayer
{
    /// <summary>Play stands until a free kick is taken.</summary>
    public static bool IsFreeKickActive;

    public static SoccerPlayer? currentFreeKickTaker;
    public static SoccerPlayer? currentCornerKickTaker;

    /// <summary>Somebody is about to kick a ball that lies still. Whoever nudges it over a line meanwhile changes nothing.</summary>
    public static bool IsKickAwaited => IsFreeKickActive || CornerManager.IsCornerActive;

    static SoccerPlayer()
    {
        Runtime.Starting += ForgetSetPieces;
        SceneManager.SceneUnloading += static _ => ForgetSetPieces();
    }

    private static void ForgetSetPieces()
    {
        IsFreeKickActive = false;
        currentFreeKickTaker = currentCornerKickTaker = null;
    }

    private static void ResetThrowStates()
    {
        foreach (var player in all) player.isThrowInForHomeTeam = player.isThrowInForAwayTeam = player.isThrowInActive = false;
    }

    /// <summary>Whoever goes leaves nothing that the others would wait for.</summary>
    private void LeaveSetPieces()
    {
        StopSequence(errand);
        if (currentFreeKickTaker == this) currentFreeKickTaker = null;
        if (currentCornerKickTaker == this) currentCornerKickTaker = null;
        if (!isThrowInForHomeTeam && !isThrowInForAwayTeam) return;
        if (Ball.IsAlive()) Ball.LetGo();
        isThrowInForHomeTeam = isThrowInForAwayTeam = false;
        ResetThrowStates();
    }
}
