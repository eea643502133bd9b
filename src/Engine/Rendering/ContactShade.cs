using System.Numerics;
using System.Runtime.InteropServices;
using Whistlemark.Engine.Animation;

namespace Whistlemark.Engine.Rendering;

/// <summary>The soft dark patches below everybody's feet, which put people on the ground in any light, and the faint shadows that lamps give them. One call for all.</summary>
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
        foreach (var bone in (ReadOnlySpan<Bone>)[Bone.LeftFoot, Bone.RightFoot])
        {
            var sole = new Vector3(0f, -0.08f, 0.06f);
            AddPatch(bone, sole, 0.30f, 0.50f, 0.45f);
            for (int lamp = 1; lamp <= 4; lamp++) AddStreak(bone, sole, lamp);
        }

        AddPatch(Bone.Hips, Vector3.Zero, 0.62f, 0.38f, 1.6f);
        return Mesh.Create<Corner>("Contact shade", layout, CollectionsMarshal.AsSpan(corners), CollectionsMarshal.AsSpan(triangles));

        void AddPatch(Bone bone, Vector3 place, float radius, float darkness, float reach)
        {
            Close();
            foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-1f, -1f), (1f, -1f), (1f, 1f), (-1f, 1f)])
                Add(bone, place, new Vector3(x, radius, z), new Vector2(darkness, reach), 0);
        }

        void AddStreak(Bone foot, Vector3 sole, int lamp)
        {
            Close();
            foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-1f, -1f), (1f, -1f), (1f, 1f), (-1f, 1f)])
                Add(z < 0f ? foot : Bone.Head, z < 0f ? sole : Vector3.Zero, new Vector3(x, 0.32f, z), new Vector2(0.12f, 1f), lamp);
        }

        void Add(Bone bone, Vector3 place, Vector3 corner, Vector2 reach, int lamp) =>
            corners.Add(new Corner(Vector3.Transform(place, Skeleton.BindPose[(int)bone]), corner, reach, (uint)bone | (uint)lamp << 8));

        // The two triangles of the four corners that follow.
        void Close()
        {
            int first = corners.Count;
            triangles.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }
    }

    private readonly record struct Corner(Vector3 Position, Vector3 Place, Vector2 Reach, uint Joint);
}
