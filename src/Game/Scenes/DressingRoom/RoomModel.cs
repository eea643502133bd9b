using System.Numerics;
using Whistlemark.Art.Ball;
using Whistlemark.Engine.Rendering;
using Whistlemark.Scenes.Divere;

namespace Whistlemark.Scenes.DressingRoom;

/// <summary>
/// The referee's dressing room: lockers, a bench, one lamp. Nothing moves in it, so its light is painted on once.
/// </summary>
internal static class RoomModel
{
    /// <summary>Those who sit are placed this far before the wall; the motion leads them back to the bench.</summary>
    public const float BenchFront = -2.4f;

    private const float LockerWidth = 1.02f, LockerHeight = 2.35f, Depth = 0.55f;
    private static readonly Vector3 lamp = new(0.9f, 3.1f, -1.7f);
    private static readonly Colour steel = Colour.Hex("#5F8A7C"), edge = Colour.Hex("#3A5750"), dark = Colour.Hex("#0C1114");
    private static readonly Colour wood = Colour.Hex("#C07A3C"), floor = Colour.Hex("#46585A"), wall = Colour.Hex("#33464A");

    public static void Build()
    {
        var room = new MeshData();
        AddPanel(room, new(-7f, 0f, -4f), new(14f, 0f, 0f), new(0f, 0f, 4.6f), floor);
        AddPanel(room, new(-7f, 0f, 0.6f), new(14f, 0f, 0f), new(0f, 4f, 0f), wall);
        for (int i = -4; i <= 4; i++) AddLocker(room, i * (LockerWidth + 0.05f), isOpen: i == 1);
        AddBench(room);
        Light(room);
        new SceneObject("Room").Show(new Mesh("Dressing room", room), new Material("Dressing room", ShaderProgram.Unlit) { Faces = Faces.Both });

        HangingShirt.Build(new Vector3(LockerWidth + 0.05f, 1.62f, 0.12f));

        var ball = new SceneObject("Ball").At(new Vector3(0.62f, 0.57f, -1.05f));
        ball.Transform.LocalScale = new Vector3(0.13f);
        ball.Add(new MeshRenderer { Mesh = BallModel.Mesh, SharedMaterial = BallModel.Leather });
        var light = new SceneObject("Lamp");
        light.Transform.Rotation = Rotations.Look(-lamp + new Vector3(0.6f, 0.6f, -1f));
        light.Add(new Light { Colour = new(1.75f, 1.62f, 1.32f) });
        light.Add(new Atmosphere { SkyLight = new(0.30f, 0.36f, 0.38f), GroundLight = new(0.22f, 0.17f, 0.11f), Fog = false });

        var camera = new SceneObject("Camera").At(new Vector3(Engine.UI.ScreenSpace.RightToLeft ? 2.1f : -0.35f, 0.88f, -6.4f));
        camera.Add(new Camera { FieldOfView = 33f, Background = dark });
        camera.Add<Engine.Audio.AudioListener>();
    }

    private static void AddLocker(MeshData room, float x, bool isOpen)
    {
        float left = x - LockerWidth / 2f;
        AddPanel(room, new(left, 0.1f, 0f), new(0f, 0f, Depth), new(0f, LockerHeight, 0f), edge);
        AddPanel(room, new(left + LockerWidth, 0.1f, Depth), new(0f, 0f, -Depth), new(0f, LockerHeight, 0f), edge);
        AddPanel(room, new(left, 0.1f + LockerHeight, 0f), new(LockerWidth, 0f, 0f), new(0f, 0f, Depth), edge);
        if (isOpen)
        {
            AddPanel(room, new(left, 0.1f, Depth - 0.05f), new(LockerWidth, 0f, 0f), new(0f, LockerHeight, 0f), Colour.Hex("#3A3326"));
            return;
        }

        AddPanel(room, new(left + 0.03f, 0.13f, 0f), new(LockerWidth - 0.06f, 0f, 0f), new(0f, LockerHeight - 0.06f, 0f), steel);
        for (int slot = 0; slot < 4; slot++) room.AddBox(new(x, 2.28f - slot * 0.07f, -0.005f), new(0.5f, 0.025f, 0.02f), dark);
        room.AddBox(new(x + 0.4f, 1.3f, -0.02f), new(0.035f, 0.16f, 0.04f), Colour.Hex("#D8DCCB"));
    }

    private static void AddBench(MeshData room)
    {
        AddPanel(room, new(-7f, 0.44f, -1.3f), new(14f, 0f, 0f), new(0f, 0f, 0.5f), wood);
        AddPanel(room, new(-7f, 0.35f, -1.3f), new(14f, 0f, 0f), new(0f, 0.09f, 0f), wood);
        for (int leg = -3; leg <= 3; leg++) room.AddBox(new(leg * 2.1f + 0.9f, 0.17f, -1.05f), new(0.12f, 0.34f, 0.36f), Colour.Hex("#5A3A1E"));
        // A bag that nobody has room for below.
        room.AddBox(new(2.3f, LockerHeight + 0.27f, 0.2f), new(0.62f, 0.32f, 0.34f), Colour.Hex("#4A525C"));
        room.AddBox(new(2.3f, LockerHeight + 0.30f, 0.2f), new(0.63f, 0.05f, 0.35f), Colour.Hex("#FF7A1A"));
        room.AddBox(new(-0.55f, 0.465f, -1.05f), new(0.3f, 0.04f, 0.16f), Colour.Hex("#7FB48A"));
        room.AddBox(new(-0.78f, 0.455f, -1.1f), new(0.3f, 0.03f, 0.16f), Colour.Hex("#B9CDB8"));
    }

    /// <summary>A flat piece in small squares, so that the light on it can change softly.</summary>
    private static void AddPanel(MeshData room, Vector3 corner, Vector3 across, Vector3 up, Colour colour)
    {
        const float square = 0.16f;
        int columns = Math.Max(1, (int)(across.Length() / square)), rows = Math.Max(1, (int)(up.Length() / square));
        Vector3 right = across / columns, above = up / rows;
        for (int row = 0; row < rows; row++)
        {
            for (int column = 0; column < columns; column++)
            {
                var at = corner + right * column + above * row;
                room.AddQuad(at, at + right, at + right + above, at + above, colour);
            }
        }
    }

    /// <summary>Paints the lamp's light on everything: near things and those that face it are bright.</summary>
    private static void Light(MeshData room)
    {
        for (int i = 0; i < room.Vertices.Count; i++)
        {
            var vertex = room.Vertices[i];
            var way = lamp - vertex.Position;
            float distance = way.Length(), facing = MathF.Abs(Vector3.Dot(way / distance, vertex.Normal));
            // The shade round the lamp leaves the edges of the room in the dark.
            float cone = Scalars.SmoothStep(0f, 1f, (way.Y / distance + 0.06f) / 0.72f);
            float light = 0.08f + cone * (0.35f + 0.65f * facing) * 6.2f / (1f + distance * distance * 0.55f);
            (vertex.R, vertex.G, vertex.B) = (Lit(vertex.R, light * 1.02f), Lit(vertex.G, light), Lit(vertex.B, light * 0.9f));
            room.Vertices[i] = vertex;
        }

        static byte Lit(byte part, float light) => (byte)MathF.Min(255f, part * light);
    }
}
