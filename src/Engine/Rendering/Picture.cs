using System.Numerics;

namespace Whistlemark.Engine.Rendering;

/// <summary>
/// One view of the scene: takes in what is to be drawn, puts it into a good order and draws it in few calls. The
/// same object serves picture after picture.
/// </summary>
internal sealed class Picture
{
    private const int ShadowsBefore = RenderQueue.Ground;
    private readonly List<Item> items = [];
    private readonly InstanceBuffer places = new();
    private readonly QuadStream quads = new();
    private readonly Brush brush = new();
    private ulong[] keys = new ulong[256];
    private int[] order = new int[256];
    private int rows;

    public CameraView View { get; private set; }

    public PlateRoom Plates { get; } = new();

    /// <summary>Layers that the camera sees.</summary>
    public uint Layers { get; private set; }

    /// <summary>What shadows are painted with, and how high it lies; without it there are none.</summary>
    public ShadowGround? Ground { get; set; }

    /// <param name="view">From where.</param>
    /// <param name="layers">What the camera sees.</param>
    /// <param name="height">In pixels.</param>
    public void Begin(in CameraView view, uint layers, int height)
    {
        View = view;
        rows = height;
        Layers = layers;
        Ground = null;
        items.Clear();
        places.Clear();
        quads.Clear();
        Plates.Begin();
    }

    /// <summary>How many rows of pixels something covers that stands at a place and is so many metres high.</summary>
    public float RowsOf(float metres, Vector3 place) => metres / MathF.Max(View.HeightAt(place), 0.01f) * rows;

    public void Add(Material material, PropertySet? overrides, Mesh mesh, int part, in Matrix4x4 placed, bool castsShadow)
    {
        if (material.Faces != Faces.None) items.Add(new Item(material, overrides, mesh.Part(part), placed, castsShadow));
    }

    /// <summary>Flat pieces whose corners are already in the world; fill them in at once.</summary>
    public Span<MeshVertex> AddQuads(Material material, PropertySet? overrides, int count, Vector3 middle)
    {
        var corners = quads.Take(ref count, out int first);
        if (count > 0) items.Add(new Item(material, overrides, null, Matrix4x4.CreateTranslation(middle), false) { FirstQuad = first, Quads = count });
        return corners;
    }

    public void Add(Material material, PropertySet? overrides, ISelfDrawn drawn, Vector3 middle, bool castsShadow)
    {
        if (material.Faces != Faces.None)
            items.Add(new Item(material, overrides, null, Matrix4x4.CreateTranslation(middle), castsShadow) { SelfDrawn = drawn });
    }

    public void Draw()
    {
        foreach (var item in items) item.SelfDrawn?.Prepare(View);
        Sort();
        for (int i = 0; i < items.Count; i++) places.Add(items[order[i]].IsFlat ? Matrix4x4.Identity : items[order[i]].Placed);
        places.Upload();
        quads.Upload();

        brush.Begin(View);
        bool shadowsDrawn = false;
        int stage = 0;
        for (int at = 0; at < items.Count;)
        {
            var item = items[order[at]];
            if (!shadowsDrawn && item.Material.Queue >= ShadowsBefore)
            {
                DrawShadows();
                shadowsDrawn = true;
            }

            int next = item.Material.Queue < RenderQueue.Opaque ? 0 : item.Material.Queue < RenderQueue.People ? 1 : 2;
            if (next != stage) Painters.Start();
            stage = next;

            int count = 1;
            while (at + count < items.Count && item.GoesWith(items[order[at + count]])) count++;
            brush.Take(item.Material, item.Overrides);
            DrawItems(item, at, count);
            at += count;
        }

        if (!shadowsDrawn) DrawShadows();
        brush.End();
        foreach (var item in items) item.SelfDrawn?.Finish();
    }

    private void DrawItems(in Item item, int first, int count, bool asShadow = false)
    {
        if (item.SelfDrawn is { } drawn) drawn.Draw(brush.Program, asShadow);
        else if (item.Mesh is { } mesh) mesh.Draw(places, first, count);
        else quads.Draw(places, first, item.FirstQuad, item.Quads);
    }

    private void DrawShadows()
    {
        if (Ground is not { } ground || !RenderQuality.Shadows || !brush.HasSun) return;
        float most = RenderQuality.ShadowDistance * RenderQuality.ShadowDistance;
        for (int at = 0; at < items.Count;)
        {
            var item = items[order[at]];
            int count = 1;
            while (at + count < items.Count && item.GoesWith(items[order[at + count]])) count++;
            if (item.CastsShadow && (item.SelfDrawn is not null || Vector3.DistanceSquared(item.Placed.Translation, View.Eye) < most))
            {
                brush.TakeForShadow(item.Material, ground);
                DrawItems(item, at, count, asShadow: true);
            }

            at += count;
        }
    }

    private void Sort()
    {
        if (keys.Length < items.Count)
        {
            keys = new ulong[items.Count * 2];
            order = new int[items.Count * 2];
        }

        for (int i = 0; i < items.Count; i++)
        {
            var item = items[i];
            ulong rest;
            if (item.Material.Blending == Blending.Opaque)
            {
                rest = ((ulong)item.Material.Number << 24) | (uint)(item.Mesh?.Number ?? 0);
            }
            else
            {
                // Farther first; the bits of a positive float sort like the number itself.
                float distance = Vector3.DistanceSquared(item.Placed.Translation, View.Eye);
                rest = ((ulong)~BitConverter.SingleToUInt32Bits(distance) << 16) | (uint)(i & 0xFFFF);
            }

            keys[i] = ((ulong)item.Material.Queue << 48) | (rest & 0xFFFF_FFFF_FFFF);
            order[i] = i;
        }

        Array.Sort(keys, order, 0, items.Count);
    }

    private readonly record struct Item(Material Material, PropertySet? Overrides, GpuMesh? Mesh, Matrix4x4 Placed, bool CastsShadow)
    {
        public int FirstQuad { get; init; }

        public int Quads { get; init; }

        public ISelfDrawn? SelfDrawn { get; init; }

        public bool IsFlat => Mesh is null;

        /// <summary>Whether another is the same but for its place, and can be drawn in the same call.</summary>
        public bool GoesWith(in Item other) => Mesh is not null && Mesh == other.Mesh && Material == other.Material
            && Overrides is null && other.Overrides is null && CastsShadow == other.CastsShadow;
    }
}

/// <summary>Something that knows itself how it is drawn.</summary>
internal interface ISelfDrawn
{
    /// <summary>Once for each picture, when everything that will be seen is known.</summary>
    void Prepare(in CameraView view);

    /// <summary>Draws with a shader that is ready; again with another one for the shadow.</summary>
    void Draw(ShaderProgram program, bool asShadow);

    /// <summary>The picture is done.</summary>
    void Finish() { }
}

/// <summary>The material that shadows are painted with and the height at which they lie.</summary>
internal readonly record struct ShadowGround(Material Material, PropertySet? Overrides, float Height);
