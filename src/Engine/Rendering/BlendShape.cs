using System.Numerics;

namespace Whistlemark.Engine.Rendering;

/// <summary>A way in which a body can be bent away from its model, such as a smile.</summary>
/// <param name="Name">What it is called.</param>
/// <param name="Move">Where a corner of the standing model goes at full weight, from where it is.</param>
public sealed record BlendShape(string Name, Func<Vector3, Vector3> Move);
