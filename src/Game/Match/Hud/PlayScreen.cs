using Whistlemark.Engine.UI;

namespace Whistlemark.Match;

/// <summary>What the player sees and aims with during play, as one: another picture that fills the window takes its place.</summary>
public sealed class PlayScreen(Canvas canvas, CameraSwitcher cameras)
{
    private SceneObject? targeting;

    public void GiveWay()
    {
        canvas.Enabled = false;
        cameras.CurrentCamera.OrNone()?.Enabled = false;
        // Nobody is meant while nobody sees whom.
        targeting = SceneManager.Find<IPlayAid>()?.Owner;
        targeting?.SetActive(false);
    }

    public void ComeBack()
    {
        if (canvas.IsAlive()) canvas.Enabled = true;
        cameras.CurrentCamera.OrNone()?.Enabled = true;
        targeting.OrNone()?.SetActive(true);
    }
}
