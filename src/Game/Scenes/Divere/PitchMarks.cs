namespace Whistlemark.Scenes.Divere;

/// <summary>Places on the pitch that the match asks for. Side A defends the goal at the low end.</summary>
/// <param name="GoalA">Inside the goal, on the ground; the same for the other one.</param>
/// <param name="GoalLineA">The middle of the line between the posts; the same for the other one.</param>
internal sealed record PitchMarks(
    SceneObject GoalA, SceneObject GoalB, SceneObject GoalLineA, SceneObject GoalLineB, SceneObject CentreSpot,
    SceneObject PenaltySpotA, SceneObject PenaltySpotB);
