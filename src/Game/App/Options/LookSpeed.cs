using Whistlemark.Engine.Storage;

namespace Whistlemark.App.Options;

/// <summary>How fast the referee turns his head under the player's hand, 0..100.</summary>
public static class LookSpeed
{
    public const string TouchSensitivityPrefKey = "divere_touch_sensitivity";
    private const int Default = 50;

    /// <summary>Tells a running match, as the multiplier that it has from now on.</summary>
    public static event Action<float>? Changed;

    /// <summary>1 in the middle, 2 at most.</summary>
    public static float Multiplier => Value / 50f;

    public static int Value
    {
        get => Math.Clamp(Settings.GetNumber(TouchSensitivityPrefKey, Default), 0, 100);
        set
        {
            Settings.Set(TouchSensitivityPrefKey, Math.Clamp(value, 0, 100));
            Settings.Save();
            Changed?.Invoke(Multiplier);
        }
    }
}
