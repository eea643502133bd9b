using Whistlemark.Engine.Animation;
using static Whistlemark.Engine.Animation.Condition;
using static Whistlemark.Engine.Animation.ParameterType;

namespace Whistlemark.Art.Animation;

/// <summary>What the actors of the older match can do. They hold a slide or a fall for as long as that match expects.</summary>
internal static class VeteranMoves
{
    public static AnimatorController BuildPlayer()
    {
        var controller = new AnimatorController("Older player").With(Bool, "IsRunning", "IsWalking", "IsKicking")
            .With(Trigger, "Slide", "Celebrate", "ThrowIn", "CornerIdle", "Fall", "Fall1", "Fall2", "Fall3");
        var body = controller.AddLayer("Base Layer");
        var run = body.Add("Locomotion", People.MeasuredLocomotion(controller), startsAnywhere: true);
        var kick = body.Add("Kick", Motions.Get("Corner Kick"));
        run.Then(kick, 0.05f, after: 0f, On("IsKicking"));
        kick.Then(run, 0.2f, after: 0.8f, Off("IsKicking"));
        Play("Slide", "Long Slide Tackle");
        Play("Celebrate", "Arms Up");
        Play("ThrowIn", "Quick Throw In");
        Play("CornerIdle", "Corner Idle");
        // Down for ten seconds: the falls of eight, taken slowly.
        Play("Fall", "Flat Fall", speed: 0.8f);
        Play("Fall1", "Soccer Trip", speed: 0.8f);
        Play("Fall2", "Flat Fall Left", speed: 0.8f);
        Play("Fall3", "Soccer Trip Left", speed: 0.8f);
        People.AddKickingLeg(controller);
        return controller;

        void Play(string trigger, string motion, float speed = 1f) =>
            body.FromAnyTo(body.Add(trigger, Motions.Get(motion), speed).Then(run, 0.2f), 0.08f, Pulled(trigger));
    }

    public static AnimatorController BuildKeeper()
    {
        var controller = new AnimatorController("Older goalkeeper").With(Bool, "IsCatching", "IsDropBallAndShoot");
        var body = controller.AddLayer("Base Layer");
        var run = body.Add("Locomotion", People.MeasuredLocomotion(controller, "Keeper Ready"));
        var catches = body.Add("Catch", Motions.Get("Catch"));
        var kicks = body.Add("Drop Kick", Motions.Get("Drop Kick"));
        run.Then(catches, 0.08f, after: 0f, On("IsCatching"));
        catches.Then(kicks, 0.15f, after: 0f, On("IsDropBallAndShoot"));
        catches.Then(run, 0.3f, after: 0f, Off("IsCatching"));
        run.Then(kicks, 0.15f, after: 0f, On("IsDropBallAndShoot"));
        kicks.Then(run, 0.2f, after: 1f, Off("IsDropBallAndShoot"));
        return controller;
    }

    public static AnimatorController BuildReferee()
    {
        var controller = new AnimatorController("Older referee").With(Bool, "IsRunning", "IsShowCard");
        var body = controller.AddLayer("Base Layer");
        body.Add("Locomotion", People.MeasuredLocomotion(controller));
        People.AddCardLayer(controller, withParameter: true);
        return controller;
    }
}
