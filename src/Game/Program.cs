using System.Globalization;
using Whistlemark;
using Whistlemark.App.Options;
using Whistlemark.App.Quality;
using Whistlemark.Career;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Storage;

// Numbers, case and sorting are the same on every machine, whatever language it speaks.
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;

// Finding the loudspeakers takes a moment, and nobody needs them before the first picture.
var loudspeakers = Task.Run(AudioOutput.Open);
MobileQualityManager.PrepareWindow();
WindowChoice.Open();
Runtime.Start(seed: (ulong)DateTime.UtcNow.Ticks);
AppServices.Create();
SceneCatalogue.Register();
if (!DataFolder.TryClaim()) SceneManager.Load("SecondGame");
// Any scene can be opened by its name.
else if (args is not [var scene, ..] || !Open(scene)) SceneManager.Load("Home");
GameWindow.Run();
loudspeakers.Wait();
AudioOutput.Close();

static bool Open(string scene)
{
    // Nobody has selected a match for them.
    if (scene is "Divere" or "HalftimeRoom") MatchSelection.SelectFriendly("Divere");
    return SceneManager.Load(scene);
}
