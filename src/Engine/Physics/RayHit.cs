using System.Numerics;

namespace Whistlemark.Engine.Physics;

/// <summary>What a ray met first.</summary>
public readonly record struct RayHit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance);
