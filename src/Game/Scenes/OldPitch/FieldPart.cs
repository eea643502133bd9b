using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Match;
using Whistlemark.Presentation;
using Whistlemark.Scenes.Divere;
using Whistlemark.Veterans;

namespace Whistlemark.Scenes.OldPitch;

/// <summary>The old pitch in the middle of the town, under a clear sky.</summary>
internal static class FieldPart
{
    private const float WallHeight = 12f;

    /// <summary>From today's pitch, round which the town was built.</summary>
    private static readonly Vector3 moved = OldGround.Centre - Pitch.Centre;

    public static void Build()
    {
        MatchLayers.Define();
        var ground = new SceneObject("Old pitch") { Layer = MatchLayers.Grass }.At(Vector3.UnitY * OldGround.GroundHeight);
        ground.Add(new GroundCollider { Surface = BallSurfaces.Grass });
        BuildGrass(ground);
        PitchPart.ShowGoal(PitchGround.BuildGoal(ground, "Low goal frame", new Vector3(OldGround.Centre.X, 0f, OldGround.LowLine), 0f));
        PitchPart.ShowGoal(PitchGround.BuildGoal(ground, "High goal frame", new Vector3(OldGround.Centre.X, 0f, OldGround.HighLine), 180f));
        BuildTown();
        BuildWalls();
    }

    private static void BuildGrass(SceneObject ground)
    {
        var grass = new SceneObject("Grass", ground.Transform).At(OldGround.Centre);
        grass.Show(PitchPart.Lawn, new Material("Old grass", StadiumShaders.OldGrass) { Queue = RenderQueue.Ground }).CatchesShadows = true;
    }

    private static void BuildTown()
    {
        var opening = StadiumModel.Town.Opening;
        new SceneObject("Air").Add(new Atmosphere { Roof = opening with { Centre = opening.Centre + new Vector2(moved.X, moved.Z) } });
        SkyPart.BuildDome(new SceneObject("Sky"));
        var floors = FloorPart.Build();
        foreach (var floor in (ReadOnlySpan<MeshRenderer>)[floors.Apron, floors.Yard, floors.Country]) floor.Transform.Position += moved;
        var town = new SceneObject("Town");
        StadiumModel.Town.BuildBelow(town);
        StadiumSelector.DressCrowd(town);
        town.Transform.Position = moved.WithY(OldGround.GroundHeight);
    }

    /// <summary>Round the stands, so that neither the ball nor the referee gets among the people.</summary>
    private static void BuildWalls()
    {
        var half = StadiumModel.HalfSize;
        foreach (float side in (ReadOnlySpan<float>)[-1f, 1f])
        {
            AddWall(new(side * (half.X + 0.5f), 0f, 0f), new(1f, WallHeight, 2f * half.Y));
            AddWall(new(0f, 0f, side * (half.Y + 0.5f)), new(2f * half.X, WallHeight, 1f));
        }

        static void AddWall(Vector3 fromMiddle, Vector3 size)
        {
            var place = OldGround.Centre + fromMiddle + Vector3.UnitY * (WallHeight / 2f);
            new SceneObject("Wall").At(place).Add(new BoxCollider { Size = size, Surface = BallSurfaces.Net });
        }
    }
}
