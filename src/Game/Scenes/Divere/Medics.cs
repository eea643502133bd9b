using Whistlemark.Refereeing;

namespace Whistlemark.Scenes.Divere;

/// <summary>The two who come for the injured, and what they are switched on and off by.</summary>
internal sealed record Medics(SceneObject Team, MedicController Left, MedicController Right);
