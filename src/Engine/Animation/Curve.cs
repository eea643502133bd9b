namespace Whistlemark.Engine.Animation;

/// <summary>One key of a channel. A sharp one is reached at speed, as a foot reaches the ball.</summary>
public readonly record struct Key(float Time, float Value, bool Sharp = false);

/// <summary>
/// How one channel moves over a clip: a curve through its keys that eases by itself at every turning point and never
/// swings past a key, so that clips need no easing of their own.
/// </summary>
internal sealed class Curve
{
    private const float SharpArrival = 1.6f;

    private readonly float[] starts;
    private readonly Piece[] pieces;
    private readonly float loopLength;

    /// <param name="keys">In order of time.</param>
    /// <param name="loopLength">Length of the clip when it loops, else 0.</param>
    public Curve(Channel channel, List<Key> keys, float loopLength)
    {
        Channel = channel;
        this.loopLength = loopLength;
        int count = loopLength > 0f || keys.Count == 1 ? keys.Count : keys.Count - 1;
        starts = new float[count];
        pieces = new Piece[count];
        for (int i = 0; i < count; i++)
        {
            Key from = KeyAt(i), to = KeyAt(i + 1);
            starts[i] = from.Time;
            float length = to.Time - from.Time;
            if (length <= 0f)
            {
                pieces[i] = new Piece(1f, from.Value, 0f, 0f, 0f);
                continue;
            }

            float slope = (to.Value - from.Value) / length;
            float leave = length * TangentAt(i), arrive = length * (to.Sharp ? slope * SharpArrival : TangentAt(i + 1));
            float rise = to.Value - from.Value;
            pieces[i] = new Piece(1f / length, from.Value, leave, 3f * rise - 2f * leave - arrive, leave + arrive - 2f * rise);
        }

        Key KeyAt(int i)
        {
            if (loopLength <= 0f) return keys[Math.Clamp(i, 0, keys.Count - 1)];
            int round = (int)MathF.Floor((float)i / keys.Count);
            var key = keys[i - round * keys.Count];
            return key with { Time = key.Time + round * loopLength };
        }

        // The harmonic mean of both slopes, and flat where the channel turns round.
        float TangentAt(int i)
        {
            if (loopLength <= 0f && (i == 0 || i == keys.Count - 1)) return 0f;
            Key before = KeyAt(i - 1), here = KeyAt(i), after = KeyAt(i + 1);
            float h0 = here.Time - before.Time, h1 = after.Time - here.Time;
            if (h0 <= 0f || h1 <= 0f) return 0f;
            float s0 = (here.Value - before.Value) / h0, s1 = (after.Value - here.Value) / h1;
            if (s0 * s1 <= 0f) return 0f;
            float w0 = 2f * h1 + h0, w1 = h1 + 2f * h0;
            return (w0 + w1) / (w0 / s0 + w1 / s1);
        }
    }

    public Channel Channel { get; }

    public float At(float time)
    {
        if (time < starts[0])
        {
            if (loopLength <= 0f) return pieces[0].Start;
            time += loopLength;
        }

        int i = starts.Length - 1;
        while (i > 0 && starts[i] > time) i--;
        return pieces[i].At(time - starts[i]);
    }

    private readonly record struct Piece(float Rate, float Start, float Linear, float Square, float Cube)
    {
        public float At(float time)
        {
            float share = MathF.Min(time * Rate, 1f);
            return Start + share * (Linear + share * (Square + share * Cube));
        }
    }
}
