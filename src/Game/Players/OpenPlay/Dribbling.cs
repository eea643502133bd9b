using System.Numerics;

namespace Whistlemark.Players;

/// <summary>A player with the ball: he takes it towards the goal and, sooner or later, shoots or passes.</summary>
internal sealed class Dribbling(AIPlayerController player)
{
    private double nextDecision;

    /// <summary>On which side he goes round them: 1 for the right.</summary>
    private float dodge;

    private bool wasBehind;

    private DribblingValues Values => player.dribblingValues;

    public void Update()
    {
        if (!player.ball.IsAlive()) return;
        var ball = player.ball.Transform.Position;
        var way = RoundOpponents(WayForward());
        Lead(ball, way);
        if (!player.FollowsKick) LookAhead(ball, way);

        if (!player.HasBall) TakeTime();
        if (player.aiDivereKick.OrNone() is not { } kick || GameTime.Now < nextDecision || GameTime.Now - kick.LastKickTime < Values.shootCooldown) return;
        TakeTime();
        DecideKick(kick);
    }

    /// <summary>Nobody parts with the ball before he knows what to do with it. Before the goal he knows soon.</summary>
    public void TakeTime() => nextDecision = GameTime.Now + Values.DecisionInterval * (IsInRange() ? Values.QuickShare : 1f);

    /// <summary>First to behind the ball, as seen from the goal, then on through it; his feet do the rest.</summary>
    public void Lead(Vector3 ball, Vector3 toGoal)
    {
        var behind = player.AtOwnHeight(ball - toGoal * Values.dribbleBackOffset);
        var toBall = (ball - player.Position).Flat();
        float ahead = Vector3.Dot(toBall, toGoal);
        bool isBehind = ahead > 0.05f && (toBall - toGoal * ahead).Length() < (wasBehind ? 0.9f : 0.4f);
        wasBehind = isBehind;
        player.SetDestinationSmart(isBehind ? player.AtOwnHeight(ball + toGoal * Values.dribbleStepForward) : behind);
    }

    private Vector3 ToGoal()
    {
        var way = player.opponentGoal.IsAlive() ? (player.opponentGoal.Transform.Position - player.Position).Flat() : Vector3.Zero;
        return way.LengthSquared() < 0.0001f ? player.Forward : way.NormalizedOrZero();
    }

    /// <summary>To the goal but, out on the wing, down the line until he can cross.</summary>
    private Vector3 WayForward() => IsOnWing(out float left) && left > Values.CrossesFrom ? Ahead() : ToGoal();

    /// <summary>Along the pitch; zero without two goals.</summary>
    private Vector3 Ahead() => player.opponentGoal.IsAlive() && player.ourGoal.IsAlive()
        ? (player.opponentGoal.Transform.Position - player.ourGoal.Transform.Position).Flat().NormalizedOrZero() : Vector3.Zero;

    /// <param name="left">Metres to the goal line.</param>
    private bool IsOnWing(out float left)
    {
        left = 0f;
        var ahead = Ahead();
        if (ahead == Vector3.Zero) return false;
        var way = (player.opponentGoal!.Transform.Position - player.Position).Flat();
        left = Vector3.Dot(way, ahead);
        return (way - ahead * left).Length() > Values.WingFrom;
    }

    /// <summary>Seen from aside the goal is narrow, and he must be nearer.</summary>
    private bool IsInRange()
    {
        if (!player.opponentGoal.IsAlive()) return false;
        float width = Ahead() is var ahead && ahead == Vector3.Zero ? 1f : Vector3.Dot(ToGoal(), ahead);
        return Vector3.Distance(player.Position, player.opponentGoal.Transform.Position) <= Values.shootRange * width;
    }

    /// <summary>The way past who stands in it, on the side where he isn't.</summary>
    private Vector3 RoundOpponents(Vector3 toGoal)
    {
        if (player.teamAIManager.OrNone() is not { } teams) return toGoal;
        var others = teams.teamA.Contains(player) ? teams.teamB : teams.teamA;
        var right = new Vector3(toGoal.Z, 0f, -toGoal.X);
        float aside = 0f;
        foreach (var other in others)
        {
            var way = (other.Position - player.Position).Flat();
            float ahead = Vector3.Dot(way, toGoal), across = Vector3.Dot(way, right), distance = way.Length();
            if (ahead <= 0f || distance > Values.DodgeDistance || !other.IsActiveAndEnabled) continue;
            // Once he has made up his mind it takes more than a step of the other to change it.
            aside -= (across >= dodge * Values.DodgeKept ? 1f : -1f) * (1f - distance / Values.DodgeDistance) * (ahead / distance);
        }

        dodge = MathF.Sign(aside);
        return (toGoal + right * Math.Clamp(aside * Values.Dodge, -Values.Dodge, Values.Dodge)).NormalizedOrZero();
    }

