namespace Whistlemark.App.Quality;

/// <summary>For a button that chooses the frame rate by its number. There is nothing to do between two presses, so it rests.</summary>
public sealed class FPSStabilizer : Component
{
    /// <summary>Chooses the fastest mode that isn't above what was asked for; the slowest below 60.</summary>
    public void SetFPS(int fps) => MobileQualityManager.Instance.SetSelectedFrameRateMode(fps switch
    {
        >= 120 => FrameRateMode.FPS120Experimental,
        >= 60 => FrameRateMode.FPS60,
        _ => FrameRateMode.FPS30,
    });

    protected override void OnEnable() => Enabled = false;
}
