using Whistlemark.Engine.Audio;

namespace Whistlemark.Art.Sounds;

/// <summary>Every sound of the game by name. None is recorded: each is made when it is first wanted.</summary>
public static class GameSounds
{
    public static readonly IReadOnlyList<AudioClip> Kicks =
        [.. Enumerable.Range(0, 5).Select(static i => Mono($"kick-{i + 1}", 0.24f, () => BallSounds.Kick(i)))];
    public static readonly AudioClip Kick = Kicks[0];
    public static readonly AudioClip Bounce = Mono("bounce", 0.3f, BallSounds.Bounce);
    public static readonly AudioClip Post = Mono("post", 1.3f, BallSounds.Post);
    public static readonly AudioClip Net = Mono("net", 0.9f, BallSounds.Net);

    /// <summary>Stops play for a foul.</summary>
    public static readonly AudioClip WhistleFoul = Mono("whistle-foul", 0.7f, static () => WhistleSounds.Blow(0.7f, (0f, 0.55f)));

    /// <summary>Lets play go on: a restart, a kick allowed.</summary>
    public static readonly AudioClip WhistleShort = Mono("whistle-short", 0.4f, static () => WhistleSounds.Blow(0.4f, (0f, 0.24f)));

    public static readonly AudioClip WhistleKickOff = Mono("whistle-kick-off", 1.1f, static () => WhistleSounds.Blow(1.1f, (0f, 0.95f)));

    public static readonly AudioClip WhistleHalfTime =
        Mono("whistle-half-time", 1.9f, static () => WhistleSounds.Blow(1.9f, (0f, 0.4f), (0.6f, 1.15f)));

    public static readonly AudioClip WhistleFullTime =
        Mono("whistle-full-time", 2.8f, static () => WhistleSounds.Blow(2.8f, (0f, 0.4f), (0.58f, 0.4f), (1.16f, 1.5f)));

    public static readonly AudioClip Crowd = Stereo("crowd", CrowdSounds.BedSeconds, CrowdSounds.Bed);
    public static readonly AudioClip Cheer = Stereo("cheer", CrowdSounds.CheerSeconds, CrowdSounds.Cheer);
    public static readonly AudioClip Boo = Stereo("boo", CrowdSounds.BooSeconds, CrowdSounds.Boo);
    public static readonly AudioClip AwayLeading = Stereo("away-leading", CrowdSounds.AwaySeconds, CrowdSounds.AwayLeading);

    public static readonly AudioClip ChantKadikoy = Song("chant-kadikoy",
        new Chant(112f, "oooo_aaa_oooo_aaooaaooaaee__x_xx",
            [0, 0, 3, 3, 0, 5, 5, 5, 0, 3, 3, 0, 0, 0, -2, -2, 0, 0, 3, 3, 5, 5, 7, 7, 5, 5, 0, 0, 0, 0, 0, 0]));

    public static readonly AudioClip ChantAslanlar = Song("chant-aslanlar",
        new Chant(134f, "aa_aa_x_aa_aa_x_ooaaooaaoooo_xxx", [7, 7, 0, 4, 4, 0, 0, 0, 7, 7, 0, 2, 2, 0, 0, 0, 4, 4, 5, 5, 7, 7, 4, 4, 0, 0, 0, 0, 0, 0, 0, 0]));

    public static readonly AudioClip ChantKartallar = Song("chant-kartallar",
        new Chant(96f, "eeeeaaaa_x_xeeeeoooo_x_x", [0, 0, 0, 0, 7, 7, 7, 7, 0, 0, 0, 0, 5, 5, 3, 3, 0, 0, 0, 0, 0, 0, 0, 0], Key: 165f));

    public static readonly AudioClip JingleKadikoy =
        Mono("jingle-kadikoy", 3.2f, static () => PlaceSounds.Jingle(3.2f, (0f, 523f), (0.32f, 659f), (0.64f, 784f), (0.96f, 1047f)));

    public static readonly AudioClip JingleKartallar =
        Mono("jingle-kartallar", 3.2f, static () => PlaceSounds.Jingle(3.2f, (0f, 880f), (0.4f, 587f), (0.8f, 740f)));

    public static readonly AudioClip Rain = Stereo("rain", PlaceSounds.RainSeconds, PlaceSounds.Rain);

    public static readonly IReadOnlyList<AudioClip> Steps =
        [.. Enumerable.Range(0, 4).Select(static i => Mono($"step-{i + 1}", 0.22f, () => PlaceSounds.Step(i)))];

    /// <summary>The focus moves to another control.</summary>
    public static readonly AudioClip Tick = Mono("tick", 0.06f, InterfaceSounds.Tick);

    /// <summary>A control is pressed.</summary>
    public static readonly AudioClip Click = Mono("click", 0.14f, InterfaceSounds.Click);

    public static readonly AudioClip RadialTick = Mono("radial-tick", 0.05f, InterfaceSounds.RadialTick);
    public static readonly AudioClip RadialClick = Mono("radial-click", 0.16f, InterfaceSounds.RadialClick);

    /// <summary>What sounds in the very moment in which something happens.</summary>
    public static readonly IReadOnlyList<AudioClip> Pitch =
        [.. Kicks, Bounce, Post, Net, WhistleFoul, WhistleShort, WhistleKickOff, WhistleHalfTime, WhistleFullTime];

    public static readonly IReadOnlyList<AudioClip> All =
    [
        .. Pitch,
        Crowd, Cheer, Boo, AwayLeading, ChantKadikoy, ChantAslanlar, ChantKartallar, JingleKadikoy, JingleKartallar,
        Rain, .. Steps, Tick, Click, RadialTick, RadialClick,
    ];

    /// <summary>Those that go round and round.</summary>
    public static readonly IReadOnlyList<AudioClip> Loops = [Crowd, AwayLeading, ChantKadikoy, ChantAslanlar, ChantKartallar, Rain];

    /// <summary>Everybody strikes a ball in his own way.</summary>
    public static AudioClip KickOf(string name) => Kicks[name.Sum(static letter => letter) % Kicks.Count];

    private static AudioClip Mono(string name, float seconds, Func<float[]> make) => new(name, seconds, 1, make);

    private static AudioClip Stereo(string name, float seconds, Func<float[]> make) => new(name, seconds, 2, make);

    private static AudioClip Song(string name, Chant chant) => Stereo(name, chant.Seconds, () => CrowdSounds.Song(chant));
}
