using System.Numerics;

namespace Whistlemark.Refereeing;

/// <summary>Lets a review camera follow something, turn towards it, or both.</summary>
public sealed class VARCameraFollowTarget : Component
{
    public SceneObject? target;
    public bool lookAtTarget = true;
    public Vector3 lookOffset = new(0f, 0.2f, 0f);
    public bool followTarget = true;
    public Vector3 followOffset = new(0f, 6f, -10f);

    /// <summary>1/s.</summary>
    public float followSmooth = 8f;

    /// <summary>Stays at its own height, however high the target is.</summary>
    public bool lockY;
    public float fixedY = 8f;

    /// <summary>Goes to its place at once.</summary>
    public void Settle() => Follow(1f);

    protected override void OnEnable() => Settle();

    protected override void OnAfterFrame() => Follow(Scalars.Clamp01(GameTime.Delta * followSmooth));

    private void Follow(float share)
    {
        if (!target.IsAlive()) return;
        var place = target.Transform.Position;
        var wanted = place + followOffset;
        if (lockY) wanted.Y = fixedY;
        if (followTarget) Transform.Position = Vector3.Lerp(Transform.Position, wanted, share);
        var look = place + lookOffset - Transform.Position;
        if (lookAtTarget && look.LengthSquared() > 0.0001f) Transform.Rotation = Rotations.Blend(Transform.Rotation, Rotations.Look(look), share);
    }
}
