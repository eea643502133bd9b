/*
 * Sets the camera's lens for a perspective or a flat view, and keeps the flat view's aim inside
 * the play area. Follow clamps the anchor first, places the camera by it and then calls ApplyLens,
 * so changed fields take effect the next time it follows a target. OnDisable calls
 * RestoreCameraOverrides, which relies on the mask that ApplyLens remembered.
 */
using System.Numerics;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Match;

// What the camera sees: its lens, and how a flat view stays over the pitch.
public sealed partial class BroadcastTVCameraFollow
{
    private uint? originalCullingMask;

    public Camera? targetCamera;
    public bool useOrthographic;
    public float fieldOfView = 36f;
    public float orthographicSize = 18f;

    /// <summary>Roofs and the like would hide everything from a flat view.</summary>
    public bool hideLayersInOrthographic = true;

    public uint orthographicHiddenLayers;
    public bool overrideClipPlanes = true;
    public float perspectiveNearClip = 0.1f;
    public float perspectiveFarClip = 1000f;
    public float orthographicNearClip = 1f;
    public float orthographicFarClip = 350f;

    public bool clampToPlayAreaInOrthographic = true;

    /// <summary>The play area is this shape, else what lies between the two points, else the manual corners.</summary>
    public Collider? playAreaCollider;

    public Transform? playAreaMinPoint;
    public Transform? playAreaMaxPoint;
    public bool useManualPlayAreaBounds;

    /// <summary>x and z.</summary>
    public Vector2 manualPlayAreaMinXZ = new(-55f, -40f);

    public Vector2 manualPlayAreaMaxXZ = new(55f, 40f);
    public float orthographicClampPaddingX;
    public float orthographicClampPaddingZ;
    public float orthographicClampWidthMultiplier = 1f;
    /// <summary>
    /// A flat camera looking down at a slant covers more ground in depth than orthographicSize
    /// says; a factor above 1 keeps the anchor further from the edge.
    /// </summary>
    public float orthographicClampDepthMultiplier = 1.35f;

    private void ApplyLens()
    {
        if (!targetCamera.IsAlive()) return;
        // Remembered once, before the first change. Read again later, the mask could already lack
        // the hidden layers, and they would not come back.
        uint mask = originalCullingMask ??= targetCamera.CullingMask;
        targetCamera.CullingMask = hideLayersInOrthographic && useOrthographic ? mask & ~orthographicHiddenLayers : mask;
        if (overrideClipPlanes)
        {
            targetCamera.Near = useOrthographic ? orthographicNearClip : perspectiveNearClip;
            targetCamera.Far = useOrthographic ? orthographicFarClip : perspectiveFarClip;
        }

        targetCamera.Orthographic = useOrthographic;
        if (useOrthographic) targetCamera.OrthographicSize = orthographicSize;
        else targetCamera.FieldOfView = fieldOfView;
    }

    private void RestoreCameraOverrides()
    {
        if (!targetCamera.IsAlive()) return;
        if (originalCullingMask is { } mask) targetCamera.CullingMask = mask;
        if (overrideClipPlanes) (targetCamera.Near, targetCamera.Far) = (perspectiveNearClip, perspectiveFarClip);
    }

    private Vector3 ClampAnchorToPlayArea(Vector3 anchor)
    {
        if (!useOrthographic || !clampToPlayAreaInOrthographic || PlayArea() is not var (min, max)) return anchor;
        float aspect = targetCamera.OrNone()?.Aspect ?? 16f / 9f;
        // At 16:9 and the default size of 18 the half width is 32 and the half depth 24.3. In the
        // default manual area the anchor then stays within 23 of the middle in x and 15.7 in z.
        float halfWidth = aspect * orthographicSize * orthographicClampWidthMultiplier + orthographicClampPaddingX;
        float halfDepth = orthographicSize * orthographicClampDepthMultiplier + orthographicClampPaddingZ;
        // min.Y and max.Y hold z. Within tests for a small area first, since Math.Clamp throws
        // when its lower limit is above the upper.
        return new Vector3(Within(anchor.X, min.X, max.X, halfWidth), anchor.Y, Within(anchor.Z, min.Y, max.Y, halfDepth));

        // An area smaller than the picture is shown from its middle.
        static float Within(float value, float min, float max, float half) =>
            min + half > max - half ? (min + max) / 2f : Math.Clamp(value, min + half, max - half);
    }

    private (Vector2 Min, Vector2 Max)? PlayArea()
    {
        Vector2 a, b;
        if (playAreaCollider.IsAlive()) (a, b) = (Ground(playAreaCollider.Bounds.Min), Ground(playAreaCollider.Bounds.Max));
        else if (playAreaMinPoint is { Owner.IsDestroyed: false } && playAreaMaxPoint is { Owner.IsDestroyed: false })
            (a, b) = (Ground(playAreaMinPoint.Position), Ground(playAreaMaxPoint.Position));
        else if (useManualPlayAreaBounds) (a, b) = (manualPlayAreaMinXZ, manualPlayAreaMaxXZ);
        else return null;
        // The two points may be any opposite corners; the clamping needs the smaller values in
        // Min.
        return (Vector2.Min(a, b), Vector2.Max(a, b));

        static Vector2 Ground(Vector3 place) => new(place.X, place.Z);
    }
}
