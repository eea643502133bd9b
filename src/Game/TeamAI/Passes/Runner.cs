using System.Numerics;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.TeamAI;

/// <summary>Where a player is running and how fast he can be somewhere, as his teammates and opponents judge it.</summary>
internal static class Runner
{
    private const float Moves = 0.3f;

    public static float SpeedOf(AIPlayerController receiver, FootballMovementIntent intent) => Speed(receiver, IsSprint(intent) ? 0.88f : 0f);

    public static float SpeedAgainst(AIPlayerController opponent) => Speed(opponent, 0.82f);

    public static bool IsSprint(FootballMovementIntent intent) => intent is >= FootballMovementIntent.RunBehind and <= FootballMovementIntent.ThirdManRun;

    /// <summary>Where he wants to run or, failing that, where he runs; zero while he stands.</summary>
    public static Vector3 Heading(AIPlayerController player)
    {
        var wish = player.CanWalk ? player.agent.DesiredVelocity.Flat() : Vector3.Zero;
        if (wish.Length() <= Moves) wish = player.agent is { IsActiveAndEnabled: true } agent ? agent.Velocity.Flat() : Vector3.Zero;
        if (wish.Length() <= Moves) wish = player.GetEstimatedVelocityForDefense().Flat();
        return wish.Length() > Moves ? wish.NormalizedOrZero() : Vector3.Zero;
    }

    /// <summary>Which way his run leads: to its target, as he moves, or as such a run usually goes.</summary>
    public static Vector3 RunDirection(AIPlayerController player, in TacticalAssignment run, in FieldFrame field)
    {
        var way = (run.target - player.Place()).Flat();
        if (way.Length() > Moves) return way.NormalizedOrZero();
        var heading = Heading(player);
        if (heading != Vector3.Zero) return heading;
        float side = AttackView.SideSign(player);
        return (run.intent switch
        {
            FootballMovementIntent.StayWide => field.Forward * 0.65f + field.Aside * (0.75f * side),
            FootballMovementIntent.DiagonalRun => field.Forward + field.Aside * (0.65f * side),
            FootballMovementIntent.Overlap => field.Forward + field.Aside * (0.35f * side),
            FootballMovementIntent.Underlap => field.Forward - field.Aside * (0.25f * side),
            _ => field.Forward,
        }).NormalizedOrZero();
    }

    private static float Speed(AIPlayerController player, float sprintShare)
    {
        var now = player.agent is { IsActiveAndEnabled: true } agent ? agent.Velocity : player.GetEstimatedVelocityForDefense();
        return MathF.Max(MathF.Max(now.Flat().Length(), 0.1f), MathF.Max(player.jogSpeed, player.sprintSpeed * sprintShare));
    }
}
