using Whistlemark.Art;
using Whistlemark.Scenes.Divere;
using Whistlemark.Scenes.DressingRoom;
using Whistlemark.Scenes.Home;
using Whistlemark.Scenes.Hub;
using Whistlemark.Scenes.LeaguePicker;
using Whistlemark.Scenes.OldPitch;

namespace Whistlemark;

/// <summary>Every scene of the game, by the names and numbers under which they are loaded.</summary>
public static class SceneCatalogue
{
    public static void Register()
    {
        PeopleArt.Register();
        SceneManager.Register(new SceneDefinition("Empty", static _ => { }));
        SceneManager.Register(HomeScene.Definition);
        SceneManager.Register(SecondGameScene.Definition);
        SceneManager.Register(LeaguePickerScene.Definition);
        SceneManager.Register(HubScene.Definition);
        SceneManager.Register(DivereScene.Definition);
        SceneManager.Register(HalftimeRoomScene.Definition);
        SceneManager.Register(VeteransScene.Definition);
    }
}