    /// <summary>At a ball that he has yet to reach. Over one at his feet to the goal, and the more where he runs the faster he does.</summary>
    private void LookAhead(Vector3 ball, Vector3 toGoal)
    {
        var run = player.Locomotion / MathF.Max(player.dribblerSpeed, 1f);
        var ahead = Vector3.Lerp(run, toGoal, Values.dribbleAimBias);
        var toBall = (ball - player.Position).Flat();
        float away = Scalars.ShareOf(Values.AtFeet, Values.AwayFromFeet, toBall.Length());
        player.Facing.TurnTowards(Vector3.Lerp(ahead, toBall.NormalizedOrZero(), away), Values.dribbleTurnLerp * GameTime.Delta, deadZone: 0.03f);
    }

    private void DecideKick(AIDivereKick kick)
    {
        float draw = Chance.Value;
        if (draw < Values.ShotChance && IsInRange()) kick.PerformPowerShot();
        else if (draw >= PassChance()) return;
        else if (IsInDanger()) kick.PerformClearance();
        else kick.PerformPass();
    }

    /// <summary>A ball lost here is half a goal.</summary>
    private bool IsInDanger() =>
        player.ourGoal.IsAlive() && Vectors.FlatDistance(player.Position, player.ourGoal.Transform.Position) < Values.ClearsWithin
            && NearestOpponentAhead() <= Values.PressedWithin;

    /// <summary>With room he runs on; with an opponent at his heels, or no line left to run down, he doesn't wait to be robbed.</summary>
    private float PassChance()
    {
        if (IsOnWing(out float left) && left <= Values.CrossesFrom) return Values.PassChancePressed;
        float nearest = NearestOpponentAhead();
        return nearest > Values.RoomAhead ? Values.PassChanceWithRoom : nearest > Values.PressedWithin ? Values.PassChance : Values.PassChancePressed;
    }

    /// <summary>Metres to the nearest who could stop him soon.</summary>
    private float NearestOpponentAhead()
    {
        float nearest = float.MaxValue;
        if (player.teamAIManager.OrNone() is not { } teams) return nearest;
        var toGoal = ToGoal();
        foreach (var other in teams.teamA.Contains(player) ? teams.teamB : teams.teamA)
        {
            var way = (other.Position - player.Position).Flat();
            if (other.IsActiveAndEnabled && Vector3.Dot(way, toGoal) > 0f) nearest = MathF.Min(nearest, way.Length());
        }

        return nearest;
    }
}

/// <summary>How players take the ball along and when they part with it.</summary>
public sealed record DribblingValues
{
    /// <summary>Metres behind the ball to which the carrier goes first.</summary>
    public float dribbleBackOffset { get; init; } = 0.8f;

    /// <summary>Metres ahead of the ball to which he steers from there.</summary>
    public float dribbleStepForward { get; init; } = 1.6f;

    /// <summary>From this distance on he runs round an opponent instead of into him, and how far out of his way he goes for it.</summary>
    public float DodgeDistance { get; init; } = 5f;
    public float Dodge { get; init; } = 1.6f;
    public float DodgeKept { get; init; } = 0.6f;

    public float dribbleTurnLerp { get; init; } = 12f;

    /// <summary>0: he looks where he runs, 1: he looks at the goal.</summary>
    public float dribbleAimBias { get; init; } = 0.65f;

    /// <summary>Metres to the ball up to which he looks over it, and from which on he looks at nothing else.</summary>
    public float AtFeet { get; init; } = 1.2f;
    public float AwayFromFeet { get; init; } = 2.5f;

    /// <summary>Metres from the middle of the pitch beyond which he runs down the line, and from the goal line at which he would cross.</summary>
    public float WingFrom { get; init; } = 12f;
    public float CrossesFrom { get; init; } = 18f;

    /// <summary>This near to his own goal he doesn't pass under pressure but clears.</summary>
    public float ClearsWithin { get; init; } = 40f;

    /// <summary>From further away nobody shoots.</summary>
    public float shootRange { get; init; } = 23f;

    /// <summary>Seconds after a kick before he thinks of the next.</summary>
    public float shootCooldown { get; init; } = 3f;

    /// <summary>Seconds with the ball between two thoughts of parting with it.</summary>
    public float DecisionInterval { get; init; } = 0.5f;

    /// <summary>The share of them that he needs within range of the goal.</summary>
    public float QuickShare { get; init; } = 0.4f;

    /// <summary>Seconds in which he can't win back a ball that was taken from him.</summary>
    public float RobbedSeconds { get; init; } = 0.7f;

    /// <summary>How often such a thought leads to a shot, with the goal in range.</summary>
    public float ShotChance { get; init; } = 0.35f;

    /// <summary>How often it leads to any kick.</summary>
    public float PassChance { get; init; } = 0.45f;

    /// <summary>The same with nobody ahead of him.</summary>
    public float PassChanceWithRoom { get; init; } = 0.1f;

    /// <summary>And with one so near, in metres, that he will lose the ball.</summary>
    public float PassChancePressed { get; init; } = 0.8f;
    public float PressedWithin { get; init; } = 2.5f;

    /// <summary>Metres that must be free for a run.</summary>
    public float RoomAhead { get; init; } = 6f;
}
