namespace Whistlemark.Match;

/// <summary>Opens and closes the page that explains the game.</summary>
public sealed class HowToPlayManager : Component
{
    public SceneObject? howToPlayPanel;

    public void OpenPanel() => howToPlayPanel.OrNone()?.SetActive(true);

    public void ClosePanel() => howToPlayPanel.OrNone()?.SetActive(false);
}
