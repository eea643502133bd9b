namespace Whistlemark.Scenes.Divere;

/// <summary>The places of a ground, on the pitch and beside it.</summary>
internal sealed record Ground(PitchMarks Marks, PitchsidePlaces Places);
