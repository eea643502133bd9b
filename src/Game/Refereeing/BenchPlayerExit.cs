namespace Whistlemark.Refereeing;

/// <summary>Marks somebody on the bench; switched on once he has been sent away from it.</summary>
public sealed partial class BenchPlayerExit : Component;
