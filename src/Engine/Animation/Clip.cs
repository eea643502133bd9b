namespace Whistlemark.Engine.Animation;

/// <summary>One motion of a body: a curve for each channel that it moves.</summary>
public sealed class Clip : Motion
{
    private readonly Curve[] curves;

    /// <param name="keys">The keys of each channel by time; none for channels that the clip leaves alone.</param>
    public Clip(string name, float length, bool loops, IReadOnlyList<List<Key>> keys)
    {
        Name = name;
        Length = length;
        Loops = loops;
        var moving = new List<Curve>();
        for (int i = 0; i < keys.Count; i++)
        {
            if (keys[i].Count > 0) moving.Add(new Curve((Channel)i, keys[i], loops ? length : 0f));
            // How the whole body is turned always counts, or fading out of a full turn would end half way round.
            else if ((Channel)i is >= Channel.pitch and <= Channel.spin) moving.Add(new Curve((Channel)i, [new Key(0f, 0f)], 0f));
        }

        curves = [.. moving];
    }

    public override string Name { get; }

    public float Length { get; }

    public override bool Loops { get; }

    public override float LengthWith(ParameterValues parameters) => Length;

    public override void AddTo(PoseMix mix, float place, float weight, ParameterValues parameters) => AddTo(mix, place, weight);

    public void AddTo(PoseMix mix, float place, float weight)
    {
        float time = place * Length;
        foreach (var curve in curves) mix.Add(curve.Channel, curve.At(time), weight);
    }

    /// <summary>The pose at a time in seconds; what the clip doesn't move is at rest.</summary>
    public void Sample(float time, Span<float> pose)
    {
        pose.Clear();
        time = Loops ? Scalars.Repeat(time, Length) : Math.Clamp(time, 0f, Length);
        foreach (var curve in curves) pose[(int)curve.Channel] = curve.At(time);
    }
}
