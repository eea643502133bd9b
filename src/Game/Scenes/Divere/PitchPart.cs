using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Navigation;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Presentation;

namespace Whistlemark.Scenes.Divere;

/// <summary>The grass and what is fixed to it: goals, corner flags, marks, and the ground on which people walk.</summary>
internal static class PitchPart
{
    /// <summary>As far as the boards; people and the ball cast shadows on no other ground.</summary>
    public static readonly Vector2 GrassHalfSize = new(40.6f, 59.4f);

    private static readonly Material paint = new("Goal frame", StadiumShaders.Structure);
    private static readonly Material net = new("Goal net", StadiumShaders.Net)
    {
        Blending = Blending.Alpha, Faces = Faces.Both, Queue = RenderQueue.Transparent, WritesDepth = false,
    };

    private static readonly Mesh frameMesh = new("Goal frame", Goal.BuildFrame());
    private static readonly Mesh netMesh = new("Goal net", Goal.BuildNet());
    private static readonly Mesh poleMesh = new("Corner pole", Pitchside.BuildPole());
    private static readonly Mesh clothMesh = new("Corner flag", Pitchside.BuildCloth(0.46f, 0.34f, 8, 4));

    public static Renderer Build()
    {
        var grass = BuildGrass();
        BuildWalkableGround();
        BuildGoal("Goal A", Pitch.GoalLineA, facing: 1f);
        BuildGoal("Goal B", Pitch.GoalLineB, facing: -1f);
        BuildCornerFlags();
        BuildMarks();
        return grass;
    }

    private static MeshRenderer BuildGrass()
    {
        var lawn = new SceneObject("Grass").OnLayer(MatchLayers.Grass).At(Pitch.Centre);
        lawn.Add(new GroundCollider());
        var shape = new MeshData();
        var (x, z) = (GrassHalfSize.X, GrassHalfSize.Y);
        shape.AddQuad(new(-x, 0f, -z), new(-x, 0f, z), new(x, 0f, z), new(x, 0f, -z), Colour.White);
        var renderer = lawn.Show(new Mesh("Grass", shape), new Material("Grass", StadiumShaders.Grass) { Queue = RenderQueue.Ground });
        renderer.CatchesShadows = true;
        return renderer;
    }

    /// <summary>Everything between the stands, and the tunnel.</summary>
    private static void BuildWalkableGround()
    {
        new SceneObject("Walkable ground").At(new Vector3(0f, Pitch.GroundHeight, 0f)).Add(new NavigationGround()
            .Walkable(-39.6f, Pitch.GoalLineA - 4.1f, 39.6f, Pitch.GoalLineB + 4.1f)
            .Walkable(39f, Pitch.Centre.Z - 2f, 44f, Pitch.Centre.Z + 2f));
    }

    private static void BuildGoal(string name, float line, float facing)
    {
        var goal = new SceneObject(name).At(Pitch.Centre.WithZ(line), facing > 0f ? 0f : 180f);
        goal.Show(frameMesh, paint).CastsShadow = true;

        const float PostRadius = Goal.PostRadius, Depth = 2f, Panel = 0.1f;
        const float Side = Pitch.GoalWidth / 2f + PostRadius, Height = Pitch.GoalHeight + PostRadius;
        var metal = new Surface(0.70f, 0.3f);
        foreach (float side in (ReadOnlySpan<float>)[-Side, Side])
        {
            goal.Add(new CapsuleCollider { Center = new(side, Height / 2f, 0f), Radius = PostRadius, Height = Height + PostRadius * 2f, Surface = metal });
        }

        new SceneObject("Crossbar", goal.Transform).OnLayer(MatchLayers.Crossbar)
            .Add(new CapsuleCollider { Center = new(0f, Height, 0f), Axis = Vector3.UnitX, Radius = PostRadius, Height = Side * 2f, Surface = metal });

        var nets = new SceneObject("Net", goal.Transform).OnLayer(MatchLayers.BallLimits);
        nets.Show(netMesh, net);
        var cords = new Surface(0.05f, 0.8f);
        AddPanel(new(0f, Height / 2f, -Depth - Panel / 2f), new(Side * 2f, Height, Panel));
        AddPanel(new(0f, Height + Panel / 2f, -Depth / 2f), new(Side * 2f, Panel, Depth));
        AddPanel(new(-Side - Panel / 2f, Height / 2f, -Depth / 2f), new(Panel, Height, Depth));
        AddPanel(new(Side + Panel / 2f, Height / 2f, -Depth / 2f), new(Panel, Height, Depth));

        void AddPanel(Vector3 centre, Vector3 size) => nets.Add(new BoxCollider { Center = centre, Size = size, Surface = cords });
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

    /// <summary>Places that the game asks for by name. Their heights are those of a ball that rests there.</summary>
    private static void BuildMarks()
    {
        const float Behind = 0.95f;
        new SceneObject("goalTeamA").At(new(0f, Pitch.GroundHeight, Pitch.GoalLineA - Behind));
        new SceneObject("goalTeamB").At(new(0f, Pitch.GroundHeight, Pitch.GoalLineB + Behind), 180f);
        new SceneObject("goalACenter").At(new(0f, Pitch.RestingBallHeight, Pitch.GoalLineA));
        new SceneObject("goalBCenter").At(new(0f, Pitch.RestingBallHeight, Pitch.GoalLineB), 180f);
        new SceneObject("centerSpot").At(Pitch.KickOffSpot);
        new SceneObject("homePenaltySpot").At(new(0f, Pitch.RestingBallHeight, Pitch.GoalLineA + Pitch.PenaltyMarkDistance));
        new SceneObject("awayPenaltySpot").At(new(0f, Pitch.RestingBallHeight, Pitch.GoalLineB - Pitch.PenaltyMarkDistance), 180f);
    }
}
