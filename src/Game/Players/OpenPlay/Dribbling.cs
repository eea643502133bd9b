using System.Numerics;

namespace Whistlemark.Players;

/// <summary>A player with the ball: he takes it towards the goal and, sooner or later, shoots or passes.</summary>
internal sealed class Dribbling(AIPlayerController player)
{
    private double lastKickTime = double.NegativeInfinity;

    private DribblingValues Values => player.dribblingValues;

    public void Update()
    {
        if (!player.ball.IsAlive()) return;
        var ball = player.ball.Transform.Position;
        var toGoal = ToGoal();
        Lead(ball, toGoal);
        if (player.aiDivereKick.IsAlive() && GameTime.Now - lastKickTime >= Values.shootCooldown) DecideKick(player.aiDivereKick);
    }

    private Vector3 ToGoal()
    {
        var way = player.opponentGoal.IsAlive() ? (player.opponentGoal.Transform.Position - player.Position).Flat() : Vector3.Zero;
        return way.LengthSquared() < 0.0001f ? player.Forward : way.NormalizedOrZero();
    }

    /// <summary>First to behind the ball, as seen from the goal, then on through it; his feet do the rest.</summary>
    private void Lead(Vector3 ball, Vector3 toGoal)
    {
        var behind = player.AtOwnHeight(ball - toGoal * Values.dribbleBackOffset);
        bool isBehind = Vector3.Distance(player.Position, behind) <= 0.25f;
        player.SetDestinationSmart(isBehind ? player.AtOwnHeight(ball + toGoal * Values.dribbleStepForward) : behind);

        var way = player.agent?.DesiredVelocity.Flat() ?? Vector3.Zero;
        var aim = Rotations.Look(toGoal);
        if (way.LengthSquared() > 0.001f) aim = Rotations.Blend(Rotations.Look(way), aim, Values.dribbleAimBias);
        player.Facing.Rotation = Rotations.Blend(player.Facing.Rotation, aim, Values.dribbleTurnLerp * GameTime.Delta);
    }

    private void DecideKick(AIDivereKick kick)
    {
        float draw = Chance.Value;
        bool inRange = player.opponentGoal.IsAlive() && Vector3.Distance(player.Position, player.opponentGoal.Transform.Position) <= Values.shootRange;
        if (draw < Values.ShotChance && inRange)
        {
            player.divereComponents?.divereAnimator.OrNone()?.SetBool("shooting", true);
            player.After(0.5f, () => player.divereComponents?.divereAnimator.OrNone()?.SetBool("shooting", false));
            kick.PerformPowerShot();
        }
        else if (draw < Values.PassChance) kick.PerformPass();
        else return;

        lastKickTime = GameTime.Now;
    }
}

/// <summary>How players take the ball along and when they part with it.</summary>
public sealed record DribblingValues
{
    /// <summary>Metres behind the ball to which the carrier goes first.</summary>
    public float dribbleBackOffset { get; init; } = 0.8f;

    /// <summary>Metres ahead of the ball to which he steers from there.</summary>
    public float dribbleStepForward { get; init; } = 1.6f;

    public float dribbleTurnLerp { get; init; } = 12f;

    /// <summary>0: he looks where he runs, 1: he looks at the goal.</summary>
    public float dribbleAimBias { get; init; } = 0.65f;

    /// <summary>From further away nobody shoots.</summary>
    public float shootRange { get; init; } = 12f;

    /// <summary>Seconds between two decisions of a player to kick.</summary>
    public float shootCooldown { get; init; } = 3f;

    public float ShotChance { get; init; } = 0.2f;
    public float PassChance { get; init; } = 0.4f;
}
