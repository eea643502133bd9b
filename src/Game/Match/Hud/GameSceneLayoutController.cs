using Whistlemark.Catalogue;
using Whistlemark.Profile;

namespace Whistlemark.Match;

/// <summary>Shows a screen's league layout or its world cup layout, after the competition in the career.</summary>
public sealed class GameSceneLayoutController : Component
{
    public SceneObject? leagueLayoutRoot;
    public SceneObject? worldCupLayoutRoot;
    public SceneObject? leagueBackgroundRoot;
    public SceneObject? worldCupBackgroundRoot;

    public void ApplyLayout()
    {
        SelectedLeague.currentLeagueIndex = RefereeData.Load().currentLeagueIndex;
        bool worldCup = SelectedLeague.IsWorldCup;
        worldCupLayoutRoot?.SetActive(worldCup);
        worldCupBackgroundRoot?.SetActive(worldCup);
        leagueLayoutRoot?.SetActive(!worldCup);
        leagueBackgroundRoot?.SetActive(!worldCup);
    }

    protected override void OnCreate() => ApplyLayout();
}
