using System.Numerics;

namespace Whistlemark.Presentation;

internal static class WidestAxis
{
    /// <summary>0, 1 or 2 for the axis on which places lie farthest apart; of equal ones the first.</summary>
    public static int Of(IReadOnlyList<Vector3> places)
    {
        if (places.Count == 0) return 0;
        Vector3 low = places[0], high = places[0];
        foreach (var place in places) (low, high) = (Vector3.Min(low, place), Vector3.Max(high, place));
        var spread = high - low;
        return spread.X >= spread.Y && spread.X >= spread.Z ? 0 : spread.Y >= spread.Z ? 1 : 2;
    }
}
