using Whistlemark.Dialogue;
using Whistlemark.Players;

namespace Whistlemark.TeamAI;

/// <summary>While everybody waits for a corner, now and then somebody points, waves or talks.</summary>
internal sealed class CornerGestures(TeamAIManager manager, CornerKick corner, CornerPosts posts)
{
    private const float Fade = 0.32f;

    private static readonly string[] states = ["Pointing Forward", "Talking", "Waving"];

    private readonly List<(AIPlayerController Player, ArmTalk Gesture, double EndsAt)> running = [];
    private readonly Dictionary<AIPlayerController, double> nextChances = [];
    private int step;

    private CornerValues Values => manager.cornerValues;

    public void Update()
    {
        if (!Values.enableCornerWaitGestures)
        {
            Clear();
            return;
        }

        for (int i = running.Count - 1; i >= 0; i--)
        {
            if (running[i].Player.IsInPlay() && GameTime.Now < running[i].EndsAt) continue;
            running[i].Gesture.End(Fade);
            running.RemoveAt(i);
        }

        foreach (var attacker in posts.Attackers) Consider(attacker.Player);
        foreach (var defender in posts.Defenders) Consider(defender.Player);
    }

    public void Clear()
    {
        foreach (var (_, gesture, _) in running) gesture.End(Fade);
        running.Clear();
        nextChances.Clear();
    }

    private void Consider(AIPlayerController player)
    {
        if (running.Count >= Math.Clamp(Values.cornerGestureMaxConcurrent, 2, 3) || !player.IsInPlay() || IsGesturing(player)) return;
        if (!nextChances.TryGetValue(player, out double next))
        {
            nextChances.Add(player, GameTime.Now + Draw(Values.GestureInitialStagger));
            return;
        }

        if (GameTime.Now < next) return;
        // Who is pushed about has more to say.
        bool isBlocked = player.WasRecentlySetPieceMicroBlocked;
        nextChances[player] = GameTime.Now + Draw(Values.GestureCooldown) * (isBlocked ? 0.8f : 1f);
        if (Draw((0f, 1f)) > Values.cornerGestureChance * (isBlocked ? 1.75f : 1f) || !player.HasSetPieceSlot || manager.IsBusyElsewhere(player)) return;
        string state = states[Math.Min(2, (int)(Draw((0f, 1f)) * 3f))];
        if (ArmTalk.Begin(player.animator, state, Fade) is { } gesture)
            running.Add((player, gesture, GameTime.Now + MathF.Max(0.25f, Values.cornerGestureDuration)));
    }

    private bool IsGesturing(AIPlayerController player)
    {
        foreach (var (known, _, _) in running)
            if (known == player) return true;
        return false;
    }

    private float Draw((float, float) range) => Variation.Within(range, (corner.Context?.sessionToken ?? 0) * 7919 + ++step);
}
