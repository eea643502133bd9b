using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Scenes.Divere;

/// <summary>One of the two stadiums with everything that belongs to it: stands, crowd, boards, lamps and great flags.</summary>
internal static class StadiumPart
{
    private static readonly Mesh banner = new("Banner", Pitchside.BuildCloth(36f, 13f, 24, 6));
    private static readonly Mesh standFlag = new("Stand flag", Pitchside.BuildCloth(15f, 9f, 12, 5));
    private static readonly Material plainCloth = new("Cloth", StadiumShaders.Banner) { Faces = Faces.Both };

    /// <param name="model">The stands.</param>
    /// <param name="flagPlace">Where flags lie over the seats of the main side: behind the front wall and above the ground.</param>
    /// <param name="flagLean">How far they lean back, as the rows do.</param>
    public static SceneObject Build(StadiumModel model, Vector2 flagPlace, float flagLean)
    {
        var stadium = new SceneObject(model.Name);
        stadium.Transform.Position = new Vector3(0f, Pitch.GroundHeight, 0f);
        model.BuildBelow(stadium);
        BoardsPart.BuildBelow(stadium);

        BuildLamps(stadium, model);
        if (model == StadiumModel.Arena) BoardsPart.BuildRibbon(stadium);

        // It rises out of the ground behind the wall of the home end.
        var teamFlag = new SceneObject("TeamFlag", stadium.Transform);
        teamFlag.Transform.LocalPosition = new Vector3(0f, 0f, Pitch.Centre.Z + StadiumModel.HalfSize.Y + 0.9f);
        var choreography = new SceneObject("choreographyflag", teamFlag.Transform);
        choreography.Transform.LocalPosition = new Vector3(0f, -17f, 0f);
        BuildCloth(choreography, banner, new Vector2(36f, 13f));

        var standFlags = new SceneObject("TeamTribunFlag", stadium.Transform);
        foreach (var (name, z) in (ReadOnlySpan<(string, float)>)[("homeTeamFlag", 20f), ("awayTeamFlag", -20f)])
        {
            var flag = new SceneObject(name, standFlags.Transform);
            flag.Transform.LocalPosition = new Vector3(StadiumModel.HalfSize.X + flagPlace.X, flagPlace.Y, Pitch.Centre.Z + z);
            flag.Transform.LocalRotation = Rotations.Euler(flagLean, 90f, 0f);
            BuildCloth(flag, standFlag, new Vector2(15f, 9f));
        }

        return stadium;
    }

    private static void BuildLamps(SceneObject stadium, StadiumModel model)
    {
        var lamps = new SceneObject("Floodlights", stadium.Transform);
        int number = 1;
        foreach (var (place, width) in model.LampPlaces)
        {
            var lamp = new SceneObject($"Floodlight {number++}", lamps.Transform);
            lamp.Transform.LocalPosition = place;
            lamp.Transform.Rotation = Rotations.Look(Pitch.Centre - lamp.Transform.Position);
            lamp.Transform.LocalScale = new Vector3(width);
            lamp.Show(Lamps.Panel, Lamps.Lit);
        }
    }

    private static void BuildCloth(SceneObject flag, Mesh mesh, Vector2 size)
    {
        var cloth = new SceneObject("Cloth", flag.Transform);
        cloth.Transform.LocalPosition = new Vector3(-size.X / 2f, size.Y / 2f, 0f);
        cloth.Show(mesh, plainCloth);
    }
}
