using System.Numerics;

namespace Whistlemark.Engine.Rendering;

/// <summary>
/// What a camera sees from one place. The matrices carry the left-handed world onto the screen, so that data is never
/// mirrored.
/// </summary>
internal readonly struct CameraView
{
    private readonly float near, far, halfWidth, halfHeight, slopeX, slopeY;
    private readonly bool flat;

    /// <param name="topRowFirst">For a texture, whose rows run from the top down like those of every other one.</param>
    public CameraView(Camera camera, Vector3 eye, Quaternion rotation, bool topRowFirst = false)
    {
        IsTurnedOver = topRowFirst;
        Eye = eye;
        Right = Vector3.Transform(Vector3.UnitX, rotation);
        Up = Vector3.Transform(Vector3.UnitY, rotation);
        Forward = Vector3.Transform(Vector3.UnitZ, rotation);
        flat = camera.Orthographic;
        (near, far) = (camera.Near, camera.Far);
        // At one metre for a lens, anywhere for an orthographic camera.
        halfHeight = flat ? camera.OrthographicSize : MathF.Tan(camera.FieldOfView * Rotations.ToRadians * 0.5f);
        halfWidth = halfHeight * camera.Aspect;
        slopeX = MathF.Sqrt(1f + halfWidth * halfWidth);
        slopeY = MathF.Sqrt(1f + halfHeight * halfHeight);

        var view = new Matrix4x4(
            Right.X, Up.X, Forward.X, 0f,
            Right.Y, Up.Y, Forward.Y, 0f,
            Right.Z, Up.Z, Forward.Z, 0f,
            -Vector3.Dot(Right, eye), -Vector3.Dot(Up, eye), -Vector3.Dot(Forward, eye), 1f);
        float depth = far - near, scaleY = (topRowFirst ? -1f : 1f) / halfHeight;
        var lens = flat
            ? new Matrix4x4(1f / halfWidth, 0f, 0f, 0f, 0f, scaleY, 0f, 0f, 0f, 0f, 2f / depth, 0f, 0f, 0f, -(far + near) / depth, 1f)
            : new Matrix4x4(1f / halfWidth, 0f, 0f, 0f, 0f, scaleY, 0f, 0f, 0f, 0f, (far + near) / depth, 1f, 0f, 0f, -2f * far * near / depth, 0f);
        ViewProjection = view * lens;
    }

    public Vector3 Eye { get; }

    public Vector3 Right { get; }

    public Vector3 Up { get; }

    public Vector3 Forward { get; }

    /// <summary>The picture is drawn upside down, which also turns every triangle round.</summary>
    public bool IsTurnedOver { get; }

    /// <summary>Half the picture's width and height, one metre before a lens.</summary>
    public Vector2 HalfSize => new(halfWidth, halfHeight);

    public Matrix4x4 ViewProjection { get; }

    /// <summary>Metres from the lower to the upper edge of the picture, as far away as a point is.</summary>
    public float HeightAt(Vector3 point) => 2f * halfHeight * (flat ? 1f : Vector3.Dot(point - Eye, Forward));

    /// <summary>Right before the camera, the place that lies where a point does in the picture, and how much smaller things must be there to look the same.</summary>
    public (Vector3 Place, float Scale) Foremost(Vector3 point)
    {
        float front = near + 0.3f, depth = Vector3.Dot(point - Eye, Forward);
        if (depth <= front) return (point, 1f);
        return flat ? (point + Forward * (front - depth), 1f) : (Eye + (point - Eye) * (front / depth), front / depth);
    }

    public Vector3 ToViewport(Vector3 point)
    {
        var away = point - Eye;
        float depth = Vector3.Dot(away, Forward);
        float scale = flat ? 1f : MathF.Max(MathF.Abs(depth), 1e-6f) * (depth < 0f ? -1f : 1f);
        return new Vector3(
            0.5f + 0.5f * Vector3.Dot(away, Right) / (halfWidth * scale),
            0.5f + 0.5f * Vector3.Dot(away, Up) / (halfHeight * scale),
            depth);
    }

    public (Vector3 Origin, Vector3 Direction) ToRay(Vector2 place)
    {
        var aside = Right * ((place.X * 2f - 1f) * halfWidth) + Up * ((place.Y * 2f - 1f) * halfHeight);
        return flat ? (Eye + aside, Forward) : (Eye, Vector3.Normalize(Forward + aside));
    }

    /// <summary>Whether any of a ball may be in the picture.</summary>
    public bool Sees(Vector3 centre, float radius)
    {
        var away = centre - Eye;
        float depth = Vector3.Dot(away, Forward);
        if (depth < near - radius || depth > far + radius) return false;
        float x = MathF.Abs(Vector3.Dot(away, Right)), y = MathF.Abs(Vector3.Dot(away, Up));
        return flat
            ? x <= halfWidth + radius && y <= halfHeight + radius
            : x <= depth * halfWidth + radius * slopeX && y <= depth * halfHeight + radius * slopeY;
    }
}
