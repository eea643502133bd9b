using System.Numerics;

namespace Whistlemark.Art.Bodies.Meshing;

/// <summary>Corners and triangles while a body is in the making.</summary>
internal sealed record Surface(List<Vector3> Corners, List<int> Triangles);
