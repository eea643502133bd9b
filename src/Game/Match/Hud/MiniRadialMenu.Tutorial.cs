using Whistlemark.Engine.Storage;
using Whistlemark.Engine.UI;

namespace Whistlemark.Match;

/// <summary>The explanation that the first opening brings, once for each player.</summary>
public sealed partial class MiniRadialMenu
{
    private bool menuTutorialShownThisSession;

    public SceneObject? menuTutorialCanvas { get; set; }
    public Button? menuTutorialCloseButton { get; set; }
    public bool hideMenuTutorialOnStart { get; set; } = true;
    public string menuTutorialPrefKey { get; set; } = "MenuTutorialShown";

    public void CloseMenuTutorial() => menuTutorialCanvas.OrNone()?.SetActive(false);

    private void ResolveMenuTutorialReferences()
    {
        if (!menuTutorialCanvas.IsAlive()) menuTutorialCanvas = SceneManager.FindByName("MenuTutorialCanvas", includeInactive: true);
        if (!menuTutorialCloseButton.IsAlive()) menuTutorialCloseButton = menuTutorialCanvas?.Descendant("CloseBtn")?.Get<Button>();
    }

    private void TryShowMenuTutorial()
    {
        ResolveMenuTutorialReferences();
        if (menuTutorialCanvas is null) return;
        if (string.IsNullOrWhiteSpace(menuTutorialPrefKey)) menuTutorialPrefKey = "MenuTutorialShown";
        if (menuTutorialShownThisSession || Settings.GetNumber(menuTutorialPrefKey) == 1) return;
        menuTutorialShownThisSession = true;
        menuTutorialCanvas.SetActive(true);
        Settings.Set(menuTutorialPrefKey, 1);
        Settings.Save();
    }
}
