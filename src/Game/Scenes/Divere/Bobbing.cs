using System.Numerics;

namespace Whistlemark.Scenes.Divere;

/// <summary>Moves something up and down a little, so that it is noticed.</summary>
internal sealed class Bobbing : Component
{
    private Vector3 rest;

    protected override void OnCreate() => rest = Transform.Position;

    protected override void OnUpdate() => Transform.Position = rest + Vector3.UnitY * (0.15f * MathF.Sin((float)GameTime.RealNow * 5f));
}
