using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Rendering;
using Whistlemark.Presentation;

namespace Whistlemark.Scenes.Divere;

/// <summary>The two stadiums with everything that belongs to them: stands, crowd, boards, lamps and great flags.</summary>
internal static class StadiumPart
{
    private static readonly Mesh banner = new("Banner", Pitchside.BuildCloth(36f, 13f, 24, 6));
    private static readonly Mesh standFlag = new("Stand flag", Pitchside.BuildCloth(15f, 9f, 12, 5));
    private static readonly Material plainCloth = new("Cloth", StadiumShaders.Banner) { Faces = Faces.Both };

    /// <summary>Both stadiums, of which one stands there in a match, and who chooses and dresses it.</summary>
    public static StadiumSelector Build(Atmosphere air, Renderer grass, SceneObject scoreboard)
    {
        // The flags lie over the seats of the main side, leaning back as the rows do.
        var town = Build(StadiumModel.Town, air, flagPlace: new Vector2(8f, 7.5f), flagLean: 58f, bannerShare: 0.84f);
        var arena = Build(StadiumModel.Arena, air, flagPlace: new Vector2(21f, 18.6f), flagLean: 54f);
        return new SceneObject("Stadium selector").Add(new StadiumSelector
        {
            stadiumTypeA = town, stadiumTypeB = arena, scoreboard = scoreboard, grassRenderer = grass, grassNormalMaps = [.. MowingPatterns.All],
            homeTeamPresentations = [.. Clubs.All.Select(static club => new HomeTeamPresentation
            {
                teamName = club.Name, paletteIndex = club.Palette, choreographyMaterials = Banners.Of(club),
            })],
            worldCupCountryFlagMaterials = [.. NationFlags.All.Select(static flag => new TeamFlagMaterial(flag.Key, flag.Value))],
        });
    }

    private static SceneObject Build(StadiumModel model, Atmosphere air, Vector2 flagPlace, float flagLean, float bannerShare = 1f)
    {
        var stadium = new SceneObject(model.Name);
        stadium.Transform.Position = new Vector3(0f, Pitch.GroundHeight, 0f);
        stadium.Add(new StadiumRoof { Air = air, Opening = model.Opening });
        model.BuildBelow(stadium);
        BoardsPart.BuildBelow(stadium);

        BuildLamps(stadium, model);
        if (model == StadiumModel.Arena) BoardsPart.BuildRibbon(stadium);

        // It rises behind the wall of the main stand, which the referee faces when he waits for the kick-off.
        var teamFlag = new SceneObject("TeamFlag", stadium.Transform);
        teamFlag.Transform.LocalPosition = new Vector3(StadiumModel.HalfSize.X + 0.9f, 0f, Pitch.Centre.Z);
        teamFlag.Transform.LocalRotation = Rotations.Euler(0f, 90f, 0f);
        BuildFlares(teamFlag);
        var choreography = new SceneObject("choreographyflag", teamFlag.Transform);
        choreography.Transform.LocalPosition = new Vector3(0f, -17f, 0f);
        // Where the roof is low, a smaller one that doesn't stand over it.
        BuildCloth(choreography, banner, new Vector2(36f, 13f), bannerShare);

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

    /// <summary>Torches on both sides of the banner, each with its smoke.</summary>
    private static void BuildFlares(SceneObject teamFlag)
    {
        var flares = new SceneObject("Flares", teamFlag.Transform);
        foreach (float x in (ReadOnlySpan<float>)[-31f, -26f, -21.5f, 21.5f, 26f, 31f])
        {
            var torch = new SceneObject("Torch", flares.Transform);
            torch.Transform.LocalPosition = new Vector3(x, 3.4f, 1.6f);
            torch.Add(new ParticleEmitter
            {
                PlaysAtOnce = false, RateOverTime = 24f, MaxParticles = 6, Lifetime = 0.18f, Velocity = new Vector3(0f, 2f, 0f), Volume = new Vector3(0.15f),
                Size = new Vector2(4.6f, 4.6f), Colour = new Colour(1f, 0.40f, 0.26f, 0.75f), SharedMaterial = Lamps.Halo, RandomSeed = (uint)(x + 50f),
            });
            torch.Add(new ParticleEmitter
            {
                PlaysAtOnce = false, RateOverTime = 3f, MaxParticles = 18, Lifetime = 6f, Velocity = new Vector3(-0.3f, 1.5f, -0.8f),
                VelocitySpread = new Vector3(0.5f, 0.4f, 0.3f),
                Size = new Vector2(2.4f, 2.4f), Growth = 2.6f, Fades = true, RandomSeed = (uint)(x + 90f),
            });
        }

        flares.Add(new Flares());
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

    /// <summary>A cloth that is smaller than its mesh hangs down as far.</summary>
    private static void BuildCloth(SceneObject flag, Mesh mesh, Vector2 size, float share = 1f)
    {
        var cloth = new SceneObject("Cloth", flag.Transform);
        cloth.Transform.LocalPosition = new Vector3(-size.X / 2f * share, size.Y * (share - 0.5f), 0f);
        cloth.Transform.LocalScale = new Vector3(share);
        cloth.Show(mesh, plainCloth);
    }
}
