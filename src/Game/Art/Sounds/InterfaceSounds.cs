namespace Whistlemark.Art.Sounds;

/// <summary>The small sounds under the player's fingers: a pencil, a pressed stud, a turning watch.</summary>
internal static class InterfaceSounds
{
    /// <summary>The focus moves on: a pencil's tap on paper.</summary>
    public static float[] Tick() => Tap(0.06f, 1900f, 0.006f, 0.45f);

    /// <summary>Something is chosen: a stud that snaps shut.</summary>
    public static float[] Click() => new Tape(0.14f)
        .Add(Snap(0.14f, 1250f, 0.012f, 81))
        .Add(Snap(0.1f, 1800f, 0.014f, 82), 0.028f, 0.8f)
        .Peak(0.75f).Samples;

    /// <summary>The radial menu passes from one segment to the next: a watch's crown.</summary>
    public static float[] RadialTick() => Tap(0.05f, 2900f, 0.004f, 0.48f);

    public static float[] RadialClick() => new Tape(0.16f)
        .Add(Snap(0.16f, 900f, 0.016f, 83))
        .Add(Snap(0.1f, 2400f, 0.01f, 84), 0.018f, 0.7f)
        .Peak(0.8f).Samples;

    private static float[] Tap(float seconds, float hertz, float half, float peak) => Snap(seconds, hertz, half, (int)hertz).Peak(peak).Samples;

    private static Tape Snap(float seconds, float hertz, float half, int seed) =>
        Tape.Tone(seconds, _ => hertz).Strike(0.0006f, half * 0.45f)
            .Add(Tape.Tone(seconds, _ => hertz * 1.83f).Strike(0.0004f, half * 0.35f), gain: 0.7f)
            .Add(Tape.Tone(seconds, _ => hertz * 2.71f).Strike(0.0004f, half * 0.25f), gain: 0.45f)
            .Add(Tape.Noise(seconds, seed).BandPass(hertz * 1.7f, 1.5f).Strike(0.0003f, half * 0.5f), gain: 1.2f)
            .Shape(time => MathF.Min(1f, (seconds - time) * 120f));
}
