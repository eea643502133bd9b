using Whistlemark.Refereeing;

namespace Whistlemark.Scenes.Divere;

/// <summary>The referee and those who help him. Each assistant watches one side's offside line.</summary>
internal sealed record Officials(SceneObject Referee, SceneObject AssistantA, SceneObject AssistantB, FourthOfficialBoardAnimation Board, Medics Medics);
