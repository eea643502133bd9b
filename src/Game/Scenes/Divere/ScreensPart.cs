using Whistlemark.Career;
using Whistlemark.Match;

namespace Whistlemark.Scenes.Divere;

/// <summary>The screens of the match.</summary>
internal static class ScreensPart
{
    public static MatchHud Build(CameraSwitcher cameras)
    {
        var hud = MatchHud.Build();
        ResultScreen.Add(hud);
        hud.Menu.Camera.Offer(cameras.UI_SwitchCamera);
        return hud;
    }
}
