namespace Whistlemark.Art.Sounds;

/// <summary>Rain, grass underfoot and the stadium's loudspeakers.</summary>
internal static class PlaceSounds
{
    public const float RainSeconds = 9f;

    /// <summary>A curtain of rain on a roof, with single drops in front of it.</summary>
    public static float[] Rain()
    {
        var curtain = new Terrace(RainSeconds, loop: true, seed: 11);
        for (int side = -1; side <= 1; side += 2)
        {
            var hiss = Tape.Noise(RainSeconds, 12 + side).FilterLoop(Resonance.HighPass(900f, 0.6f)).FilterLoop(Resonance.LowPass(6200f, 0.6f));
            curtain.Place(hiss, 0f, 0.22f, side);
        }

        var drops = Enumerable.Range(0, 14).Select(static i => Tape.Tone(0.05f, time => 1500f + 240f * i + 9000f * time).Strike(0.0015f, 0.006f)
            .Add(Tape.Noise(0.05f, 40 + i).HighPass(2500f).Strike(0.0005f, 0.003f), gain: 0.8f)).ToArray();
        curtain.Scatter(drops, 2400, static _ => 3.4f);
        return curtain.Finish(0.09f, 9000f);
    }

    /// <summary>One step on grass: heel, then toe. Four of them, so that a walk doesn't sound like a machine.</summary>
    public static float[] Step(int which)
    {
        var heel = Tape.Noise(0.22f, 60 + which).LowPass(520f + 60f * which).Strike(0.006f, 0.02f);
        var toe = Tape.Noise(0.22f, 70 + which).BandPass(1500f + 140f * which, 0.7f).Strike(0.012f, 0.022f);
        return new Tape(0.22f).Add(heel, gain: 1.5f).Add(toe, 0.055f + 0.006f * which, 0.5f).Peak(0.5f).Samples;
    }

    /// <summary>The chime before an announcement, through horns at the far end of the ground.</summary>
    public static float[] Jingle(float seconds, params (float At, float Hertz)[] notes)
    {
        var horns = new Tape(seconds);
        foreach (var (at, hertz) in notes)
        {
            var bar = Tape.Tone(1.6f, _ => hertz).Strike(0.004f, 0.28f)
                .Add(Tape.Tone(1.6f, _ => hertz * 3.98f).Strike(0.002f, 0.06f), gain: 0.35f)
                .Add(Tape.Tone(1.6f, _ => hertz * 9.2f).Strike(0.001f, 0.02f), gain: 0.12f);
            horns.Add(bar, at);
        }

        // The sound comes back from the stands opposite.
        var heard = new Tape(seconds).Add(horns);
        for (int i = 1; i <= 4; i++) heard.Add(horns, i * 0.173f, MathF.Pow(0.45f, i));
        return heard.HighPass(320f).LowPass(3600f).Drive(0.8f).Shape(time => MathF.Min(1f, (seconds - time) * 3f)).Peak(0.6f).Samples;
    }
}
