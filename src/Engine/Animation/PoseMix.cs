namespace Whistlemark.Engine.Animation;

/// <summary>
/// Poses added up by weight, channel by channel. What a clip doesn't move it doesn't weigh on: a gesture of one arm
/// leaves the other to the run.
/// </summary>
public sealed class PoseMix
{
    private readonly float[] sums = new float[Channels.Count];
    private readonly float[] weights = new float[Channels.Count];

    public void Clear()
    {
        Array.Clear(sums);
        Array.Clear(weights);
    }

    public void Add(Channel channel, float value, float weight)
    {
        int i = (int)channel;
        // After a cartwheel the body has turned by 360 degrees; the way back to 0 isn't another cartwheel.
        // Who only faces the other way takes one way back, and doesn't change his mind in the middle of it.
        if (channel is >= Channel.pitch and <= Channel.spin && weights[i] > 0f)
        {
            float turns = (sums[i] / weights[i] - value) / 360f;
            value += 360f * MathF.Truncate(turns + MathF.CopySign(0.4f, turns));
        }

        sums[i] += value * weight;
        weights[i] += weight;
    }

    public void Add(PoseMix other, float weight)
    {
        for (int i = 0; i < sums.Length; i++)
            if (other.weights[i] > 0f) Add((Channel)i, other.sums[i] / other.weights[i], other.weights[i] * weight);
    }

    /// <summary>Moves what is there by an amount, whatever it weighs.</summary>
    public void Shift(Channel channel, float by) => sums[(int)channel] += by;

    public void CopyFrom(PoseMix other)
    {
        other.sums.CopyTo(sums, 0);
        other.weights.CopyTo(weights, 0);
    }

    /// <summary>The mix as a whole pose; what nobody moves is at rest.</summary>
    public void WriteTo(Span<float> pose) => sums.CopyTo(pose);

    /// <summary>Lays the mix over a pose, as far as the channel is in the mask, the mix moves it, and the layer counts.</summary>
    public void LayOver(Span<float> pose, ulong mask, float layerWeight)
    {
        for (int i = 0; i < sums.Length; i++)
        {
            if (weights[i] <= 0f || (mask >> i & 1) == 0) continue;
            float share = MathF.Min(weights[i], 1f) * layerWeight;
            pose[i] += (sums[i] / weights[i] - pose[i]) * share;
        }
    }
}
