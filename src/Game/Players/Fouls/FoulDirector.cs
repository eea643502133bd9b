using System.Numerics;
using Whistlemark.TeamAI;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.Players;

/// <summary>
/// Nobody fouls on his own account: now and then the director of the scene sends a defender after the man with the
/// ball. What comes of it only the referee can judge.
/// </summary>
internal sealed class FoulDirector
{
    private const float LongestFoul = 30f;
    private const float Opportunity = 3f;

    private static readonly FoulValues usual = new();
    private static FoulDirector? current;

    private readonly Scene scene;
    private readonly TeamAIManager? teams = SceneManager.Find<TeamAIManager>(includeInactive: true);
    private readonly List<AIPlayerController> players = [];
    private int lastFrame = -1;
    private double nextTryAt, startedAt, endsAt;
    private bool isFrozen;

    private FoulDirector(Scene scene)
    {
        this.scene = scene;
        PlanNextTry();
    }

    /// <summary>The director of the match that is being played; each half has its own.</summary>
    public static FoulDirector Current => current?.scene == SceneManager.Active ? current : current = new FoulDirector(SceneManager.Active);

    /// <summary>What the referee may learn of the latest contact.</summary>
    public FoulReport Report { get; } = new();

    public AIPlayerController? Maker { get; private set; }

    public AIPlayerController? Target { get; private set; }

    /// <summary>Who was really felled.</summary>
    public AIPlayerController? Victim { get; set; }

    private FoulValues Values => teams?.foulValues ?? usual;

    public bool Concerns(AIPlayerController player) => Maker is not null && (player == Maker || player == Target || player == Victim);

    /// <summary>Every player calls it in each frame; the first one counts.</summary>
    public void Tick()
    {
        if (lastFrame == GameTime.Frame) return;
        lastFrame = GameTime.Frame;
        if (Maker is not null)
        {
            if (GameTime.Now >= endsAt) End();
            else if (Maker is not { IsActiveAndEnabled: true } || Target is not { IsActiveAndEnabled: true } || GameTime.Now - startedAt > LongestFoul) Reset();
        }

        if (GameTime.Now < nextTryAt) return;
        PlanNextTry();
        // With nobody on the ball, or nobody near him, there is nobody to foul yet.
        if (!isFrozen && Maker is null && Chance.Happens(Values.foulTryChance) && !TryStage()) TryAgainSoon();
    }

    /// <summary>While the referee thinks nobody is fouled.</summary>
    public void Freeze(bool frozen)
    {
        isFrozen = frozen;
        if (frozen) Reset();
    }

    public bool TryBegin(AIPlayerController maker, AIPlayerController target)
    {
        if (isFrozen || maker.teamAIManager is not { IsNormalLivePlay: true } || !CanTakePart(maker) || !CanTakePart(target)) return false;
        Reset();
        (Maker, Target) = (maker, target);
        startedAt = GameTime.Now;
        endsAt = double.PositiveInfinity;
        maker.tackling.GoAfter(target, GameTime.Now + Opportunity);
        return true;
    }

    /// <summary>The ball was gone before he came: the next man with it is fair game.</summary>
    public void TryAgainSoon() => nextTryAt = GameTime.Now + 0.5;

    public void EndSoon(float seconds) => endsAt = GameTime.Now + seconds;

    /// <summary>The foul is over. Whoever lies on the grass stays there until he has got up.</summary>
    public void End()
    {
        var maker = Maker;
        Maker = Target = Victim = null;
        maker.OrNone()?.tackling.GiveUp();
    }

    /// <summary>As if there had been none: everybody stands and plays on.</summary>
    public void Reset()
    {
        if (Maker is null) return;
        var (maker, target, victim) = (Maker, Target, Victim);
        End();
        maker.OrNone()?.ForceClearFoulTransientState();
        target.OrNone()?.ForceClearFoulTransientState();
        if (victim != target) victim.OrNone()?.ForceClearFoulTransientState();
    }

    private void PlanNextTry() => nextTryAt = GameTime.Now + MathF.Max(Chance.Range(Values.FoulInterval.X, Values.FoulInterval.Y), 0.1f);

    private bool TryStage()
    {
        players.Clear();
        SceneManager.FindAll(players);
        var carrier = players.Find(static player => player.IsActiveAndEnabled && player.role == AIRole.BallCarrier);
        if (carrier is null) return false;
        AIPlayerController? nearest = null;
        float least = float.MaxValue;
        foreach (var player in players)
        {
            float distance = Vector3.DistanceSquared(player.Position, carrier.Position);
            if (player.role is not (AIRole.Defender or AIRole.BallSeeker) || !player.IsActiveAndEnabled || player.opponentGoal == carrier.opponentGoal
                || distance >= least) continue;
            (nearest, least) = (player, distance);
        }

        return least <= Values.Reach * Values.Reach && nearest is not null && TryBegin(nearest, carrier);
    }

    /// <summary>Nobody runs off in the middle of a word with the referee.</summary>
    private static bool CanTakePart(AIPlayerController player) =>
        player.IsFree && !player.IsTalking && player.role is >= AIRole.BallCarrier and <= AIRole.Attacker;
}

public sealed record FoulValues
{
    /// <summary>Seconds between two tries, from and to.</summary>
    public Vector2 FoulInterval { get; init; } = new(6f, 12f);

    public float foulTryChance { get; init; } = 0.85f;

    /// <summary>From further away nobody gets there before the ball is gone.</summary>
    public float Reach { get; init; } = 8f;
}
