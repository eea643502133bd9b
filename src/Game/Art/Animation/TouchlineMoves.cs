using Whistlemark.Engine.Animation;
using static Whistlemark.Engine.Animation.Condition;
using static Whistlemark.Engine.Animation.ParameterType;

namespace Whistlemark.Art.Animation;

/// <summary>What medics and coaches can do.</summary>
internal static class TouchlineMoves
{
    public static AnimatorController BuildMedic()
    {
        var controller = new AnimatorController("Medic").With(Float, "MoveSpeed")
            .With(Trigger, "PlayKneelingDown", "PlayHoldingDown", "PlayHealDropping");
        var body = controller.AddLayer("Base Layer");
        body.Add("MedicLocomotion", People.MeasuredLocomotion(controller), startsAnywhere: true);
        // Each treatment holds its last pose until the next one, or until the medic walks off.
        foreach (string name in new[] { "Kneeling Down", "Holding Down", "Heal Dropping" })
            body.FromAnyTo(body.Add(name, Motions.Get(name)), 0.15f, Pulled("Play" + name.Replace(" ", "")));
        return controller;
    }

    public static AnimatorController BuildCoach()
    {
        var controller = new AnimatorController("Coach").With(Bool, "IsWalking", "IsWalkingLeft")
            .With(Trigger, "Dismissing", "Defeat", "Angry", "Disappointed", "Yelling", "ReactToPlayer");
        var body = controller.AddLayer("Base Layer");
        var stand = body.Add("Stand", People.MeasuredLocomotion(controller, "Coach Stand"), startsAnywhere: true);
        foreach (string trigger in new[] { "Dismissing", "Defeat", "Angry", "Disappointed", "Yelling" }) React(trigger, "Coach " + trigger);
        React("ReactToPlayer", "Coach Instructs");
        return controller;

        void React(string trigger, string motion) =>
            body.FromAnyTo(body.Add(trigger, Motions.Get(motion)).Then(stand, 0.35f), 0.25f, Pulled(trigger));
    }
}
