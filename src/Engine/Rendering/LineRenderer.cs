using System.Numerics;

namespace Whistlemark.Engine.Rendering;

/// <summary>A ribbon through points in the world that always turns its width to the camera.</summary>
public class LineRenderer : Renderer
{
    public List<Vector3> Points { get; } = [];

    /// <summary>Metres, at the beginning and at the end.</summary>
    public float StartWidth { get; set; } = 0.1f;

    public float EndWidth { get; set; } = 0.1f;

    public Colour StartColour { get; set; } = Colour.White;

    public Colour EndColour { get; set; } = Colour.White;

    public bool Closed { get; set; }

    public override Bounds Bounds
    {
        get
        {
            if (Points.Count == 0) return Bounds.Around(Transform.Position, Vector3.Zero);
            var bounds = new Bounds(Points[0], Points[0]);
            foreach (var point in Points) bounds = bounds.With(new Bounds(point, point));
            return bounds;
        }
    }

    internal override void AddTo(Picture picture)
    {
        int pieces = Closed ? Points.Count : Points.Count - 1;
        if (pieces < 1) return;
        var corners = picture.AddQuads(SharedMaterial.OrNone() ?? WorldMaterials.Plain, OverridesOrNone, pieces, Bounds.Center);
        var eye = picture.View.Eye;
        for (int i = 0; i < pieces && i * 4 + 4 <= corners.Length; i++)
        {
            Write(corners[(i * 4)..], i, 0, 1);
            Write(corners[(i * 4 + 2)..], i + 1, 1, 0);
        }

        void Write(Span<MeshVertex> pair, int point, int left, int right)
        {
            float share = point / (float)pieces;
            var place = Points[point % Points.Count];
            var side = Side(point, eye) * (0.5f * (StartWidth + (EndWidth - StartWidth) * share));
            var (r, g, b, a) = Colour.Lerp(StartColour, EndColour, share).ToBytes();
            pair[left] = new MeshVertex { Position = place - side, Uv = new Vector2(share, 0f), R = r, G = g, B = b, A = a };
            pair[right] = new MeshVertex { Position = place + side, Uv = new Vector2(share, 1f), R = r, G = g, B = b, A = a };
        }
    }

    /// <summary>Across the line at a point, between the directions of both neighbours, so that bends stay closed.</summary>
    private Vector3 Side(int point, Vector3 eye)
    {
        int count = Points.Count;
        var before = Points[Closed ? (point + count - 1) % count : Math.Max(point - 1, 0)];
        var after = Points[Closed ? (point + 1) % count : Math.Min(point + 1, count - 1)];
        return Vector3.Cross(after - before, eye - Points[point % count]).NormalizedOrZero();
    }
}
