using System.Numerics;
using Whistlemark.Art.Bodies;
using Whistlemark.Career;
using Whistlemark.Match;
using Whistlemark.Presentation;
using Whistlemark.Scenes.Divere;
using Whistlemark.Veterans;

namespace Whistlemark.Scenes.OldPitch;

/// <summary>The older match, with its own players, on its own ground. Each half is a load of its own.</summary>
public static class VeteransScene
{
    public const string Name = "Veterans";

    public static readonly SceneDefinition Definition = new(Name, static _ => Build()) { Prepare = Prepare };

    private static Task Prepare(IProgress<float> progress)
    {
        BodyModel.Prepare();
        progress.Report(0.5f);
        StadiumModel.Town.Prepare();
        progress.Report(1f);
        return Task.CompletedTask;
    }

    private static void Build()
    {
        MatchSelection.SelectFriendly(Name);
        new SceneObject("Scoreboard").Add(new TimerController { totalTime = DivereValues.MatchSeconds });
        FieldPart.Build();
        SoundPart.Build();
        var ball = MatchBall.Place(OldGround.KickOffSpot);
        ball.Transform.LocalScale = new Vector3(OldGround.BallScale);
        // Its kicks are speeds.
        ball.Mass = 1f;
        ball.Owner.Add<SoccerBall>();
        VeteransPart.Build(ball);
        var hud = MatchHud.Build();
        ResultScreen.Add(hud);
        LinesPart.Build(ball, hud);
        OfficialPart.Build(ball, hud);
        var rules = new SceneObject("Line-ups");
        rules.Add<InteractionManager>();
        rules.Add<MovePlayerTargets>();
        rules.Add(new TeamSetup { hasBenches = false });
    }
}
