/*
 * Runs a throw-in in the single phase ThrowPlay. Begin takes the player nearest the spot as
 * thrower, and Tick keeps him and his helpers in their roles until his throw is complete or the
 * ball counts as played. NoteStarted marks the start of the throw, after which it can't be paused.
 * Leave resets that state and announces the end, whether play goes live or another restart cuts
 * in.
 */
using System.Numerics;
using Whistlemark.Match;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.TeamAI;

/// <summary>A throw-in, from the award until the ball has left the hands. The referee may hold the thrower back.</summary>
internal sealed class ThrowIn(TeamAIManager manager) : Restart(manager)
{
    /// <summary>Metres infield and up the line from the spot where somebody offers himself.</summary>
    private static readonly Vector2[] offers = [new(6f, 6f), new(6f, -6f), new(12f, 1f)];

    /// <summary>
    /// One entry per offer, by index; a helper keeps his until he drops out or becomes the thrower.
    /// </summary>
    private readonly AIPlayerController?[] helpers = new AIPlayerController?[offers.Length];
    private Vector3 spot;
    private bool hasStarted;

    public bool IsPaused { get; private set; }

    public bool CanPause => Manager.CurrentRestartPhase == RestartPhase.ThrowPlay && !hasStarted && Taker.IsInPlay();

    public void Begin(Team team, Vector3 place)
    {
        // Restarts.Begin calls Leave only for other phases, so a throw-in that follows a throw-in
        // has to close the old one here.
        Leave(wasOn: Manager.CurrentRestartPhase == RestartPhase.ThrowPlay);
        Team = team;
        spot = place;
        Manager.restarts.Begin(RestartPhase.ThrowPlay);
        Taker = FindTaker();
        Array.Clear(helpers);
        Manager.PushTeammates();
        Tick(RestartPhase.ThrowPlay);
    }

    public override void Tick(RestartPhase phase)
    {
        // Completion counts only after NoteStarted; the guard delay holds back only the check on
        // the ball.
        if (hasStarted && Taker is { HasCompletedThrowIn: true } || Manager.restarts.IsPastGuard && Manager.restarts.IsBallPlayed())
        {
            Manager.restarts.End();
            return;
        }

        if (!Taker.IsInPlay()) Replace();
        KeepTaker(AIRole.ThrowKicker);
        ComeShort();
        GiveRole(Team, AIRole.Attacker, helpers);
        GiveRole(Team.Opponents, AIRole.Defender);
    }

    public void Pause(bool paused)
    {
        // Raises each change once. Pausing needs CanPause, but resuming is accepted at any time,
        // which NoteStarted and Leave rely on.
        if (paused == IsPaused || paused && !CanPause) return;
        IsPaused = paused;
        Manager.RaiseThrowInDelayPause(paused);
    }

    public void NoteStarted(AIPlayerController player)
    {
        if (Manager.CurrentRestartPhase != RestartPhase.ThrowPlay || hasStarted || player != Taker) return;
        hasStarted = true;
        Pause(false);
        Manager.RaiseThrowInStarted();
    }

    /// <summary>Puts everything back, whatever ended it.</summary>
    public void Leave(bool wasOn)
    {
        // Must be read before the flags are reset, or the end of a started throw could go
        // unreported.
        wasOn |= hasStarted || IsPaused;
        hasStarted = false;
        Pause(false);
        if (wasOn) Manager.RaiseThrowInEnded();
    }

    protected override AIPlayerController? FindTaker() => Team.Nearest(spot, out _);

    /// <summary>Three come to where he can reach them; the others stay in their lanes.</summary>
    private void ComeShort()
    {
        if (!Team.TryGetField(out var field)) return;
        // Points into the pitch: for a spot at +30 aside the sign gives -1, so the first offer
        // lies at 24 aside and 6 forward.
        var infield = field.Aside * -MathF.Sign(field.AsideOf(spot));
        for (int i = 0; i < offers.Length; i++)
        {
            var place = spot + infield * offers[i].X + field.Forward * offers[i].Y;
            if (!helpers[i].IsInPlay() || helpers[i] == Taker) helpers[i] = FindHelper(place);
            if (helpers[i] is { } helper && Place(helper, place.WithY(helper.Place().Y), within: 0.6f)) helper.Face(Ball);
        }
    }

    private AIPlayerController? FindHelper(Vector3 place)
    {
        AIPlayerController? best = null;
        float least = float.MaxValue;
        foreach (var player in Team.Players)
        {
            if (player == Taker || !player.CanChallenge() || Manager.IsBusyElsewhere(player) || helpers.Contains(player)) continue;
            float distance = Vectors.FlatDistance(player.Place(), place);
            if (distance < least) (best, least) = (player, distance);
        }

        return best;
    }

    /// <summary>The thrower can't throw any more: the next one finds the ball where it was to be thrown from.</summary>
    private void Replace()
    {
        // Lets the next thrower's start be accepted, and lets him be held back again.
        hasStarted = false;
        if (Manager.ballRb.OrNone() is not { IsKinematic: true } ball) return;
        ball.Transform.LeaveHands();
        ball.IsKinematic = false;
        ball.UseGravity = true;
        ball.Position = spot;
        // Once no longer kinematic, a ball at minKickSpeed or faster would count as thrown.
        ball.Sleep();
    }
}
