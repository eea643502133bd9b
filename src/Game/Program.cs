using System.Globalization;
using Whistlemark;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;

// Numbers, case and sorting are the same on every machine, whatever language it speaks.
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;

GameWindow.Open("Whistlemark", 1280, 720);
Runtime.Start(seed: (ulong)DateTime.UtcNow.Ticks);
SceneCatalogue.Register();
SceneManager.Load("Empty");
GameWindow.Run();
