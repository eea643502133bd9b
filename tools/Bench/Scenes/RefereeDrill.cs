using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Match;
using Whistlemark.Scenes.Divere;

namespace Whistlemark.Bench.Scenes;

/// <summary>The referee alone on the pitch with a ball before his feet, sixteen metres from a goal.</summary>
public static class RefereeDrill
{
    public static readonly SceneDefinition Definition = new("RefereeDrill", static _ =>
    {
        GroundPart.Build();
        SolidsPart.Build();
        var ball = MatchBall.Place(new Vector3(0f, Pitch.RestingBallHeight, Pitch.GoalLineB - 16f));
        var referee = OfficialsPart.Build(ball).Referee;
        referee.At(new Vector3(0f, Pitch.GroundHeight, Pitch.GoalLineB - 17.2f));
        var cameras = CamerasPart.Build(referee, ball.Owner);
        ControlsPart.Build(referee, cameras, ScreensPart.Build(cameras));
    });
}
