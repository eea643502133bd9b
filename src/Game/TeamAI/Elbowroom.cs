using System.Numerics;
using Whistlemark.Players;

namespace Whistlemark.TeamAI;

/// <summary>Gently moves past each other who would run into one another, and round who lies on the grass.</summary>
internal sealed class Elbowroom
{
    /// <summary>Metres between the middles of two who touch, of one who stands and one who lies or keeps goal, and of two in a tackle.</summary>
    private const float Standing = 0.6f, Lying = 0.8f, Tackled = 0.45f;

    /// <summary>Seconds that they see ahead: they make room before they are there.</summary>
    private const float Foresight = 0.35f;

    /// <summary>Metres a second for each metre that they are too near, and the most.</summary>
    private const float Push = 7f, MostPush = 2f;

    private readonly List<AIPlayerController> players = [];

    /// <summary>Who makes room for whom: everybody for those above him, and equals for each other.</summary>
    private enum Hold
    {
        OnHisFeet,
        /// <summary>His tackle is over, and he is still down.</summary>
        HasSlid,
        Lies,
        KeepsGoal,
    }

    public void Tick(List<AIPlayerController> home, List<AIPlayerController> away, params ReadOnlySpan<SceneObject?> keepers)
    {
        players.Clear();
        players.AddRange(home);
        players.AddRange(away);
        players.RemoveAll(static player => !player.IsActiveAndEnabled || !player.CanWalk);
        // Their other selves, which are switched off while they keep goal, know where they are.
        foreach (var keeper in keepers)
            if (keeper is { IsDestroyed: false, ActiveInHierarchy: true } && keeper.Get<AIPlayerController>() is { CanWalk: true } body) players.Add(body);
        for (int i = 0; i < players.Count; i++)
            for (int j = i + 1; j < players.Count; j++) Part(players[i], players[j]);
    }

    private static void Part(AIPlayerController a, AIPlayerController b)
    {
        var way = (b.Place() - a.Place()).Flat();
        if (way.Length() > 5f) return;
        Hold first = HoldOf(a), second = HoldOf(b);
        if (first >= Hold.Lies && second >= Hold.Lies) return;
        // A tackle is meant to hit, but not to go through the man.
        float room = IsComing(a) || IsComing(b) ? Tackled : first == Hold.OnHisFeet && second == Hold.OnHisFeet ? Standing : Lying;
        var closing = (a.agent!.Velocity - b.agent!.Velocity).Flat();
        if (closing.LengthSquared() > 0.01f) way -= closing * Math.Clamp(Vector3.Dot(way, closing) / closing.LengthSquared(), 0f, Foresight);
        float distance = way.Length();
        if (distance >= room) return;
        way = distance > 0.01f ? way / distance : a.Transform.Right;
        var step = way * (MathF.Min((room - distance) * Push, MostPush) * GameTime.Delta);
        if (first <= second) a.agent.NextPosition = a.Place() - step;
        if (second <= first) b.agent.NextPosition = b.Place() + step;
    }

    private static bool IsComing(AIPlayerController player) => player.IsTackling && !player.HasTackled;

    private static Hold HoldOf(AIPlayerController player) =>
        !player.Enabled ? Hold.KeepsGoal
        : player.IsKnockedDown || player.IsInjured ? Hold.Lies
        : player.IsTackling && player.HasTackled ? Hold.HasSlid : Hold.OnHisFeet;
}
