using Whistlemark.Players;

namespace Whistlemark.TeamAI;

/// <summary>Players who do something with the whole body, such as a dance, and when all of them are through.</summary>
/// <param name="values">How long it takes.</param>
/// <param name="whenThrough">Told who has done what he began.</param>
internal sealed class Performance(ReactionValues values, Action<AIPlayerController>? whenThrough = null)
{
    private readonly List<(AIPlayerController Player, string State, bool HasBegun)> waiting = [];

    /// <summary>One of the names, from a random place on; none when all are blank.</summary>
    public static string? Draw(IReadOnlyList<string> names, string? except = null)
    {
        if (names.Count == 0) return null;
        int start = Chance.Range(0, names.Count);
        string? otherwise = null;
        for (int i = 0; i < names.Count; i++)
        {
            string name = names[(start + i) % names.Count];
            if (string.IsNullOrWhiteSpace(name)) continue;
            if (name != except) return name;
            otherwise = name;
        }

        return otherwise;
    }

    public void Begin(AIPlayerController player, string? state, bool mayCelebrateOtherwise)
    {
        if (player.animator.OrNone() is not { } animator || state is null) return;
        animator.SetFloat("x", 0f);
        animator.SetFloat("y", 0f);
        animator.SetBool("shooting", false);
        animator.SetBool("isRunning", false);
        if (animator.HasState(0, state)) animator.CrossFade(state, values.celebrationCrossFadeDuration);
        else if (mayCelebrateOtherwise) animator.SetTrigger(values.celebrateTriggerParam);
        waiting.Add((player, state, false));
    }

    /// <summary>Waits until everybody has done what he began.</summary>
    /// <param name="usual">Seconds for those who can't do it.</param>
    /// <param name="longest">Seconds after which nobody is waited for.</param>
    public IEnumerator<Wait> Finish(float usual, float longest)
    {
        double usualEnd = GameTime.Now + MathF.Max(0.1f, usual), lastEnd = GameTime.Now + MathF.Max(usual, longest);
        while (waiting.Count > 0 && GameTime.Now < lastEnd)
        {
            Follow(usualEnd);
            yield return Wait.Frame;
        }
    }

    /// <summary>Notices who is through; to be called each frame from the first one's beginning on.</summary>
    public void Follow(double usualEnd)
    {
        for (int i = waiting.Count - 1; i >= 0; i--)
        {
            if (!IsDone(i, usualEnd)) continue;
            var player = waiting[i].Player;
            waiting.RemoveAt(i);
            if (player.IsInPlay()) whenThrough?.Invoke(player);
        }
    }

    private bool IsDone(int index, double usualEnd)
    {
        var (player, state, hasBegun) = waiting[index];
        if (!player.IsInPlay()) return true;
        if (player.animator is not { IsDestroyed: false } animator || !animator.HasState(0, state)) return GameTime.Now >= usualEnd;
        var now = animator.CurrentState();
        bool plays = now.Is(state) || animator.NextState().Is(state);
        if (plays) waiting[index] = (player, state, true);
        return hasBegun && (!plays || now.Is(state) && now.NormalizedTime >= 0.98f && !animator.IsInTransition());
    }
}
