using System.Numerics;
using Whistlemark.Art.Sounds;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Rendering;
using Whistlemark.Presentation;

namespace Whistlemark.Scenes.Divere;

/// <summary>Sun, floodlights, sky and air, rain and snow, and the component that chooses among them.</summary>
internal static class SkyPart
{
    private const float NightLamp = 0.36f;

    /// <summary>Makes the air first: stadiums tell it where the sun comes in.</summary>
    public static Atmosphere BuildAir() => new SceneObject("Air").Add(new Atmosphere());

    public static MatchSceneWeather Build(Atmosphere air, Renderer grass, FloorPart floors)
    {
        var sky = new SceneObject("Sky");
        return sky.Add(new MatchSceneWeather
        {
            air = air,
            grassRenderer = grass,
            grassSnowMaterial = new Material("GrassSnow", StadiumShaders.SnowyGrass) { Queue = RenderQueue.Ground },
            fieldRenderer = floors.Apron,
            dayMaterial = new Material(floors.Apron.SharedMaterial!) { Name = "Apron by day" },
            nightMaterial = new Material(floors.Apron.SharedMaterial!) { Name = "Apron by night", Colour = Colour.Hex("#46703F") },
            stadiumGroundRenderer = floors.Yard,
            stadiumGroundSnowMaterial = new Material(floors.Yard.SharedMaterial!) { Name = "Yard under snow", Shader = StadiumShaders.SnowyFloor },
            stadiumGround2Renderer = floors.Country,
            stadiumGround2SnowMaterial = new Material(floors.Country.SharedMaterial!) { Name = "Country under snow", Shader = StadiumShaders.SnowyFloor },
            skyRenderer = BuildDome(sky),
            daySkybox = Skies.Day,
            nightSkybox = Skies.Night,
            lampMaterial = Lamps.Lit,
            glow = sky.Add(new Glow()),
            sun = BuildSun(sky),
            fieldLight = BuildFloodlights(sky),
            rainFX = BuildRain(sky),
            snowFX = BuildSnow(sky),
            rainAmbience = sky.Add(new AudioSource { Clip = GameSounds.Rain, Loop = true, Volume = 0.35f }),
            // Hills and houses must still be seen behind the old ground.
            dayFogColor = new Colour(0.56f, 0.70f, 0.86f),
            dayFogStart = 40f,
            dayFogEnd = 950f,
            nightFogEnd = 700f,
        });
    }

    public static MeshRenderer BuildDome(SceneObject sky)
    {
        const int Around = 24, Down = 16;
        var dome = new MeshData();
        dome.AddSphere(Vector3.Zero, 300f, Colour.White, Around, Down);
        // The ground hides what lies below the horizon, but with smooth edges it would be painted all the same.
        int seen = (Down / 2 + 1) * Around * 6;
        dome.Indices.RemoveRange(seen, dome.Indices.Count - seen);
        var renderer = new SceneObject("Dome", sky.Transform).Show(new Mesh("Sky", dome), Skies.Day);
        renderer.LocalBounds = Bounds.Around(Vector3.Zero, new Vector3(5000f));
        return renderer;
    }

    private static Light BuildSun(SceneObject sky)
    {
        var sun = new SceneObject("Sun", sky.Transform);
        sun.Transform.Rotation = Rotations.Look(new Vector3(0.60f, -0.62f, -0.50f));
        return sun.Add(new Light { Kind = LightKind.Sun });
    }

    /// <summary>One for each corner, so that everybody has four soft shadows. The first carries the others.</summary>
    public static Light BuildFloodlights(SceneObject sky)
    {
        Light? first = null;
        foreach (var corner in (ReadOnlySpan<Vector3>)[new(50f, 58f, 68f), new(-50f, 58f, -68f), new(-50f, 58f, 68f), new(50f, 58f, -68f)])
        {
            var lamp = new SceneObject("Floodlight", first?.Transform ?? sky.Transform);
            lamp.Transform.Position = Pitch.Centre + corner;
            var light = lamp.Add(new Light { Kind = LightKind.Floodlight, Colour = new Vector3(0.97f, 1f, 1.04f) * NightLamp });
            first ??= light;
        }

        first!.Owner.SetActive(false);
        return first;
    }

    private static SceneObject BuildRain(SceneObject sky)
    {
        var rain = new SceneObject("Rain", sky.Transform);
        rain.Add(new ParticleEmitter
        {
            SurroundsCamera = true, Volume = new Vector3(22f, 13f, 22f), Velocity = new Vector3(1.5f, -15f, 0.8f),
            VelocitySpread = new Vector3(0.4f, 1.5f, 0.4f),
            Lifetime = 1f, RateOverTime = 2000f, MaxParticles = 2000, Size = new Vector2(0.013f, 0.75f), Colour = new Colour(0.85f, 0.90f, 0.96f, 0.50f),
        });
        PitchPart.BuildWater(rain);
        rain.SetActive(false);
        return rain;
    }

    private static SceneObject BuildSnow(SceneObject sky)
    {
        var snow = new SceneObject("Snow", sky.Transform);
        snow.Add(new ParticleEmitter
        {
            SurroundsCamera = true, Volume = new Vector3(20f, 11f, 20f), Velocity = new Vector3(0.5f, -1.6f, 0.3f),
            VelocitySpread = new Vector3(0.4f, 0.5f, 0.4f),
            Sway = 0.25f, Lifetime = 8f, RateOverTime = 250f, MaxParticles = 2000, Size = new Vector2(0.045f, 0.045f),
            Colour = new Colour(0.97f, 0.98f, 1f, 0.9f),
        });
        snow.SetActive(false);
        return snow;
    }
}
