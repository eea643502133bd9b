using System.Numerics;

namespace Whistlemark.Engine.Physics;

/// <summary>What a collision call tells: whom the ball or the body met, where and how hard.</summary>
/// <param name="Other">The collider that was met; for the ball's own components the thing it hit.</param>
/// <param name="Point">Where they touch.</param>
/// <param name="Normal">Away from the other, toward the one that is told.</param>
/// <param name="VelocityBefore">The ball's velocity as it arrived.</param>
/// <param name="VelocityAfter">The ball's velocity as it left.</param>
public readonly record struct Collision(Collider Other, Vector3 Point, Vector3 Normal, Vector3 VelocityBefore, Vector3 VelocityAfter)
{
    public SceneObject Object => Other.Owner;

    public int Layer => Other.Owner.Layer;

    public string Tag => Other.Owner.Tag;
}
