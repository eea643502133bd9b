using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.UI;
using Whistlemark.Match;

namespace Whistlemark.Scenes.Divere;

/// <summary>The match scene. Each half is a load of its own.</summary>
public static class DivereScene
{
    public static readonly SceneDefinition Definition = new("Divere", static _ => Build(StadiumModel.Arena));
    public static readonly SceneDefinition TownView = new("DivereTown", static _ => Build(StadiumModel.Town));

    private static void Build(StadiumModel model)
    {
        PitchPart.Build();
        FloorPart.Build();
        StadiumPart.Build(model, model == StadiumModel.Arena ? new Vector2(21f, 18.2f) : new Vector2(8f, 7f), 54f);
        PitchsidePart.Build();
        SkyPart.Build();

        var ball = MatchBall.Place(Pitch.KickOffSpot);
        PlayersPart.Build(ball);
        BenchesPart.Build();
        var referee = OfficialsPart.Build(ball);
        var cameras = CamerasPart.Build(referee);
        var screen = Canvas.Create("Controls").Transform;
        var lookField = screen.AddStretched("TouchField").Add(new FixedTouchField());
        ControlsPart.Build(referee, cameras, screen.AddRect("JoyStick", 24f, 92f, 160f, 160f, Corner.BottomLeft).Add(new JoyStick()), lookField);
        new SceneObject("Line-ups").Add<TeamSetup>();
        new SceneObject("Air").Add(new Atmosphere { Roof = model.Opening });
    }
}
