using System.Numerics;

namespace Whistlemark.Engine.Physics;

/// <summary>An upright body that is moved by hand: it slides along what is in its way and stands on the ground.</summary>
public sealed class CharacterController : CapsuleCollider
{
    /// <summary>Surfaces flatter than this carry the character; steeper ones only turn him aside.</summary>
    private const float Standable = 0.7f;

    /// <summary>Whether the last move ended standing on something.</summary>
    public bool IsGrounded { get; private set; }

    /// <summary>The speed that the last move really made.</summary>
    public Vector3 Velocity { get; private set; }

    /// <summary>Goes as much of the way, in metres, as the surroundings allow.</summary>
    public void Move(Vector3 way)
    {
        var start = Transform.Position;
        IsGrounded = false;
        int steps = Math.Clamp((int)MathF.Ceiling(way.Length() / (Radius * 0.5f)), 1, 32);
        for (int i = 0; i < steps; i++)
        {
            Transform.Position += way / steps;
            StepOutOfThings();
        }

        Velocity = GameTime.Delta > 0f ? (Transform.Position - start) / GameTime.Delta : Vector3.Zero;
    }

    private void StepOutOfThings()
    {
        foreach (var thing in PhysicsWorld.Colliders)
        {
            if (thing.IsTrigger || !thing.MayMeet(Bounds)) continue;
            if (thing.Transform.IsBelow(Transform) || thing.Body is { IsKinematic: false }) continue;
            // Feet, waist and head stand for the whole height.
            for (int height = 0; height <= 2; height++)
            {
                var core = MeasureCore();
                float gap = thing.DistanceTo(core.At(height * 0.5f), out var normal) - WorldRadius;
                if (gap >= 0f) continue;
                bool carries = normal.Y > Standable;
                if (carries) IsGrounded = true;
                else normal = normal.Flat().NormalizedOrZero();
                Transform.Position -= normal * gap;
            }
        }
    }
}
