using System.Numerics;
using Whistlemark.Engine.Animation;

namespace Whistlemark.Engine.Rendering;

/// <summary>
/// Shows a person as the animator poses him. What makes him one of a kind is written in <see cref="Traits"/>, whose
/// meaning is a matter between the model's maker and its shader.
/// </summary>
public sealed class SkinnedRenderer : Renderer, ISelfDrawn
{
    public const int TraitCount = 16;
    private PoseMemory memory;
    private float[] shapeWeights = [];
    private BentMesh? bent;

    public SkinnedRenderer() => CastsShadow = true;

    public SkinnedModel? Model
    {
        get;
        set
        {
            field = value;
            shapeWeights = new float[value?.Shapes.Count ?? 0];
            bent = null;
        }
    }

    /// <summary>How far the body follows each of its model's <see cref="SkinnedModel.Shapes"/>; 1 is all the way.</summary>
    public Span<float> ShapeWeights => shapeWeights;

    /// <summary>The part of the model's meshes that this body shows besides the first, which everybody has; 0 for none.</summary>
    public int OwnPart { get; set; }

    /// <summary>Who moves the body; without one it stands in the pose in which it was modelled.</summary>
    public Animator? Animator { get; set; }

    /// <summary>Sets a weight by the shape's name; a name that the model lacks does nothing.</summary>
    public void SetShapeWeight(string shape, float weight)
    {
        for (int i = 0; i < shapeWeights.Length; i++)
            if (Model!.Shapes[i].Name == shape) shapeWeights[i] = weight;
    }

    public Vector4[] Traits { get; } = new Vector4[TraitCount];

    /// <summary>Thickness and length of each bone's flesh against the model's; none for a body just like it.</summary>
    public Vector3[]? BoneScales { get; set; }

    /// <summary>Called before the body is drawn, to bring its traits up to date.</summary>
    public Action? TraitsWanted { get; set; }

    public override Bounds Bounds
    {
        get
        {
            float height = (Model?.Height ?? 0f) * Transform.Scale.Y;
            return Bounds.Around(Transform.Position + new Vector3(0f, height * 0.5f, 0f), new Vector3(height * 0.55f));
        }
    }

    /// <summary>Where the group put this body's bones for the current picture.</summary>
    internal int Row { get; set; }

    /// <summary>The level of detail that the group chose for it.</summary>
    internal Mesh? Level { get; set; }

    /// <summary>The body as its shapes have bent it.</summary>
    internal Mesh OwnMesh
    {
        get
        {
            if (shapeWeights.Length == 0) return Level ?? Model!.Meshes.Far;
            bent ??= new BentMesh(Model!.Meshes.Near, Model.Shapes);
            bent.Follow(shapeWeights);
            return bent.Mesh;
        }
    }

    /// <summary>
    /// Brings everybody's traits up to date, in the picture or not. Clothes that are seen for the first time take a moment,
    /// which is better spent before play begins.
    /// </summary>
    public static void DressEverybody()
    {
        foreach (var renderer in AllEnabled)
            if (renderer is SkinnedRenderer person) person.TraitsWanted?.Invoke();
    }

    internal override void Remember() => memory.Remember(Transform);

    internal override void AddTo(Picture picture)
    {
        if (Model is null || !SharedMaterial.IsAlive()) return;
        Model.Group.Add(this, picture);
        // Outlines and the like: the same body again with another material.
        for (int i = 1; i < SharedMaterials.Length; i++)
            if (SharedMaterials[i].IsAlive()) picture.Add(SharedMaterials[i], OverridesOrNone, this, Transform.Position, castsShadow: false);
    }

    void ISelfDrawn.Prepare(in CameraView view) { }

    void ISelfDrawn.Draw(ShaderProgram program, bool asShadow) => Model!.Group.Draw(program, OwnMesh, Row, 1);

    /// <summary>Writes each joint's way from the model to the world as three rows.</summary>
    internal void WriteBones(Span<Vector4> row)
    {
        Span<Matrix4x4> bones = stackalloc Matrix4x4[Skeleton.BoneCount], joints = stackalloc Matrix4x4[SkinnedModel.JointCount];
        if (Animator.IsAlive()) Animator.Draw(bones, GameWindow.Interpolation);
        else Skeleton.BindPose.CopyTo(bones);
        SkinnedModel.Pose(bones, BoneScales, joints);
        var (position, rotation, scale) = memory.Between(Transform, GameWindow.Interpolation);
        var place = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateFromQuaternion(rotation) * Matrix4x4.CreateTranslation(position);
        for (int i = 0; i < joints.Length; i++)
        {
            var m = joints[i] * place;
            row[i * 3] = new Vector4(m.M11, m.M21, m.M31, m.M41);
            row[i * 3 + 1] = new Vector4(m.M12, m.M22, m.M32, m.M42);
            row[i * 3 + 2] = new Vector4(m.M13, m.M23, m.M33, m.M43);
        }
    }
}
