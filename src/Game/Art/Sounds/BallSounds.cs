namespace Whistlemark.Art.Sounds;

/// <summary>The ball against a boot, the grass, the woodwork and the net.</summary>
internal static class BallSounds
{
    /// <summary>A boot through the ball: the slap of leather first, then the hollow body of the ball.</summary>
    public static float[] Kick()
    {
        var body = Tape.Tone(0.32f, static time => 105f + 210f * MathF.Exp(-time * 38f)).Strike(0.0015f, 0.032f);
        var slap = Tape.Noise(0.32f, 3).BandPass(1150f, 0.8f).Strike(0.0008f, 0.016f);
        var edge = Tape.Noise(0.32f, 4).HighPass(2600f).Strike(0.0005f, 0.007f);
        var leather = Tape.Tone(0.32f, static time => 360f + 160f * MathF.Exp(-time * 60f)).Strike(0.001f, 0.014f);
        return body.Add(leather, gain: 0.9f).Add(slap, gain: 5f).Add(edge, gain: 0.8f).Drive(1.5f).Peak(0.9f).Samples;
    }

    /// <summary>The ball on grass: a soft, low knock with a brush of blades.</summary>
    public static float[] Bounce()
    {
        var body = Tape.Tone(0.3f, static time => 110f + 110f * MathF.Exp(-time * 35f)).Strike(0.003f, 0.034f);
        var grass = Tape.Noise(0.3f, 5).BandPass(1100f, 0.6f).Strike(0.002f, 0.02f);
        return body.Add(grass, gain: 2.6f).Peak(0.75f).Samples;
    }

    /// <summary>Ball against post: a hollow metal tube, whose partials are no multiples of each other.</summary>
    public static float[] Post()
    {
        (float Hertz, float Half, float Gain)[] partials =
            [(312f, 0.16f, 0.9f), (861f, 0.2f, 0.7f), (1687f, 0.13f, 0.45f), (2790f, 0.08f, 0.28f), (4166f, 0.05f, 0.15f)];
        var tube = new Tape(1.3f);
        foreach (var (hertz, half, gain) in partials)
        {
            // Two tones a hair apart beat slowly, as a bar that is free to swing both ways does.
            tube.Add(Tape.Tone(1.3f, _ => hertz).Strike(0.0012f, half), gain: gain);
            tube.Add(Tape.Tone(1.3f, _ => hertz * 1.006f).Strike(0.0012f, half * 0.8f), gain: gain * 0.6f);
        }

        var knock = Tape.Tone(1.3f, static time => 70f + 110f * MathF.Exp(-time * 40f)).Strike(0.002f, 0.035f);
        var slap = Tape.Noise(1.3f, 6).BandPass(1300f, 0.8f).Strike(0.0006f, 0.008f);
        return tube.Add(knock, gain: 1.6f).Add(slap, gain: 2f).Shape(static time => MathF.Min(1f, (1.3f - time) * 8f)).Peak(0.9f).Samples;
    }

    /// <summary>The best sound in football: a rush of cords that stretch, and the frame's light rattle after it.</summary>
    public static float[] Net()
    {
        var rush = Tape.Noise(0.9f, 7).BandPass(3100f, 0.7f)
            .Shape(static time => MathF.Min(1f, time / 0.03f) * MathF.Exp(-time * 8f) * (0.75f + 0.25f * MathF.Sin(time * 190f)));
        var weight = Tape.Noise(0.9f, 8).BandPass(420f, 0.8f).Strike(0.012f, 0.07f);
        var rattle = new Tape(0.9f);
        for (int i = 0; i < 9; i++)
            rattle.Add(Tape.Noise(0.05f, 20 + i).BandPass(1900f + 160f * i, 6f).Strike(0.001f, 0.009f), 0.13f + i * 0.037f, 1f - i * 0.1f);
        return rush.Add(weight, gain: 0.9f).Add(rattle, gain: 0.35f).Shape(static time => MathF.Min(1f, (0.9f - time) * 10f)).Peak(0.8f).Samples;
    }
}
