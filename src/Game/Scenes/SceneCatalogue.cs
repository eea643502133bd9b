using Whistlemark.Art;
using Whistlemark.Scenes.Demos;
using Whistlemark.Scenes.Divere;
using Whistlemark.Scenes.DressingRoom;
using Whistlemark.Scenes.Home;
using Whistlemark.Scenes.Hub;
using Whistlemark.Scenes.LeaguePicker;

namespace Whistlemark;

/// <summary>Every scene of the game, by the names and numbers under which they are loaded.</summary>
public static class SceneCatalogue
{
    public static void Register()
    {
        PeopleArt.Register();
        SceneManager.Register(new SceneDefinition("Empty", static _ => { }));
        SceneManager.Register(HomeScene.Definition);
        SceneManager.Register(LeaguePickerScene.Definition);
        SceneManager.Register(HubScene.Definition);
        SceneManager.Register(DrawingDemo.Definition);
        foreach (var bodies in BodiesDemo.Definitions) SceneManager.Register(bodies);
        SceneManager.Register(UniformGalleryScene.Definition);
        foreach (var kits in KitsDemo.Definitions) SceneManager.Register(kits);
        SceneManager.Register(WidgetsDemo.Definition);
        SceneManager.Register(SponsorsDemo.Definition);
        SceneManager.Register(ReplayDemo.Definition);
        SceneManager.Register(MatchHudDemo.Definition);
        SceneManager.Register(MatchHudDemo.ResultDefinition);
        SceneManager.Register(BallDemo.Definition);
        SceneManager.Register(WalkingDemo.Definition);
        SceneManager.Register(DivereScene.Definition);
        SceneManager.Register(HalftimeRoomScene.Definition);
        SceneManager.Register(DivereShowcase.Definition);
        foreach (var talk in ConversationDemo.Definitions) SceneManager.Register(talk);
        SceneManager.Register(LanguagesDemo.Definition);
        SceneManager.Register(RefereeDrill.Definition);
        SceneManager.Register(KeeperDrill.Definition);
    }
}
