using Whistlemark.App.Notices;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Localization;

namespace Whistlemark.App.Quality;

/// <summary>
/// Two keys for a machine that can't keep up: F3 shows the frame rate, F4 switches to the cheapest settings for this
/// run of the game, whatever was chosen, and back.
/// </summary>
[RunOrder(-10000)]
public sealed class BootTime : Component
{
    private SceneObject counter = null!;

    public void ToggleSafeMode()
    {
        var quality = MobileQualityManager.Instance;
        quality.SetSafeModeActive(!quality.IsSafeModeActive);
        Notice.Show(quality.IsSafeModeActive
            ? Texts.Get("UITexts", "performance_protection_active")
            : Texts.Get("UITexts", "active_frame_rate", quality.EffectiveFrameRate));
    }

    /// <summary>For a button that chooses the graphics by their number.</summary>
    public void SetQualityProfile(int profile) => MobileQualityManager.Instance.SetSelectedGraphicsQuality((GraphicsQualityProfile)profile);

    protected override void OnCreate()
    {
        SceneManager.KeepAcrossLoads(Owner);
        counter = FPSCounter.Create();
    }

    protected override void OnUpdate()
    {
        if (UserInput.Pressed(Key.F3)) counter.SetActive(!counter.ActiveSelf);
        if (UserInput.Pressed(Key.F4)) ToggleSafeMode();
    }
}
