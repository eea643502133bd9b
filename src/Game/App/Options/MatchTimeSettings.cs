using Whistlemark.Engine.Storage;

namespace Whistlemark.App.Options;

/// <summary>How many real minutes a half lasts, as the player likes it.</summary>
public static class MatchTimeSettings
{
    public const string HalfDurationMinutesKey = "match_half_duration_minutes";
    public const int DefaultHalfDurationMinutes = 3;
    public const int MinHalfDurationMinutes = 2;
    public const int MaxHalfDurationMinutes = 5;

    /// <summary>Tells a running match, in minutes.</summary>
    public static event Action<int>? Changed;

    public static int GetHalfDurationMinutes() => Clamp(Settings.GetNumber(HalfDurationMinutesKey, DefaultHalfDurationMinutes));

    public static void SetHalfDurationMinutes(int minutes)
    {
        Settings.Set(HalfDurationMinutesKey, Clamp(minutes));
        Settings.Save();
        Changed?.Invoke(Clamp(minutes));
    }

    public static int Clamp(int minutes) => Math.Clamp(minutes, MinHalfDurationMinutes, MaxHalfDurationMinutes);
}
