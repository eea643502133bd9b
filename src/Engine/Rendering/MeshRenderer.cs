using System.Numerics;

namespace Whistlemark.Engine.Rendering;

/// <summary>Shows a mesh where its object stands. Equal meshes with equal materials cost one call together.</summary>
public class MeshRenderer : Renderer
{
    /// <summary>The height against that of the picture from which on it is worth the full shape.</summary>
    private const float CoarseShare = 0.03f;

    private PoseMemory memory;
    private Mesh? boundsOf;
    private int boundsVersion = -1;
    private Bounds bounds;

    public Mesh? Mesh { get; set; }

    /// <summary>A simpler shape that takes over where the object is small in the picture.</summary>
    public Mesh? Coarse { get; set; }

    /// <summary>A box to be used in place of the mesh's own, for shapes that the shader moves.</summary>
    public Bounds? LocalBounds { get; set; }

    /// <summary>The ground: shadows are painted with its material.</summary>
    public bool CatchesShadows { get; set; }

    public override Bounds Bounds
    {
        get
        {
            if (boundsVersion == Transform.Version && boundsOf == Mesh && LocalBounds is null) return bounds;
            (boundsVersion, boundsOf) = (Transform.Version, Mesh);
            return bounds = (LocalBounds ?? Mesh?.Bounds ?? default).Placed(Transform.ToWorldMatrix());
        }
    }

    internal override void Remember() => memory.Remember(Transform);

    internal override void AddTo(Picture picture)
    {
        if (!Mesh.IsAlive()) return;
        var (position, rotation, scale) = memory.Between(Transform, GameWindow.Interpolation);
        var placed = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateFromQuaternion(rotation) * Matrix4x4.CreateTranslation(position);
        var mesh = Coarse.IsAlive() && Bounds.Extents.Y < picture.View.HeightAt(position) * CoarseShare ? Coarse : Mesh;
        var materials = SharedMaterials;
        for (int i = 0; i < materials.Length; i++)
            if (materials[i].IsAlive()) picture.Add(materials[i], OverridesOrNone, mesh, i, placed, CastsShadow && i < mesh.PartCount);
        if (CatchesShadows && materials.Length > 0) picture.Ground = new ShadowGround(materials[0], OverridesOrNone, placed.Translation.Y);
    }
}
