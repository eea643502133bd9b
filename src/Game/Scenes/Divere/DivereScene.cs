using Whistlemark.Art.Stadium;
using Whistlemark.Engine.UI;
using Whistlemark.Match;

namespace Whistlemark.Scenes.Divere;

/// <summary>The match scene. Each half is a load of its own.</summary>
public static class DivereScene
{
    public static readonly SceneDefinition Definition = new("Divere", static _ => Build());

    private static void Build()
    {
        GroundPart.Build();
        var ball = MatchBall.Place(Pitch.KickOffSpot);
        PlayersPart.Build(ball);
        BenchesPart.Build();
        var referee = OfficialsPart.Build(ball);
        var cameras = CamerasPart.Build(referee);
        var screen = Canvas.Create("Controls").Transform;
        var lookField = screen.AddStretched("TouchField").Add(new FixedTouchField());
        ControlsPart.Build(referee, cameras, screen.AddRect("JoyStick", 24f, 92f, 160f, 160f, Corner.BottomLeft).Add(new JoyStick()), lookField);
        new SceneObject("Line-ups").Add<TeamSetup>();
    }
}
