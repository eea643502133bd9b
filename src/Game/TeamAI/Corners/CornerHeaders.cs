using Whistlemark.Players;

namespace Whistlemark.TeamAI;

/// <summary>Who jumps for a cross: three of each side, one after the other as the ball comes down.</summary>
internal sealed class CornerHeaders(TeamAIManager manager, CornerPosts posts)
{
    private const int EachSide = 3;

    private static readonly string[] states = ["3D_jump_head", "3D_jump_insidehead", "3D_diving_header"];

    private readonly List<(AIPlayerController Player, float Order)> attackers = [], defenders = [];
    private readonly List<AIPlayerController> jumpers = [];
    private readonly List<Sequence> pending = [];

    /// <summary>The corner for whose cross they jump; 0 for none.</summary>
    public int Session { get; private set; }

    public void Schedule(int session)
    {
        Clear("reschedule");
        Session = session;
        attackers.Clear();
        defenders.Clear();
        foreach (var attacker in posts.Attackers)
            if (attacker.IsInBox && attacker.Player.IsInPlay()) attackers.Add((attacker.Player, Draw(1400 + attackers.Count)));
        foreach (var defender in posts.Defenders)
            if (defender.IsInBox && defender.Player.IsInPlay()) defenders.Add((defender.Player, Draw(1450 + defenders.Count)));
        attackers.Sort(static (a, b) => a.Order.CompareTo(b.Order));
        defenders.Sort(static (a, b) => a.Order.CompareTo(b.Order));

        int count = Math.Min(attackers.Count, EachSide) + Math.Min(defenders.Count, EachSide);
        for (int i = 0; i < EachSide; i++)
        {
            if (i < attackers.Count) Add(attackers[i].Player, manager.cornerValues.AerialAttackerDelay, count);
            if (i < defenders.Count) Add(defenders[i].Player, manager.cornerValues.AerialDefenderDelay, count);
        }
    }

    public void Clear(string reason)
    {
        if (Session == 0) return;
        Session = 0;
        foreach (var jump in pending) jump.Stop();
        pending.Clear();
        foreach (var player in jumpers)
            if (player.IsAlive()) player.CancelCornerAerialVisual(restoreLocomotion: true, reason);
        jumpers.Clear();
    }

    private float Draw(int what) => Variation.Of(Session * 7919 + what);

    private void Add(AIPlayerController player, (float, float) delays, int count)
    {
        int place = jumpers.Count;
        jumpers.Add(player);
        // Who is later in the line jumps later, whatever is drawn for him.
        float late = Draw(1600 + place);
        if (count > 1) late = Scalars.Clamp01((0.35f * late + place) / (count - 0.65f));
        float drawn = Draw(1500 + place);
        string state = states[drawn < 0.7f ? 0 : drawn < 0.93f ? 1 : 2];
        int session = Session;
        if (manager.After(Scalars.Blend(delays.Item1, delays.Item2, late), Jump) is { } jump) pending.Add(jump);

        void Jump()
        {
            if (session == Session && player.IsInPlay()) player.TryStartCornerAerialVisual(session, state);
        }
    }
}
