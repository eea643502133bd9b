using System.Numerics;

namespace Whistlemark.Engine.Rendering;

/// <summary>One body's own copy of a mesh, whose corners follow the weights of its blend shapes.</summary>
internal sealed class BentMesh(Mesh model, IReadOnlyList<BlendShape> shapes)
{
    private readonly Vector3[] places = model.CornerPlaces();
    private readonly float[] shown = new float[shapes.Count];

    public Mesh Mesh { get; } = model.CopyToBend();

    public void Follow(ReadOnlySpan<float> weights)
    {
        if (weights.SequenceEqual(shown)) return;
        weights.CopyTo(shown);
        var bent = new Vector3[places.Length];
        for (int i = 0; i < bent.Length; i++)
        {
            bent[i] = places[i];
            for (int shape = 0; shape < shown.Length; shape++)
                if (shown[shape] != 0f) bent[i] += shapes[shape].Move(places[i]) * shown[shape];
        }

        Mesh.MoveCorners(bent);
    }
}
