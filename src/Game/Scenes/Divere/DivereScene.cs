using Whistlemark.Art.Stadium;
using Whistlemark.Match;

namespace Whistlemark.Scenes.Divere;

/// <summary>The match scene. Each half is a load of its own.</summary>
public static class DivereScene
{
    public static readonly SceneDefinition Definition = new("Divere", static _ => Build()) { Prepare = GroundPart.Prepare };

    private static void Build()
    {
        var ground = GroundPart.Build();
        SoundPart.Build();
        SolidsPart.Build();
        var ball = MatchBall.Place(Pitch.KickOffSpot, onSnow: MatchDataTransfer.SelectedWeather == WeatherMode.Snow);
        var sides = PlayersPart.Build(ball);
        KeepersPart.Build(ball, sides, ground.Marks);
        var teams = TeamsPart.Build(ball, sides, ground.Marks);
        var cast = new Cast(sides, BenchesPart.Build(ground.Places), OfficialsPart.Build(ball));
        var referee = cast.Officials.Referee;
        var cameras = CamerasPart.Build(referee, ball.Owner, teams);
        var hud = ScreensPart.Build(cameras);
        var controls = ControlsPart.Build(referee, cameras, hud);
        var (review, fourthOfficial) = RefereeingPart.Build(ground, ball, teams, cast, controls, hud);
        TeamScreensPart.Build(teams, fourthOfficial, hud);
        DialoguePart.Build(referee, controls, teams, review, hud);
        KitCheckPart.Build(hud);
        var lineUps = new SceneObject("Line-ups");
        lineUps.Add<MatchSceneCheck>();
        lineUps.Add<TeamSetup>();
    }
}
