namespace Whistlemark.Art.Sounds;

/// <summary>
/// A song of the stands: one vowel for each half beat ("_" is a rest, "x" a clap) and the steps above the keynote,
/// a step held as long as the vowel and its height stay the same.
/// </summary>
internal sealed record Chant(float BeatsPerMinute, string Words, int[] Steps, int Singers = 30, float Gain = 1f, float Side = 0f, float Key = 147f)
{
    private float HalfBeat => 30f / BeatsPerMinute;

    public float Seconds => Words.Length * HalfBeat;

    public void Sing(Terrace stands, float seconds)
    {
        var hands = CrowdSounds.Claps(10);
        var chance = new Random(71);
        for (float start = 0f; start + Seconds <= seconds + 0.01f; start += Seconds)
        {
            for (int i = 0; i < Words.Length;)
            {
                int from = i;
                do i++;
                while (i < Words.Length && Words[i] == Words[from] && Steps[i] == Steps[from] && Words[from] is not ('x' or '_'));
                float at = start + from * HalfBeat, length = (i - from) * HalfBeat;
                if (Words[from] == 'x') Clap(at);
                else if (Words[from] != '_') Note(Words[from], Steps[from], at, length);
            }
        }

        void Clap(float at)
        {
            for (int i = 0; i < Singers * 4; i++)
                stands.Place(hands[i % hands.Length], Late(at, 0.03f), Gain * 0.07f, Spread());
        }

        void Note(char vowel, int step, float at, float length)
        {
            // A dozen throats are enough: copies at another speed and moment pass for other people.
            for (int throat = 0; throat < 6; throat++)
            {
                float height = Key * MathF.Pow(2f, step / 12f) * (throat % 3 == 2 ? 2f : 1f);
                float lasting = length * 0.94f;
                var voice = new Throat(throat * 13 + step).Say(vowel, lasting, time => height * (1f - 0.05f * MathF.Exp(-time * 18f)), 0.3f)
                    .Shape(time => MathF.Min(1f, time / 0.04f) * MathF.Min(1f, MathF.Max(0f, lasting - time) / 0.06f))
                    .Peak(1f);
                for (int copy = 0; copy < Singers / 6 + 1; copy++)
                    stands.Place(voice, Late(at, 0.05f), Gain * 0.085f, Spread(), 0.985f + 0.03f * chance.NextSingle());
            }
        }

        float Late(float at, float most) => at + most * chance.NextSingle();

        float Spread() => Math.Clamp(Side + (chance.NextSingle() * 2f - 1f) * (1f - MathF.Abs(Side)), -1f, 1f);
    }
}
