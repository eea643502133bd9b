namespace Whistlemark.Engine.Sequences;

/// <summary>Resumes every waiting sequence once a frame, in the order in which they were started.</summary>
internal static class SequenceRunner
{
    private static readonly List<Sequence> sequences = [];

    public static Sequence? Start(Component owner, IEnumerator<Wait> steps)
    {
        if (owner.IsDestroyed || !owner.Owner.ActiveInHierarchy)
        {
            Log.Warn($"{owner} is inactive: its sequence was not started.", owner);
            return null;
        }

        var sequence = new Sequence(owner, steps);
        // Known before its first step, which may put its own object to sleep.
        sequences.Add(sequence);
        sequence.Advance();
        return sequence.IsDone ? null : sequence;
    }

    public static void StopAllOf(Component owner)
    {
        foreach (var sequence in sequences)
            if (sequence.Owner == owner) sequence.Stop();
    }

    public static void Resume()
    {
        int count = sequences.Count;
        for (int i = 0; i < count; i++)
        {
            var sequence = sequences[i];
            if (sequence.IsDone) continue;
            if (Standstill.Holds(sequence.Owner))
            {
                sequence.Postpone();
                continue;
            }

            try
            {
                if (!sequence.IsDue()) continue;
            }
            catch (Exception error)
            {
                ComponentLife.Report(sequence.Owner, error);
                sequence.Stop();
                continue;
            }

            sequence.Advance();
        }

        sequences.RemoveAll(static sequence => sequence.IsDone);
    }
}
