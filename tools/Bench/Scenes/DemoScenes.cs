namespace Whistlemark.Bench.Scenes;

/// <summary>Small scenes that show one thing each; the game doesn't know them.</summary>
public static class DemoScenes
{
    /// <summary>Makes the game's own scenes known, and these beside them.</summary>
    public static void Register()
    {
        SceneCatalogue.Register();
        SceneDefinition[] demos =
        [
            DrawingDemo.Definition, .. BodiesDemo.Definitions, UniformGalleryScene.Definition, .. KitsDemo.Definitions, WidgetsDemo.Definition,
            SponsorsDemo.Definition, ReplayDemo.Definition, FacesDemo.Definition, MatchHudDemo.Definition, MatchHudDemo.ResultDefinition, RingDemo.Definition,
            BallDemo.Definition, WalkingDemo.Definition, DivereShowcase.Definition, .. ConversationDemo.Definitions,
            LanguagesDemo.Definition, RefereeDrill.Definition, KeeperDrill.Definition,
        ];
        foreach (var demo in demos) SceneManager.Register(demo);
    }
}
