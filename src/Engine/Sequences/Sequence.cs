namespace Whistlemark.Engine.Sequences;

/// <summary>A handle on something that happens over several frames.</summary>
public sealed class Sequence
{
    private readonly IEnumerator<Wait> steps;

    internal Sequence(Component owner, IEnumerator<Wait> steps)
    {
        Owner = owner;
        this.steps = steps;
    }

    /// <summary>True once it has run to its end, failed or been stopped.</summary>
    public bool IsDone { get; private set; }

    internal Component Owner { get; }

    /// <summary>The sequence that waits for this one and goes on in the same frame as it ends.</summary>
    internal Sequence? Waiter { get; private set; }

    private Wait wait;
    private double wakeAt;
    private int startedWaiting;

    public void Stop() => IsDone = true;

    /// <summary>The time of this step doesn't count.</summary>
    internal void Postpone()
    {
        if (wait.Kind == WaitKind.RealSeconds) wakeAt += GameTime.RealDelta;
    }

    internal bool IsDue()
    {
        // A wait that began during this frame lasts at least until the next one.
        if (GameTime.Frame <= startedWaiting) return false;
        return wait.Kind switch
        {
            WaitKind.Seconds => GameTime.Now >= wakeAt,
            WaitKind.RealSeconds => GameTime.RealNow >= wakeAt,
            WaitKind.Until => ((Func<bool>)wait.Subject!)(),
            WaitKind.While => !((Func<bool>)wait.Subject!)(),
            WaitKind.Sequence => ((Sequence)wait.Subject!).IsDone,
            WaitKind.Task => ((Task)wait.Subject!).IsCompleted,
            _ => true,
        };
    }

    /// <summary>Runs to the next wait or to the end.</summary>
    internal void Advance()
    {
        while (!IsDone)
        {
            bool more;
            try
            {
                more = steps.MoveNext();
            }
            catch (Exception error)
            {
                ComponentLife.Report(Owner, error);
                more = false;
            }

            // It may have stopped itself in this very step; the step was allowed to finish.
            if (IsDone) return;
            if (!more)
            {
                IsDone = true;
                var waiter = Waiter;
                Waiter = null;
                if (waiter is { IsDone: false }) waiter.Advance();
                return;
            }

            wait = steps.Current;
            if (wait is { Kind: WaitKind.Sequence, Subject: null or Sequence { IsDone: true } }) continue;
            if (wait.Subject is Sequence awaited) awaited.Waiter = this;
            startedWaiting = GameTime.Frame;
            wakeAt = wait.Kind switch
            {
                WaitKind.Seconds => GameTime.Now + wait.Duration,
                WaitKind.RealSeconds => GameTime.RealNow + wait.Duration,
                _ => 0,
            };
            return;
        }
    }
}
