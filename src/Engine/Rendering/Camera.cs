using System.Numerics;

namespace Whistlemark.Engine.Rendering;

/// <summary>Looks along its object's forward and shows what it sees on the window, or in a texture.</summary>
public sealed class Camera : Component
{
    private static readonly List<Camera> all = [];
    private float? aspect;
    private PoseMemory memory;

    /// <summary>Every camera that is switched on, in scene order.</summary>
    public static IReadOnlyList<Camera> All => all;

    /// <summary>The first camera that is switched on and tagged "MainCamera"; without one, the first that shows on the window.</summary>
    public static Camera? Main
    {
        get
        {
            Camera? window = null;
            foreach (var camera in all)
            {
                if (camera.Owner.Tag == "MainCamera") return camera;
                if (camera.Target is null) window ??= camera;
            }

            return window;
        }
    }

    /// <summary>From the top to the bottom edge, in degrees.</summary>
    public float FieldOfView { get; set; } = 60f;

    public bool Orthographic { get; set; }

    /// <summary>Half the height of what an orthographic camera sees, in metres.</summary>
    public float OrthographicSize { get; set; } = 5f;

    public float Near { get; set; } = 0.3f;

    public float Far { get; set; } = 400f;

    /// <summary>One bit for each layer that this camera sees.</summary>
    public uint CullingMask { get; set; } = uint.MaxValue;

    /// <summary>Width over height: that of the picture unless set.</summary>
    public float Aspect
    {
        get => aspect ?? (Target is { } texture ? texture.Width / (float)texture.Height : GameWindow.Width / (float)Math.Max(1, GameWindow.Height));
        set => aspect = value;
    }

    /// <summary>Where the picture goes; none for the window.</summary>
    public RenderTexture? Target { get; set; }

    /// <summary>Cameras with a higher one draw later.</summary>
    public int Order { get; set; }

    /// <summary>What is seen where nothing is.</summary>
    public Colour Background { get; set; } = Colour.Hex("#8FB4D9");

    /// <summary>
    /// Where a point appears: x from left to right and y from bottom to top in 0..1, z the metres before the camera,
    /// negative behind it.
    /// </summary>
    public Vector3 WorldToViewport(Vector3 point) => new CameraView(this, Transform.Position, Transform.Rotation).ToViewport(point);

    /// <summary>The ray from the camera through a place of its picture.</summary>
    public (Vector3 Origin, Vector3 Direction) ViewportToRay(Vector2 place) =>
        new CameraView(this, Transform.Position, Transform.Rotation).ToRay(place);

    /// <summary>Draws into the target once, now, also when the camera is switched off.</summary>
    public void Render()
    {
        if (GameWindow.IsOpen) RenderWorld.DrawInto(this);
    }

    protected internal override void OnEnable()
    {
        int place = all.FindIndex(other => other.Serial > Serial);
        all.Insert(place < 0 ? all.Count : place, this);
        memory = default;
    }

    protected internal override void OnDisable() => all.Remove(this);

    internal static List<Camera> Working => all;

    internal void Remember() => memory.Remember(Transform);

    internal CameraView View(bool topRowFirst)
    {
        var (position, rotation, _) = memory.Between(Transform, GameWindow.Interpolation);
        return new CameraView(this, position, rotation, topRowFirst);
    }
}
