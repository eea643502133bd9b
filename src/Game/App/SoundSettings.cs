using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Storage;

namespace Whistlemark.App;

/// <summary>How loud the player wants the game, 0..100.</summary>
public static class SoundSettings
{
    private const string VolumeKey = "sound_volume";
    private const int DefaultVolume = 80;

    public static int Volume
    {
        get => Math.Clamp(Settings.GetNumber(VolumeKey, DefaultVolume), 0, 100);
        set
        {
            Settings.Set(VolumeKey, value);
            Settings.Save();
            Apply();
        }
    }

    // Squared, because an ear takes half the pressure for far more than half as loud.
    public static void Apply() => AudioOutput.Volume = MathF.Pow(Volume / 100f, 2f);
}
