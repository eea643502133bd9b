using Whistlemark.Art.Stadium;
using Whistlemark.Match;

namespace Whistlemark.Scenes.Divere;

/// <summary>The match scene. Each half is a load of its own.</summary>
public static class DivereScene
{
    public static readonly SceneDefinition Definition = new("Divere", static _ => Build()) { Prepare = GroundPart.Prepare };

    private static void Build()
    {
        GroundPart.Build();
        SoundPart.Build();
        SolidsPart.Build();
        var ball = MatchBall.Place(Pitch.KickOffSpot);
        PlayersPart.Build(ball);
        KeepersPart.Build(ball);
        var teams = TeamsPart.Build(ball);
        BenchesPart.Build();
        var referee = OfficialsPart.Build(ball);
        var cameras = CamerasPart.Build(referee, ball.Owner);
        var hud = ScreensPart.Build(cameras);
        var router = ControlsPart.Build(referee, cameras, hud);
        RefereeingPart.Build(ball, teams, referee, cameras, router, hud);
        TeamScreensPart.Build(teams, hud);
        DialoguePart.Build(referee, cameras, router, teams, hud);
        KitCheckPart.Build(hud);
        var lineUps = new SceneObject("Line-ups");
        lineUps.Add<MatchSceneCheck>();
        lineUps.Add<TeamSetup>();
    }
}
