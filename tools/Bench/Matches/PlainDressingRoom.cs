using Whistlemark.Career;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.UI;

namespace Whistlemark.Bench.Matches;

/// <summary>The break between two halves with nothing but its way on, for as long as the game has no such scene.</summary>
internal static class PlainDressingRoom
{
    private const string Name = "HalftimeRoom";

    public static void RegisterIfMissing()
    {
        if (SceneManager.Definition(Name) is not null) return;
        SceneManager.Register(new SceneDefinition(Name, static _ =>
        {
            var start = Canvas.Create("Room").Transform.AddRect("StartSecondHalfButton", 0f, 0f, 10f, 10f).Add(new Button());
            new SceneObject("Locker room").Add(new RefereeLockerRoom { startSecondHalfButton = start });
        }));
    }
}
