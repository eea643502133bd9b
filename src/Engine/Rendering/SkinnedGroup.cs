using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Whistlemark.Engine.Rendering;

/// <summary>
/// All bodies of one model in a picture: sorted by size, their bones in one texture, drawn in one call for each
/// level of detail. Shaders read the texture as "bones", from the row "firstRow" on.
/// </summary>
internal sealed unsafe class SkinnedGroup(SkinnedModel model) : ISelfDrawn
{
    /// <summary>Rows of pixels from which on a body is drawn with all that was modelled.</summary>
    private const float LargeBody = 200f;

    /// <summary>Rows of pixels from which on nobody is drawn in the coarsest way, however many there are.</summary>
    private const float PlainBody = 130f;

    private const int Width = SkinnedModel.JointCount * 3 + SkinnedRenderer.TraitCount;
    private static readonly int bonesName = PropertyNames.IdOf("bones");
    private static readonly int firstRowName = PropertyNames.IdOf("firstRow");
    private static readonly Comparison<(SkinnedRenderer Body, float Rows)> bySize = static (a, b) => b.Rows.CompareTo(a.Rows);
    private static readonly Comparison<(SkinnedRenderer Body, float Rows)> byPart = static (a, b) => a.Body.OwnPart.CompareTo(b.Body.OwnPart);
    private readonly List<(SkinnedRenderer Body, float Rows)> bodies = [];
    private Vector4[] rows = [];
    private uint texture;
    private int height;
    private int large, detailed;
    private Picture? picture;
    private ContactShade? contact;

    public ShadowGround? Ground => picture?.Ground;

    public int Count => bodies.Count;

    public void Add(SkinnedRenderer body, Picture to)
    {
        if (picture != to || bodies.Count == 0)
        {
            picture = to;
            to.Add(body.SharedMaterial!, null, this, body.Transform.Position, castsShadow: true);
            if (RenderQuality.Shadows) to.Add(ContactShade.Material, null, contact ??= new ContactShade(this), body.Transform.Position, castsShadow: false);
        }

        bodies.Add((body, to.RowsOf(model.Height, body.Transform.Position)));
    }

    public void Prepare(in CameraView view)
    {
        bodies.Sort(bySize);
        if (height < bodies.Count) Grow();
        detailed = Math.Min(RenderQuality.DetailedBodies, bodies.Count);
        for (large = 0; large < detailed && bodies[large].Rows > LargeBody;) large++;
        while (detailed < bodies.Count && bodies[detailed].Rows > PlainBody) detailed++;
        // Those who share a part stand together, so that one call draws it for all of them.
        var sorted = CollectionsMarshal.AsSpan(bodies);
        sorted[..large].Sort(byPart);
        sorted[large..detailed].Sort(byPart);
        sorted[detailed..].Sort(byPart);
        for (int i = 0; i < bodies.Count; i++)
        {
            var body = bodies[i].Body;
            body.Row = i;
            body.Level = i < large ? model.Meshes.Near : i < detailed ? model.Meshes.Middle : model.Meshes.Far;
            body.TraitsWanted?.Invoke();
            var row = rows.AsSpan(i * Width, Width);
            body.WriteBones(row);
            body.Traits.CopyTo(row[(SkinnedModel.JointCount * 3)..]);
        }

        fixed (Vector4* data = rows) Rlgl.UpdateTexture(texture, 0, 0, Width, bodies.Count, PixelFormat.UncompressedR32G32B32A32, data);
    }

    public void Draw(ShaderProgram program, bool asShadow)
    {
        if (model.Shapes.Count > 0)
        {
            foreach (var (body, _) in bodies) Draw(program, body.OwnMesh, body.Row, 1);
            return;
        }

        var (near, middle, far, outline) = model.Meshes;
        if (asShadow)
        {
            Draw(program, far, 0, detailed);
            Draw(program, outline, detailed, bodies.Count - detailed);
            return;
        }

        Draw(program, near, 0, large);
        Draw(program, middle, large, detailed - large);
        Draw(program, far, detailed, bodies.Count - detailed);
    }

    public void Draw(ShaderProgram program, Mesh mesh, int firstRow, int count)
    {
        if (count <= 0) return;
        program.Set(bonesName, texture, Brush.BoneSlot);
        DrawPart(program, mesh, 0, firstRow, count);
        for (int row = firstRow, end = firstRow + count; row < end && mesh.PartCount > 1;)
        {
            int part = bodies[row].Body.OwnPart, from = row;
            while (row < end && bodies[row].Body.OwnPart == part) row++;
            if (part > 0 && part < mesh.PartCount) DrawPart(program, mesh, part, from, row - from);
        }
    }

    private static void DrawPart(ShaderProgram program, Mesh mesh, int part, int firstRow, int count)
    {
        program.Set(firstRowName, (float)firstRow);
        mesh.Part(part).Draw(count);
    }

    /// <summary>The next picture starts without anybody.</summary>
    public void Finish() => bodies.Clear();

    private void Grow()
    {
        height = Math.Max(32, bodies.Count * 2);
        rows = new Vector4[Width * height];
        if (texture != 0) Rlgl.UnloadTexture(texture);
        fixed (Vector4* data = rows) texture = Rlgl.LoadTexture(data, Width, height, PixelFormat.UncompressedR32G32B32A32, 1);
    }
}
