using Whistlemark.Engine.Animation;
using static Whistlemark.Engine.Animation.Condition;
using static Whistlemark.Engine.Animation.ParameterType;

namespace Whistlemark.Art.Animation;

/// <summary>What the referee, his assistants and the fourth official can do.</summary>
internal static class OfficialMoves
{
    public static AnimatorController BuildReferee()
    {
        var controller = WithSpeeds(new AnimatorController("Referee"))
            .With(Bool, "IsRunning", "jumping", "shooting", "IsShowCard").With(Trigger, "whistle", "point", "pointRight", "pointLeft", "pointAtSpot", "advantage");
        var body = controller.AddLayer("Base Layer");
        var run = body.Add("Locomotion", People.Locomotion(controller, "x", "y", "turn"));
        var jump = body.Add("Jump", Motions.Get("Jump"));
        run.Then(jump, 0.06f, after: 0f, On("jumping"));
        jump.Then(run, 0.15f, after: 0f, Off("jumping"));
        var kick = body.Add("Kick", Motions.Get("Pass"));
        run.Then(kick, 0.04f, after: 0f, On("shooting"));
        kick.Then(run, 0.15f, after: 0.7f, Off("shooting"));

        AddSignals(controller, ("Whistle", "whistle"), ("Point", "point"), ("Point Right", "pointRight"), ("Point Left", "pointLeft"),
            ("Point At Spot", "pointAtSpot"), ("Advantage", "advantage"));
        var protest = controller.AddLayer("Protest Upper Body", BodyMask.UpperBody, weight: 0f);
        protest.Add("ProtestUpperBodyEmpty", Motions.Get("No Gesture"));
        protest.Add("Shake Fist", Motions.Get("Dismissing Gesture"));
        People.AddCardLayer(controller, withParameter: true);
        return controller;
    }

    public static AnimatorController BuildAssistant()
    {
        var controller = WithSpeeds(new AnimatorController("Assistant referee")).With(Bool, "isRunning")
            .With(Trigger, "flagUp", "flagRight", "flagLeft", "flagCornerRight", "flagCornerLeft", "flagGoalKick");
        controller.AddLayer("Base Layer").Add("Locomotion", People.Locomotion(controller, "x", "y", "turn"));
        controller.AddLayer("Flag Arm", BodyMask.RightArm).Add("Flag Down", Motions.Get("Flag Down"));
        AddSignals(controller, ("Flag Up", "flagUp"), ("Flag Right", "flagRight"), ("Flag Left", "flagLeft"),
            ("Flag Corner Right", "flagCornerRight"), ("Flag Corner Left", "flagCornerLeft"), ("Flag Goal Kick", "flagGoalKick"));
        return controller;
    }

    public static AnimatorController BuildFourthOfficial()
    {
        var controller = new AnimatorController("Fourth official").With(Trigger, "RaiseBoard");
        var body = controller.AddLayer("Base Layer");
        var stand = body.Add("Locomotion", People.MeasuredLocomotion(controller));
        body.FromAnyTo(body.Add("Raise Board", Motions.Get("Raise Board")).Then(stand, 0.3f), 0.2f, Pulled("RaiseBoard"));
        return controller;
    }

    /// <summary>Signals of the arms, each by its own trigger, that end by themselves.</summary>
    private static void AddSignals(AnimatorController controller, params (string Motion, string Trigger)[] signals)
    {
        var layer = controller.AddLayer("Signals Upper Body", BodyMask.UpperBody);
        var none = layer.Add("No Signal", Motions.Get("No Gesture"));
        foreach (var (motion, trigger) in signals)
            layer.FromAnyTo(layer.Add(motion, Motions.Get(motion)).Then(none, 0.2f, after: 0.95f), 0.1f, Pulled(trigger));
    }

    private static AnimatorController WithSpeeds(AnimatorController controller) => controller
        .With(new AnimatorParameter("x", Float, Easing: 0.09f)).With(new AnimatorParameter("y", Float, Easing: 0.09f))
        .With(new AnimatorParameter("turn", Float, Easing: 0.12f, Movement.Turn));
}
