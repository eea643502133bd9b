using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Navigation;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Scenes.Divere;

/// <summary>The main side between the touchline and the stand: benches, tunnel, review monitor and the ways out.</summary>
internal static class PitchsidePart
{
    public const float ShelterX = 40.6f;
    public const float ShelterFromMiddle = 14f;
    public const float TunnelX = 41.2f;
    private const float BehindTunnel = TunnelX + Pitchside.TunnelDepth + 1.25f;

    private static readonly Vector3 monitorPlace = new(38.6f, Pitch.GroundHeight, Pitch.Centre.Z - 6.4f);

    public static PitchsidePlaces Build()
    {
        var solid = new Material("Pitchside", StadiumShaders.Structure);
        var glass = new Material("Glass") { Blending = Blending.Alpha, Faces = Faces.Both, Queue = RenderQueue.Transparent, WritesDepth = false };
        var shelter = new Mesh("Shelter", Pitchside.BuildShelter());
        foreach (var (name, z) in (ReadOnlySpan<(string, float)>)[("Home bench", -ShelterFromMiddle), ("Away bench", ShelterFromMiddle)])
        {
            var bench = new SceneObject(name).At(new(ShelterX, Pitch.GroundHeight, Pitch.Centre.Z + z));
            bench.Show(shelter, solid, glass);
            bench.Add(new NavigationObstacle { Center = new(0.6f, 1f, 0f), Size = new(1.4f, 2f, Pitchside.ShelterLength) });
        }

        var tunnel = new SceneObject("Tunnel").At(new(TunnelX, Pitch.GroundHeight, Pitch.Centre.Z));
        tunnel.Show(new Mesh("Tunnel", Pitchside.BuildTunnel()), solid);
        // Through the dark at its end: nobody vanishes before everybody's eyes.
        tunnel.Add<NavigationGround>().Walkable(TunnelX - 1f, Pitch.Centre.Z - 1f, BehindTunnel + 1f, Pitch.Centre.Z + 1f);
        var (monitor, before) = BuildMonitor(solid);

        // Who leaves goes to the tunnel's mouth and then out of sight.
        var mouth = new SceneObject("exitGatePoint").Tagged("exitGate").At(new(39.8f, Pitch.GroundHeight, Pitch.Centre.Z), 90f);
        var outside = new SceneObject("outSidePoint").Tagged("OutSidePoint").At(new(BehindTunnel, Pitch.GroundHeight, Pitch.Centre.Z), 90f);
        return new PitchsidePlaces(mouth, outside, monitor, before);
    }

    private static (SceneObject Monitor, SceneObject Before) BuildMonitor(Material solid)
    {
        var monitor = new SceneObject("VAR").At(monitorPlace);
        monitor.Show(new Mesh("Monitor", Pitchside.BuildMonitor()), solid,
            new Material("Monitor screen", StadiumShaders.Led) { Colour = Colour.Hex("#62CAFF") });
        monitor.Add(new BoxCollider { Center = new(0f, 0.9f, 0f), Size = new(0.7f, 1.8f, 1.3f) });
        monitor.Add(new NavigationObstacle { Center = new(0f, 0.9f, 0f), Size = new(0.7f, 1.8f, 1.3f) });
        return (monitor, new SceneObject("Monitor point").At(monitorPlace - Vector3.UnitX * 1.3f, 90f));
    }
}
