using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Rendering;
using Whistlemark.Match;
using Whistlemark.Presentation;

namespace Whistlemark.Scenes.Divere;

/// <summary>The stadium's screen, which also carries the match clock. Its front looks back along its object's forward.</summary>
internal static class ScoreboardPart
{
    private const float Width = 13f, Height = 4.55f;

    /// <summary>Hanging from the arena's roof over the home end. In the old ground it stands on the opposite roof.</summary>
    public static SceneObject Build()
    {
        var board = new SceneObject("Scoreboard").At(new(0f, 28.2f, Pitch.Centre.Z + StadiumModel.HalfSize.Y + 8.4f));
        board.Add(new TimerController { totalTime = DivereValues.MatchSeconds });

        var casing = new MeshData();
        casing.AddBox(new(0f, 0f, 0.35f), new(Width + 0.5f, Height + 0.5f, 0.6f), Colour.Hex("#20262E"));
        foreach (float side in (ReadOnlySpan<float>)[-0.35f, 0.35f])
            casing.AddTube(new(side * Width, Height / 2f, 0.4f), new(side * Width, Height / 2f + 1.2f, 0.9f), 0.09f, Colour.Hex("#59636E"), sides: 5);
        new SceneObject("Case", board.Transform).Show(new Mesh("Scoreboard case", casing),
            new Material("Scoreboard case", StadiumShaders.Structure) { Queue = Lamps.GlareQueue + 1 });

        var picture = new MeshData();
        float x = Width / 2f, y = Height / 2f;
        picture.AddQuad(new(x, -y, 0f), new(-x, -y, 0f), new(-x, y, 0f), new(x, y, 0f), Colour.White, Vector2.One, Vector2.Zero);
        var screen = new SceneObject("Screen", board.Transform);
        screen.Show(new Mesh("Scoreboard", picture));
        screen.Add<ScoreboardScreen>();
        return board;
    }
}
