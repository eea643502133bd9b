using Whistlemark.Benches;

namespace Whistlemark.Scenes.Divere;

/// <summary>Who watches from beside the pitch and hopes to come on.</summary>
internal sealed record Benches(IReadOnlyList<CoachBehavior> Coaches, IReadOnlyList<BenchPlayerExit> Substitutes);
