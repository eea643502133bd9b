using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Physics;
using Whistlemark.Presentation;

namespace Whistlemark.Scenes.Divere;

/// <summary>What stops people, balls and cameras beyond the pitch: the stands, the boards, the benches and the tunnel.</summary>
internal static class SolidsPart
{
    private const float WallHeight = 1.7f, Thickness = 0.6f;

    /// <summary>The lower rows, which both stadiums have alike: how deep they are, and how steep in degrees.</summary>
    private const float RowsDepth = 16f, RowsSlope = 27f;

    /// <summary>The arena's round corners, as walls across them.</summary>
    private const float CornerCut = 5.4f, CornerLength = 12f;

    private static readonly Surface concrete = new(Bounce: 0.5f, Friction: 0.5f);
    private static readonly Surface crowd = new(Bounce: 0.25f, Friction: 0.7f);
    private static readonly Surface board = new(Bounce: 0.45f, Friction: 0.4f);

    public static void Build()
    {
        var solids = new SceneObject("Solids").At(Pitch.Centre);
        var half = StadiumModel.HalfSize;
        AddStand(solids, new(0f, 0f, half.Y), 0f, 2f * half.X);
        AddStand(solids, new(0f, 0f, -half.Y), 180f, 2f * half.X);
        AddStand(solids, new(half.X, 0f, 0f), 90f, 2f * half.Y);
        AddStand(solids, new(-half.X, 0f, 0f), -90f, 2f * half.Y);
        foreach (float x in (ReadOnlySpan<float>)[-1f, 1f])
        {
            foreach (float z in (ReadOnlySpan<float>)[-1f, 1f])
            {
                var outward = Vector3.Normalize(new Vector3(x, 0f, z));
                var corner = new Vector3(x * half.X, 0f, z * half.Y) - outward * CornerCut;
                AddStand(solids, corner, MathF.Atan2(x, z) * Rotations.ToDegrees, CornerLength);
            }
        }

        foreach (var (middle, yaw, length) in BoardsPart.Rows) Add(solids, "Boards", middle, yaw).Add(new BoxCollider
        {
            Center = new(0f, Pitchside.BoardHeight / 2f, 0.15f), Size = new(length, Pitchside.BoardHeight, 0.3f), Surface = board,
        });
        foreach (float side in (ReadOnlySpan<float>)[-1f, 1f])
        {
            var bench = new Vector3(PitchsidePart.ShelterX - Pitch.Centre.X, 0f, side * PitchsidePart.ShelterFromMiddle);
            var shelter = Add(solids, "Bench", bench, 0f);
            shelter.Add(new BoxCollider { Center = new(0.6f, 1.1f, 0f), Size = new(1.4f, 2.2f, Pitchside.ShelterLength), Surface = concrete });
            // Nobody squeezes in behind it: there is no room for a camera.
            foreach (float end in (ReadOnlySpan<float>)[-0.49f, 0.49f])
                shelter.Add(new BoxCollider { Center = new(1.8f, 1.1f, end * Pitchside.ShelterLength), Size = new(1f, 2.2f, 0.1f), Surface = concrete });
        }

        AddTunnel(Add(solids, "Tunnel", new(PitchsidePart.TunnelX - Pitch.Centre.X, 0f, 0f), 0f));
    }

    /// <summary>Its sides and its roof; the way in is free.</summary>
    private static void AddTunnel(SceneObject tunnel)
    {
        const float Half = Pitchside.TunnelHalfWidth, Height = Pitchside.TunnelHeight, Depth = Pitchside.TunnelDepth, Wall = 0.24f;
        foreach (float side in (ReadOnlySpan<float>)[-1f, 1f])
            tunnel.Add(new BoxCollider { Center = new(Depth / 2f, Height / 2f, (Half + Wall / 2f) * side), Size = new(Depth, Height, Wall), Surface = concrete });
        tunnel.Add(new BoxCollider { Center = new(Depth / 2f, Height + 0.1f, 0f), Size = new(Depth, 0.2f, 2f * (Half + Wall)), Surface = concrete });
    }

    private static void AddStand(SceneObject solids, Vector3 front, float yaw, float length)
    {
        Add(solids, "Front wall", front, yaw).Add(new BoxCollider
        {
            Center = new(0f, WallHeight / 2f, Thickness / 2f), Size = new(length, WallHeight, Thickness), Surface = concrete,
        });
        var rows = Add(solids, "Rows", front + Vector3.UnitY * WallHeight, yaw);
        rows.Transform.LocalRotation *= Rotations.Euler(-RowsSlope, 0f, 0f);
        rows.Add(new BoxCollider { Center = new(0f, -1f, RowsDepth / 2f), Size = new(length, 2f, RowsDepth), Surface = crowd });
    }

    private static SceneObject Add(SceneObject solids, string name, Vector3 place, float yaw)
    {
        var solid = new SceneObject(name, solids.Transform);
        solid.Transform.SetLocalPose(place, Rotations.Euler(0f, yaw, 0f));
        return solid;
    }
}
