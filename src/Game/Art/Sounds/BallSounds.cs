namespace Whistlemark.Art.Sounds;

/// <summary>The ball against a boot, the grass, the woodwork and the net.</summary>
internal static class BallSounds
{
    /// <summary>
    /// A boot through the ball: they touch for a hundredth of a second, which gives a thump without a note, and the
    /// air in the ball and its skin ring for a moment.
    /// </summary>
    public static float[] Kick(int which)
    {
        const float Length = 0.24f;
        float size = 1f + 0.045f * (which - 2);
        var thump = Tape.Tone(Length, time => size * (105f + 70f * MathF.Exp(-time * 90f))).Strike(0.003f, 0.012f);
        var skin = Tape.Tone(Length, _ => 415f * size).Strike(0.001f, 0.01f).Add(Tape.Tone(Length, _ => 655f * size).Strike(0.001f, 0.008f), gain: 0.6f);
        var air = Tape.Tone(Length, _ => 1030f * size).Strike(0.0008f, 0.006f);
        var slap = Tape.Noise(Length, 300 + which).BandPass(1500f, 0.6f).Strike(0.0006f, 0.007f);
        var grass = Tape.Noise(Length, 310 + which).BandPass(2900f, 0.7f).Strike(0.012f, 0.018f);
        return thump.Add(skin, gain: 0.6f).Add(air, gain: 0.35f).Add(slap, gain: 3f + 0.25f * which).Add(grass, gain: 0.25f).Drive(1.7f)
            .Shape(static time => MathF.Min(1f, (Length - time) * 30f)).Peak(0.9f).Samples;
    }

    /// <summary>The ball on grass: softer and duller than a boot, with a brush of blades.</summary>
    public static float[] Bounce()
    {
        var body = Tape.Tone(0.3f, static time => 92f + 60f * MathF.Exp(-time * 70f)).Strike(0.004f, 0.012f);
        var air = Tape.Tone(0.3f, static _ => 980f).Strike(0.002f, 0.007f);
        var grass = Tape.Noise(0.3f, 5).BandPass(1100f, 0.6f).Strike(0.002f, 0.014f);
        return body.Add(air, gain: 0.2f).Add(grass, gain: 2f).Drive(1.3f).Peak(0.75f).Samples;
    }

    /// <summary>Ball against post: a hollow metal tube, whose partials are no multiples of each other.</summary>
    public static float[] Post()
    {
        (float Hertz, float Half, float Gain)[] partials =
            [(312f, 0.1f, 0.6f), (548f, 0.09f, 0.35f), (861f, 0.13f, 0.8f), (1240f, 0.1f, 0.4f), (1687f, 0.09f, 0.55f), (2210f, 0.07f, 0.3f),
                (2790f, 0.06f, 0.35f), (4166f, 0.04f, 0.2f)];
        var tube = new Tape(1.3f);
        foreach (var (hertz, half, gain) in partials)
        {
            // Two tones a hair apart beat slowly, as a bar that is free to swing both ways does.
            tube.Add(Tape.Tone(1.3f, _ => hertz).Strike(0.0012f, half), gain: gain);
            tube.Add(Tape.Tone(1.3f, _ => hertz * 1.006f).Strike(0.0012f, half * 0.8f), gain: gain * 0.6f);
        }

        var knock = Tape.Tone(1.3f, static time => 70f + 110f * MathF.Exp(-time * 40f)).Strike(0.002f, 0.035f);
        var slap = Tape.Noise(1.3f, 6).BandPass(1300f, 0.8f).Strike(0.0006f, 0.008f);
        return tube.Add(knock, gain: 0.9f).Add(slap, gain: 0.7f).Shape(static time => MathF.Min(1f, (1.3f - time) * 8f)).Drive(0.9f).Peak(0.9f).Samples;
    }

    /// <summary>The best sound in football: a rush of cords that stretch, and the frame's light rattle after it.</summary>
    public static float[] Net()
    {
        var rush = Tape.Noise(0.9f, 7).BandPass(3100f, 0.7f)
            .Shape(static time => MathF.Min(1f, time / 0.03f) * MathF.Exp(-time * 8f));
        var weight = Tape.Noise(0.9f, 8).BandPass(420f, 0.8f).Strike(0.012f, 0.07f);
        var rattle = new Tape(0.9f);
        for (int i = 0; i < 9; i++)
            rattle.Add(Tape.Noise(0.05f, 20 + i).BandPass(1900f + 160f * i, 6f).Strike(0.001f, 0.009f), 0.11f + i * 0.028f + i * i % 5 * 0.006f, 1f - i * 0.1f);
        return rush.Add(weight, gain: 0.9f).Add(rattle, gain: 0.35f).Shape(static time => MathF.Min(1f, (0.9f - time) * 10f)).Peak(0.8f).Samples;
    }
}
