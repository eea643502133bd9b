using Whistlemark.Engine.Storage;
using Whistlemark.Match;

namespace Whistlemark.App.Options;

/// <summary>How fast the referee turns his head under the player's hand, 0..100.</summary>
public static class LookSpeed
{
    public const string TouchSensitivityPrefKey = "divere_touch_sensitivity";
    private const int Default = 50;

    public static int Value
    {
        get => Math.Clamp(Settings.GetNumber(TouchSensitivityPrefKey, Default), 0, 100);
        set
        {
            Settings.Set(TouchSensitivityPrefKey, Math.Clamp(value, 0, 100));
            Settings.Save();
            Apply();
        }
    }

    /// <summary>Tells the camera of a match, if there is one: 1 in the middle, 2 at most.</summary>
    public static void Apply() => SceneManager.Find<CameraModeInputRouter>()?.SetTouchSensitivityMultiplier(Value / 50f);
}
