using Whistlemark.Match;

namespace Whistlemark.Refereeing;

/// <summary>Lets one offer lie on the screen at a time: more cards, the referee's own shot, or the added time.</summary>
public sealed class OfferDesk : Component, IStopsWithTheMatch
{
    private SceneObject? open;

    public void Open(SceneObject panel)
    {
        if (open != panel) open.OrNone()?.SetActive(false);
        open = panel;
        panel.SetActive(true);
    }

    public void StopForMatchEnding() => open.OrNone()?.SetActive(false);
}
