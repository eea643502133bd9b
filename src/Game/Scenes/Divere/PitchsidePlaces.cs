namespace Whistlemark.Scenes.Divere;

/// <summary>Places beside the pitch that people walk to.</summary>
/// <param name="TunnelMouth">Where everybody goes who leaves the pitch.</param>
/// <param name="OutOfSight">Where he goes from there.</param>
/// <param name="Monitor">The screen for the video review.</param>
/// <param name="BeforeMonitor">Where the referee stands to look at it.</param>
internal sealed record PitchsidePlaces(SceneObject TunnelMouth, SceneObject OutOfSight, SceneObject Monitor, SceneObject BeforeMonitor);
