namespace Whistlemark.Engine.Rendering;

/// <summary>Something that can be seen: it has materials, a box around it, and stands on its object's layer.</summary>
public abstract class Renderer : Component
{
    private static readonly List<Renderer> enabled = [];
    private Material[] materials = [];
    private Material? own;
    private PropertySet? overrides;
    private int place = -1;
    private int seenInPicture = -10;

    /// <summary>Hides it whatever its own switch says.</summary>
    public bool ForcedOff { get; set; }

    /// <summary>Whether it darkens the ground below it.</summary>
    public bool CastsShadow { get; set; }

    /// <summary>The materials as they are, shared with others: one for each part of the shape. Those beyond the parts paint the last part again.</summary>
    public Material[] SharedMaterials
    {
        get => materials;
        set => materials = value;
    }

    public Material? SharedMaterial
    {
        get => materials.Length > 0 ? materials[0] : null;
        set
        {
            if (value is null) materials = [];
            else if (materials.Length == 0) materials = [value];
            else materials = [value, .. materials.AsSpan(1)];
        }
    }

    /// <summary>A material of this renderer's own: on first use the shared one is copied. Whoever asks for it destroys it in the end.</summary>
    public Material Material
    {
        get
        {
            var current = SharedMaterial;
            if (own.IsAlive() && current == own) return own;
            own = current is null ? new Material("Default") : new Material(current) { Name = current.Name + " (Instance)" };
            SharedMaterial = own;
            return own;
        }
        set => SharedMaterial = own = value;
    }

    /// <summary>Values for this renderer alone, which win over those of its materials.</summary>
    public PropertySet Overrides => overrides ??= new PropertySet();

    /// <summary>The box around it in the world.</summary>
    public abstract Bounds Bounds { get; }

    /// <summary>Whether it was in any camera's last picture. Never without a window.</summary>
    public bool IsVisible => RenderWorld.Picture - seenInPicture <= 1;

    internal static List<Renderer> AllEnabled => enabled;

    internal PropertySet? OverridesOrNone => overrides is { IsEmpty: false } ? overrides : null;

    protected internal override void OnEnable()
    {
        if (place >= 0) return;
        place = enabled.Count;
        enabled.Add(this);
    }

    protected internal override void OnDisable()
    {
        if (place < 0) return;
        enabled[place] = enabled[^1];
        enabled[place].place = place;
        enabled.RemoveAt(enabled.Count - 1);
        place = -1;
    }

    internal void NoteSeen() => seenInPicture = RenderWorld.Picture;

    /// <summary>Called before each step of logic, to keep the last pose.</summary>
    internal virtual void Remember() { }

    /// <summary>Whether a camera may have it in the picture.</summary>
    internal virtual bool IsSeenBy(in CameraView view)
    {
        var bounds = Bounds;
        return view.Sees(bounds.Center, bounds.Extents.Length());
    }

    /// <summary>Puts what is to be drawn into the picture.</summary>
    internal abstract void AddTo(Picture picture);
}
