using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Rendering;
using Whistlemark.Match;
using Whistlemark.Presentation;

namespace Whistlemark.Scenes.Divere;

/// <summary>The grass and what is fixed to it: goals, corner flags and the marks that the game asks for.</summary>
internal static class PitchPart
{
    /// <summary>As far as the boards; people and the ball cast shadows on no other ground.</summary>
    public static readonly Vector2 GrassHalfSize = new(40.6f, 59.4f);

    /// <summary>Flat, with its middle at the origin.</summary>
    public static readonly Mesh Lawn = new("Grass", BuildLawn());

    private static readonly Material paint = new("Goal frame", StadiumShaders.Structure);
    private static readonly Material net = new("Goal net", StadiumShaders.Net)
    {
        Blending = Blending.Alpha, Faces = Faces.Both, Queue = RenderQueue.Transparent, WritesDepth = false,
    };

    private static readonly Material water = new("Water", StadiumShaders.Water)
    {
        Blending = Blending.Alpha, Queue = RenderQueue.Ground + 2, WritesDepth = false,
    };

    private static readonly Mesh frameMesh = new("Goal frame", Goal.BuildFrame());
    private static readonly Mesh netMesh = new("Goal net", Goal.BuildNet());
    private static readonly Mesh poleMesh = new("Corner pole", Pitchside.BuildPole());
    private static readonly Mesh clothMesh = new("Corner flag", Pitchside.BuildCloth(0.46f, 0.34f, 8, 4));

    public static (Renderer Grass, PitchMarks Marks) Build()
    {
        var (ground, goalA, goalB) = PitchGround.Build();
        var grass = BuildGrass(ground);
        ShowGoal(goalA);
        ShowGoal(goalB);
        BuildCornerFlags();
        return (grass, BuildMarks());
    }

    private static MeshRenderer BuildGrass(SceneObject ground)
    {
        var grass = new SceneObject("Grass", ground.Transform) { Layer = MatchLayers.Grass }.At(Pitch.Centre);
        var renderer = grass.Show(Lawn, new Material("Grass", StadiumShaders.Grass) { Queue = RenderQueue.Ground });
        renderer.CatchesShadows = true;
        return renderer;
    }

    /// <summary>What rain leaves on the grass, a finger's breadth above it. Low does without: it covers half the picture once more.</summary>
    public static void BuildWater(SceneObject rain)
    {
        if (RenderQuality.CoarseTextures) return;
        new SceneObject("Water", rain.Transform).At(Pitch.Centre + Vector3.UnitY * 0.012f).Show(Lawn, water);
    }

    private static MeshData BuildLawn()
    {
        var shape = new MeshData();
        var (x, z) = (GrassHalfSize.X, GrassHalfSize.Y);
        shape.AddQuad(new(-x, 0f, -z), new(-x, 0f, z), new(x, 0f, z), new(x, 0f, -z), Colour.White);
        return shape;
    }

    public static void ShowGoal(SceneObject goal)
    {
        new SceneObject("Posts and bar", goal.Transform).Show(frameMesh, paint).CastsShadow = true;
        new SceneObject("Cords", goal.Transform).Show(netMesh, net);
    }

    private static void BuildCornerFlags()
    {
        var cloth = new Material("Corner flag", StadiumShaders.Flag) { Colour = Colour.Hex("#FF7A1A"), Faces = Faces.Both };
        int number = 1;
        foreach (float z in (ReadOnlySpan<float>)[Pitch.GoalLineA, Pitch.GoalLineB])
        {
            foreach (float x in (ReadOnlySpan<float>)[Pitch.Left, Pitch.Right])
            {
                var pole = new SceneObject($"Corner flag {number++}").At(new Vector3(x, Pitch.GroundHeight, z), 24f);
                pole.Show(poleMesh, paint).CastsShadow = true;
                var flag = new SceneObject("Cloth", pole.Transform);
                flag.Transform.LocalPosition = new Vector3(0.02f, Pitchside.CornerFlagHeight - 0.04f, 0f);
                flag.Show(clothMesh, cloth);
                flag.Add<CornerFlagWaveController>();
            }
        }
    }

    /// <summary>Places that line-ups and restarts also ask for by name. Their heights are those of a ball that rests there.</summary>
    private static PitchMarks BuildMarks()
    {
        const float Behind = 0.95f;
        return new PitchMarks(
            GoalA: Mark("goalTeamA", Pitch.GoalLineA - Behind, Pitch.GroundHeight),
            GoalB: Mark("goalTeamB", Pitch.GoalLineB + Behind, Pitch.GroundHeight, 180f),
            GoalLineA: Mark("goalACenter", Pitch.GoalLineA, Pitch.RestingBallHeight),
            GoalLineB: Mark("goalBCenter", Pitch.GoalLineB, Pitch.RestingBallHeight, 180f),
            CentreSpot: new SceneObject("centerSpot").At(Pitch.KickOffSpot),
            PenaltySpotA: Mark("homePenaltySpot", Pitch.GoalLineA + Pitch.PenaltyMarkDistance, Pitch.RestingBallHeight),
            PenaltySpotB: Mark("awayPenaltySpot", Pitch.GoalLineB - Pitch.PenaltyMarkDistance, Pitch.RestingBallHeight, 180f));

        static SceneObject Mark(string name, float along, float height, float yaw = 0f) => new SceneObject(name).At(new(0f, height, along), yaw);
    }
}
