namespace Whistlemark.Engine.Sequences;

/// <summary>What a sequence waits for before its next step. A value, so that waiting allocates nothing.</summary>
public readonly struct Wait
{
    private Wait(WaitKind kind, float seconds = 0f, object? subject = null)
    {
        Kind = kind;
        Duration = seconds;
        Subject = subject;
    }

    internal WaitKind Kind { get; }
    internal float Duration { get; }
    internal object? Subject { get; }

    /// <summary>Until the next frame.</summary>
    public static Wait Frame => new(WaitKind.Frame);

    /// <summary>For scaled game time: longer while the game is slowed, for ever while it is paused.</summary>
    public static Wait Seconds(float seconds) => new(WaitKind.Seconds, seconds);

    /// <summary>For unscaled time, which runs on whatever the time scale.</summary>
    public static Wait RealSeconds(float seconds) => new(WaitKind.RealSeconds, seconds);

    public static Wait Until(Func<bool> condition) => new(WaitKind.Until, 0f, condition);

    public static Wait While(Func<bool> condition) => new(WaitKind.While, 0f, condition);

    /// <summary>
    /// Until another sequence ends. The other is independent: stopping the one that waits leaves it running.
    /// Does not wait at all for none, which is what starting a sequence gives when it has already ended.
    /// </summary>
    public static Wait For(Sequence? sequence) => new(WaitKind.Sequence, 0f, sequence);

    public static Wait For(Task task) => new(WaitKind.Task, 0f, task);
}

internal enum WaitKind
{
    Frame,
    Seconds,
    RealSeconds,
    Until,
    While,
    Sequence,
    Task,
}
