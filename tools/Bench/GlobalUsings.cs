global using Whistlemark.Engine.Diagnostics;
global using Whistlemark.Engine.Maths;
global using Whistlemark.Engine.Running;
global using Whistlemark.Engine.Scenes;
global using Whistlemark.Engine.Sequences;
