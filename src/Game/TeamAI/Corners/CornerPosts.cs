using System.Numerics;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.TeamAI;

/// <summary>What an attacker does at a corner, the most dangerous first.</summary>
internal enum CornerAttackingSlot
{
    NearPost,
    FarPost,
    CentralBoxNear,
    CentralBoxFar,
    PenaltySpot,
    EdgeOfBox,
    CounterSecurity,
    DeepSupport,
}

internal enum CornerDefensiveDuty
{
    Mark,
    ZonalNearPost,
    ZonalCentralSixYard,
    ZonalFarPost,
    EdgeOutlet,
    CounterCover,
}

internal readonly record struct CornerAttacker(AIPlayerController Player, CornerAttackingSlot Slot, Vector3 Place)
{
    /// <summary>He goes for the ball, so somebody marks him.</summary>
    public bool IsInBox => Slot <= CornerAttackingSlot.PenaltySpot;
}

internal readonly record struct CornerDefender(AIPlayerController Player, CornerDefensiveDuty Duty, AIPlayerController? Man, Vector3 Place);

/// <summary>
/// Who stands where at a corner. First some stay back, then the places before the goal are filled with those who fit
/// best; the defenders mark the most dangerous and guard the goal with the rest.
/// </summary>
internal sealed class CornerPosts
{
    private readonly List<AIPlayerController> free = [];

    public List<CornerAttacker> Attackers { get; } = [];

    public List<CornerDefender> Defenders { get; } = [];

    public void Fill(in CornerFrame frame, Team attacking, Team defending, AIPlayerController? kicker)
    {
        Attackers.Clear();
        Defenders.Clear();
        Gather(attacking, kicker);
        float near = frame.NearSide;
        int staying = free.Count < 3 ? 0 : Math.Max(free.Count, 7) - 6;
        for (int i = 0; i < staying; i++)
        {
            var place = i switch
            {
                0 => frame.Post(24f, -8f),
                1 => frame.Post(27f, 7f),
                _ => frame.Post(30f + 2.5f * (i - 2), 0f),
            };
            Attack(frame, CornerAttackingSlot.CounterSecurity, place, backs: true);
        }

        Attack(frame, CornerAttackingSlot.NearPost, frame.NearPost(2.1f, -0.8f));
        Attack(frame, CornerAttackingSlot.FarPost, frame.FarPost(4.2f, -0.55f));
        Attack(frame, CornerAttackingSlot.CentralBoxNear, frame.Post(7.4f, 1.35f));
        Attack(frame, CornerAttackingSlot.CentralBoxFar, frame.Post(9.2f, -1.15f));
        Attack(frame, CornerAttackingSlot.PenaltySpot, frame.Post(frame.Values.cornerPenaltySpotDepth, -0.8f));
        Attack(frame, CornerAttackingSlot.EdgeOfBox, frame.Post(frame.Values.cornerEdgeOfBoxDepth, 2.8f));
        for (int i = 0; free.Count > 0; i++)
            Attack(frame, CornerAttackingSlot.DeepSupport, frame.Post(21f + 2.5f * (i / 2), (i % 2 == 0 ? -near : near) * (5.5f + 2f * (i / 2))), backs: true);

        Gather(defending, except: null);
        Mark(frame);
        for (int i = 0; free.Count > 0; i++)
        {
            var (duty, place) = i switch
            {
                0 => (CornerDefensiveDuty.ZonalCentralSixYard, frame.Post(4.1f, 0f)),
                1 => (CornerDefensiveDuty.EdgeOutlet, frame.Post(19.5f, -7f)),
                2 => (CornerDefensiveDuty.ZonalNearPost, frame.NearPost(1.2f, -1.35f)),
                3 => (CornerDefensiveDuty.ZonalFarPost, frame.FarPost(2.2f, -1.25f)),
                _ => (CornerDefensiveDuty.CounterCover, frame.Post(14f + 2f * (i - 4), (i % 2 == 0 ? -near : near) * i)),
            };
            Defenders.Add(new CornerDefender(Take(frame, place, backs: duty != CornerDefensiveDuty.EdgeOutlet, isDefending: true), duty, null, place));
        }
    }

    private void Gather(Team team, AIPlayerController? except)
    {
        free.Clear();
        foreach (var player in team.Players)
            if (player != except && player.IsInPlay() && !team.IsGoalkeeper(player)) free.Add(player);
    }

    private void Attack(in CornerFrame frame, CornerAttackingSlot slot, Vector3 place, bool backs = false)
    {
        if (free.Count > 0) Attackers.Add(new CornerAttacker(Take(frame, place, backs, isDefending: false), slot, place));
    }

    private void Mark(in CornerFrame frame)
    {
        int guards = free.Count >= 7 ? 3 : free.Count >= 4 ? 2 : free.Count >= 2 ? 1 : 0, markers = free.Count - guards;
        // In the order of the danger that they are.
        for (var slot = CornerAttackingSlot.NearPost; slot <= CornerAttackingSlot.PenaltySpot && markers > 0; slot++)
        {
            int index = Attackers.FindIndex(attacker => attacker.Slot == slot);
            if (index < 0) continue;
            markers--;
            var place = frame.GoalSideOf(Attackers[index].Place);
            Defenders.Add(new CornerDefender(Take(frame, place, backs: true, isDefending: true), CornerDefensiveDuty.Mark, Attackers[index].Player, place));
        }
    }

    /// <summary>The one who fits best, by his line, his side and the way he has.</summary>
    private AIPlayerController Take(in CornerFrame frame, Vector3 place, bool backs, bool isDefending)
    {
        float aside = frame.AsideOf(place), side = MathF.Abs(aside) < 0.75f ? 0f : MathF.Sign(aside);
        // Who defends faces the other way.
        if (isDefending) side = -side;
        int best = 0;
        float bestFit = float.NegativeInfinity;
        for (int i = 0; i < free.Count; i++)
        {
            float own = AttackView.SideSign(free[i]);
            float fit = LineFit(free[i].CurrentFootballLineGroup, backs) - 0.12f * Vector3.Distance(free[i].Place(), place)
                + (own == side ? 10f : side == 0f ? 2f : own == 0f ? 4f : 0f);
            if (fit > bestFit) (best, bestFit) = (i, fit);
        }

        var taken = free[best];
        free.RemoveAt(best);
        return taken;
    }

    private static float LineFit(FootballLineGroup line, bool backs) => line switch
    {
        FootballLineGroup.BackLine => backs ? 45f : 4f,
        FootballLineGroup.Midfield => backs ? 18f : 25f,
        _ => backs ? 0f : 42f,
    };
}
