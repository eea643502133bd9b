namespace Whistlemark.App.Quality;

/// <summary>Puts the player's quality and frame rate in force again where a scene begins.</summary>
public sealed class FPSLimiter : Component
{
    protected override void OnCreate() => MobileQualityManager.Instance.ApplyCurrentSettings();
}
