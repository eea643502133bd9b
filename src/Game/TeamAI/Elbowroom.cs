using Whistlemark.Players;

namespace Whistlemark.TeamAI;

/// <summary>Gently moves apart who would stand in one another, and past who lies on the grass.</summary>
internal sealed class Elbowroom
{
    /// <summary>Metres between the middles of two bodies that touch, and of one that stands and one that lies.</summary>
    private const float Standing = 0.6f, Lying = 0.8f;

    /// <summary>Metres a second for each metre that they are too near, and the most.</summary>
    private const float Push = 7f, MostPush = 2f;

    private readonly List<AIPlayerController> players = [];

    public void Tick(List<AIPlayerController> home, List<AIPlayerController> away)
    {
        players.Clear();
        players.AddRange(home);
        players.AddRange(away);
        players.RemoveAll(static player => !player.IsActiveAndEnabled || !player.CanWalk);
        for (int i = 0; i < players.Count; i++)
            for (int j = i + 1; j < players.Count; j++) Part(players[i], players[j]);
    }

    private static void Part(AIPlayerController a, AIPlayerController b)
    {
        // A tackle is meant to hit.
        if (a.IsTackling || b.IsTackling) return;
        bool lies = a.IsKnockedDown || b.IsKnockedDown;
        float room = lies ? Lying : Standing;
        var way = (b.Place() - a.Place()).Flat();
        float distance = way.Length();
        if (distance >= room || a.IsKnockedDown && b.IsKnockedDown) return;
        way = distance > 0.01f ? way / distance : a.Transform.Right;
        var step = way * (MathF.Min((room - distance) * Push, MostPush) * GameTime.Delta);
        if (!a.IsKnockedDown) a.agent!.NextPosition = a.Place() - step;
        if (!b.IsKnockedDown) b.agent!.NextPosition = b.Place() + step;
    }
}
