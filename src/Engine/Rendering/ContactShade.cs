using System.Numerics;
using System.Runtime.InteropServices;
using Whistlemark.Engine.Animation;

namespace Whistlemark.Engine.Rendering;

/// <summary>The soft dark patches below everybody's feet, which put people on the ground in any light. One call for all.</summary>
internal sealed class ContactShade(SkinnedGroup group) : ISelfDrawn
{
    private static readonly int groundHeight = PropertyNames.IdOf("groundHeight");
    private static readonly VertexLayout layout = new(36,
        new VertexField(0, 3, VertexFormat.Float, 0),
        new VertexField(1, 3, VertexFormat.Float, 12),
        new VertexField(2, 2, VertexFormat.Float, 24),
        new VertexField(3, 4, VertexFormat.Byte, 32));

    private static readonly Mesh patches = Build();

    public static Material Material { get; } = new("Contact shade", new ShaderProgram("Contact shade", "contact.vert", "contact.frag", typeof(ContactShade)))
    {
        Blending = Blending.Alpha, Faces = Faces.Both, Queue = RenderQueue.Ground + 1, WritesDepth = false,
    };

    public void Prepare(in CameraView view) { }

    public void Draw(ShaderProgram program, bool asShadow)
    {
        if (asShadow || group.Ground is not { } ground) return;
        program.Set(groundHeight, ground.Height);
        group.Draw(program, patches, 0, group.Count);
    }

    private static Mesh Build()
    {
        var corners = new List<Corner>();
        var triangles = new List<int>();
        foreach (var bone in (ReadOnlySpan<Bone>)[Bone.LeftFoot, Bone.RightFoot]) Add(bone, new Vector3(0f, -0.08f, 0.06f), 0.30f, 0.62f, 0.45f);
        Add(Bone.Hips, Vector3.Zero, 0.62f, 0.55f, 1.6f);
        return Mesh.Create<Corner>("Contact shade", layout, CollectionsMarshal.AsSpan(corners), CollectionsMarshal.AsSpan(triangles));

        void Add(Bone bone, Vector3 place, float radius, float darkness, float reach)
        {
            int first = corners.Count;
            var position = Vector3.Transform(place, Skeleton.BindPose[(int)bone]);
            foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-1f, -1f), (1f, -1f), (1f, 1f), (-1f, 1f)])
                corners.Add(new Corner(position, new Vector3(x, radius, z), new Vector2(darkness, reach), (byte)bone));
            triangles.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }
    }

    private readonly record struct Corner(Vector3 Position, Vector3 Place, Vector2 Reach, uint Joint);
}
