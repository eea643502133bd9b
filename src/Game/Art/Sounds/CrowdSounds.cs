namespace Whistlemark.Art.Sounds;

/// <summary>What some tens of thousands of people have to say about a match.</summary>
internal static class CrowdSounds
{
    public const float BedSeconds = 22f, CheerSeconds = 7.5f, BooSeconds = 5.5f, AwaySeconds = 16f;

    private static readonly Lazy<Tape[]> talkers = new(() => Voices(26, "aeou", 0.25f, 0.7f, 115f, 240f, 0.25f));

    /// <summary>Ninety minutes of waiting for something. It hardly swells, or the loop would be heard as one.</summary>
    public static float[] Bed()
    {
        var stands = new Terrace(BedSeconds, loop: true, seed: 1);
        stands.Murmur(0.45f, static time => 0.85f + 0.06f * Wave(time, BedSeconds, 3, 0f) + 0.06f * Wave(time, BedSeconds, 7, 1.3f));
        stands.Scatter(talkers.Value, 2600, static time => 0.85f + 0.12f * Wave(time, BedSeconds, 5, 0.4f) + 0.1f * Wave(time, BedSeconds, 11, 2f));
        stands.Scatter(Voices(12, "aeo", 0.3f, 0.9f, 240f, 420f, 0.8f), 70, static _ => 0.35f);
        return stands.Finish(0.062f);
    }

    /// <summary>A goal: a beat of disbelief, then everybody at once, dying away into applause.</summary>
    public static float[] Cheer()
    {
        static float Roar(float time) => Rise(time, 0.35f) * (time < 3f ? 1f : MathF.Exp((3f - time) * 0.55f)) * Tail(time, CheerSeconds);
        var stands = new Terrace(CheerSeconds, loop: false, seed: 2);
        AddOthers(stands, CheerSeconds, 0.3f);
        stands.Murmur(1.5f, Roar);
        stands.Scatter(Voices(26, "aaeo", 0.9f, 2.2f, 230f, 470f, 0.85f), 1100, Roar, until: 5.6f);
        stands.Scatter(Claps(12), 2600, static time => 0.5f * Rise(time - 1.2f, 1.6f) * Tail(time, CheerSeconds), 1f, CheerSeconds - 0.2f);
        return stands.Finish(0.24f, 7000f);
    }

    /// <summary>The visitors scored, or the referee did: long falling vowels and whistling on two fingers.</summary>
    public static float[] Boo()
    {
        static float Anger(float time) => Rise(time, 0.5f) * MathF.Exp(-MathF.Max(0f, time - 2.4f) * 0.5f) * Tail(time, BooSeconds);
        var stands = new Terrace(BooSeconds, loop: false, seed: 3);
        AddOthers(stands, BooSeconds, 0.35f);
        stands.Murmur(0.7f, Anger);
        stands.Scatter(Voices(24, "uuo", 1.4f, 2.4f, 120f, 210f, 0.3f, fall: 0.82f), 900, Anger, until: 3.6f);
        stands.Scatter(Fingers(9), 46, static time => 0.22f * Anger(time), 0.3f, 4f);
        return stands.Finish(0.16f);
    }

    /// <summary>The visitors lead by two: a sullen bowl, whistles here and there, and one corner that sings.</summary>
    public static float[] AwayLeading()
    {
        var stands = new Terrace(AwaySeconds, loop: true, seed: 4);
        stands.Murmur(0.8f, static time => 0.7f + 0.2f * Wave(time, AwaySeconds, 2, 0f));
        stands.Scatter(talkers.Value, 900, static _ => 0.7f);
        stands.Scatter(Fingers(6), 18, static _ => 0.12f);
        new Chant(120f, "oo_oaa_oo_oaa___", [0, 0, 0, 5, 4, 2, 0, 0, 0, -3, 0, 2, 0, 0, 0, 0], Singers: 9, Gain: 0.22f, Side: 0.7f).Sing(stands, AwaySeconds);
        return stands.Finish(0.085f);
    }

    /// <summary>A whole end of the ground sings, over the crowd's own noise.</summary>
    public static float[] Song(Chant chant)
    {
        float length = chant.Seconds;
        var stands = new Terrace(length, loop: true, seed: 5);
        stands.Murmur(0.5f, static _ => 0.7f);
        stands.Scatter(talkers.Value, (int)(length * 45), static _ => 0.55f);
        chant.Sing(stands, length);
        return stands.Finish(0.13f, 6000f);
    }

    /// <summary>Two hands, a little off each other's shape.</summary>
    public static Tape[] Claps(int count) =>
        [.. Enumerable.Range(0, count).Select(static i => Tape.Noise(0.09f, 300 + i).BandPass(900f + 130f * i, 1.4f).Strike(0.001f, 0.012f).Peak(1f))];

    /// <summary>Those who talk on: a full ground is never silent, not even before the roar.</summary>
    private static void AddOthers(Terrace stands, float seconds, float gain)
    {
        float Edges(float time) => gain * Scalars.Clamp01(MathF.Min(time, seconds - time) / 0.03f);
        stands.Murmur(1f, Edges);
        stands.Scatter(talkers.Value, (int)(seconds * 60), Edges, until: seconds - 0.7f);
    }

    private static Tape[] Voices(int count, string vowels, float shortest, float longest, float lowest, float highest, float rough, float fall = 0f)
    {
        var made = new Tape[count];
        Parallel.For(0, count, i =>
        {
            var chance = new Random(900 + i);
            float seconds = shortest + (longest - shortest) * chance.NextSingle();
            float height = lowest * MathF.Pow(highest / lowest, chance.NextSingle());
            float end = fall > 0f ? fall : 0.8f + 0.35f * chance.NextSingle();
            made[i] = new Throat(i).Say(vowels[i % vowels.Length], seconds, time => height * (1f + (end - 1f) * time / seconds), rough)
                .Shape(time => MathF.Sin(MathF.PI * MathF.Pow(time / seconds, 0.6f)))
                .Peak(1f);
        });
        return made;
    }

    private static Tape[] Fingers(int count) =>
        [.. Enumerable.Range(0, count).Select(static i =>
        {
            float height = 1700f + 190f * i, length = 0.5f + 0.08f * i;
            return Tape.Tone(length, time => height * (1f + 0.35f * MathF.Sin(MathF.PI * time / length)))
                .Add(Tape.Noise(length, 500 + i).BandPass(height * 1.2f, 4f), gain: 0.4f)
                .Shape(time => MathF.Sin(MathF.PI * Math.Clamp(time / length, 0f, 1f)));
        })];

    /// <summary>A slow swell that comes round exactly with its loop.</summary>
    private static float Wave(float time, float loop, int times, float start) => MathF.Sin(MathF.Tau * times * time / loop + start);

    private static float Rise(float time, float length) => Scalars.SmoothStep(0f, 1f, time / length);

    private static float Tail(float time, float length) => Scalars.SmoothStep(0f, 1f, (length - time) / 1.4f);
}
