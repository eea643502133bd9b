namespace Whistlemark.Scenes.Divere;

/// <summary>Who stands on the pitch, by the goal that he defends, keepers first.</summary>
internal sealed record Sides(IReadOnlyList<SceneObject> A, IReadOnlyList<SceneObject> B);
