using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Rendering;
using Whistlemark.Presentation;

namespace Whistlemark.Scenes.Divere;

/// <summary>The floors round the grass, each a frame round the one before.</summary>
internal sealed class FloorPart
{
    private const float Sunk = 0.02f;

    private FloorPart()
    {
        var concrete = StadiumModel.HalfSize + new Vector2(1f);
        Apron = BuildFrame("Apron", PitchPart.GrassHalfSize, concrete, new Material("Apron", StadiumShaders.Floor) { Colour = Colour.Hex("#4E7A44") });
        Yard = BuildFrame("Yard", concrete, new Vector2(68f, 88f),
            new Material("Yard", StadiumShaders.Floor) { Colour = Colour.Hex("#8F9093"), ["_OpenAir"] = 1f });
        Country = BuildFrame("Country", new Vector2(68f, 88f), new Vector2(420f),
            new Material("Country", StadiumShaders.Floor) { Colour = Colour.Hex("#8A9A6C"), ["_OpenAir"] = 1f });
    }

    /// <summary>Between the grass and the walls.</summary>
    public MeshRenderer Apron { get; }

    /// <summary>Below the stands and in the open corners.</summary>
    public MeshRenderer Yard { get; }

    /// <summary>Everything beyond, as far as the hills.</summary>
    public MeshRenderer Country { get; }

    public static FloorPart Build() => new();

    private static MeshRenderer BuildFrame(string name, Vector2 inner, Vector2 outer, Material material)
    {
        var shape = new MeshData();
        AddSlab(-outer.X, inner.Y, outer.X, outer.Y);
        AddSlab(-outer.X, -outer.Y, outer.X, -inner.Y);
        AddSlab(inner.X, -inner.Y, outer.X, inner.Y);
        AddSlab(-outer.X, -inner.Y, -inner.X, inner.Y);
        material.Queue = RenderQueue.Ground;
        return new SceneObject(name).At(Pitch.Centre - Vector3.UnitY * Sunk).Show(new Mesh(name, shape), material);

        void AddSlab(float x1, float z1, float x2, float z2) =>
            shape.AddQuad(new(x1, 0f, z1), new(x1, 0f, z2), new(x2, 0f, z2), new(x2, 0f, z1), Colour.White);
    }
}
