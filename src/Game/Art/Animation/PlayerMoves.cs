using Whistlemark.Engine.Animation;
using static Whistlemark.Engine.Animation.Condition;
using static Whistlemark.Engine.Animation.ParameterType;

namespace Whistlemark.Art.Animation;

/// <summary>
/// All that a footballer can do. Outfield players, goalkeepers and substitutes share it, since any of them may become
/// another. What the game starts by name ends by itself and leads back to running.
/// </summary>
internal static class PlayerMoves
{
    /// <summary>Whoever gets this fast, whichever way, has something better to do than to finish a gesture.</summary>
    private const float RunsOff = 1f;

    private static readonly Condition[] runsOff = [Above("x", RunsOff), Below("x", -RunsOff), Above("y", RunsOff), Below("y", -RunsOff)];

    private static readonly string[] protests =
    [
        "Angry Gesture", "Blocking", "Clapping Upper Body", "Closing", "Dismissing Gesture", "Dwarf Idle", "Male Standing Pose", "Pointing Forward",
        "Restrain", "Shake Fist", "Shoulder Rubbing", "Standing Arguing", "Talking", "Waving", "Yelling",
    ];

    private static readonly string[] cardReactions =
    [
        "Clapping Upper Body", "Angry Gesture", "Dismissing Gesture", "Shake Fist", "Standing Arguing", "Waving", "Pointing Forward",
        "Yelling",
    ];

    public static AnimatorController Build()
    {
        var controller = new AnimatorController("Player")
            .With(new AnimatorParameter("x", Float, Easing: 0.09f)).With(new AnimatorParameter("y", Float, Easing: 0.09f))
            .With(Bool, "isRunning", "IsRunning", "shooting", "isYellowReact", "isAngry", "isDribbling", "hasBall", "keepsGoal")
            .With(Float, "MoveSpeed", "Speed", Dive.Far, Dive.High)
            .With(Trigger, "shoot", "isThrow", "slideTackle", "fallFlat", "isAngry", "celebrate", "sitDown")
            .With(Trigger, "DiveLeft", "DiveRight", "UpperDive", "BlockShot", "GoalkeeperScoop")
            .With(new AnimatorParameter("turn", Float, Easing: 0.12f, Movement.Turn))
            .With(new AnimatorParameter("movesAhead", Float, Easing: 0.09f, Movement.Ahead))
            .With(new AnimatorParameter("movesAside", Float, Easing: 0.09f, Movement.Aside));

        var body = controller.AddLayer("Base Layer");
        var run = body.Add("Dribble Blend Tree", People.Locomotion(controller, "x", "y", "turn"), startsAnywhere: true);
        AddWaiting(controller, body, run);
        AddBallPlay(body, run);
        AddFouls(body, run);
        AddInjuries(controller, body);
        AddGoalkeeping(controller, body, run);
        AddGoalReactions(body, run);

        var protest = controller.AddLayer("Protest Upper Body", BodyMask.UpperBody, weight: 0f);
        protest.Add("ProtestUpperBodyEmpty", Motions.Get("No Gesture"));
        foreach (string gesture in protests) protest.Add(gesture, Motions.Get(gesture));

        var react = controller.AddLayer("Yellow React Upper Body", BodyMask.UpperBody, weight: 0f);
        var calm = react.Add("YellowReactEmpty", Motions.Get("No Gesture"));
        foreach (string gesture in cardReactions) react.Add(gesture, Motions.Get(gesture));
        react.Add("Defeat", Motions.Get("Defeat Upper Body"));
        // For whoever only knows that he was booked, and not how he takes it.
        var booked = react.Add("Booked", Motions.Get("Angry Gesture"));
        calm.Then(booked, fade: 0.15f, after: 0f, On("isYellowReact"));
        booked.Then(calm, fade: 0.15f, after: 0f, Off("isYellowReact"));

        People.AddCardLayer(controller, withParameter: false);

        People.AddKickingLeg(controller);
        return controller;
    }

    private static void AddWaiting(AnimatorController controller, AnimatorLayer body, AnimatorState run)
    {
        // Substitutes who warm up are moved along by hand and tell no speeds.
        var warmUp = body.Add("Warm Up", People.Locomotion(controller, "movesAhead", "movesAside", "turn"), startsAnywhere: true);
        run.Then(warmUp, 0.2f, after: 0f, On("isRunning"), Below("x", 0.05f), Above("x", -0.05f), Below("y", 0.05f), Above("y", -0.05f));
        warmUp.Then(run, 0.2f, after: 0f, Off("isRunning"));
        warmUp.Then(run, 0.2f, after: 0f, Above("x", 0.05f));
        warmUp.Then(run, 0.2f, after: 0f, Below("x", -0.05f));
        warmUp.Then(run, 0.2f, after: 0f, Above("y", 0.05f));
        warmUp.Then(run, 0.2f, after: 0f, Below("y", -0.05f));

        // A keeper steps about without leaving his crouch, and straightens up only to run.
        const float Runs = 3f, Walks = 2.2f;
        var ready = body.Add("Keeper Ready", People.KeeperSteps(controller, "x", "y", "turn"), startsAnywhere: true);
        run.Then(ready, 0.35f, after: 0f, On("keepsGoal"), Off("shooting"), Below("x", Walks), Above("x", -Walks), Below("y", Walks), Above("y", -Walks));
        ready.Then(run, 0.25f, after: 0f, Above("x", Runs));
        ready.Then(run, 0.25f, after: 0f, Below("x", -Runs));
        ready.Then(run, 0.25f, after: 0f, Above("y", Runs));
        ready.Then(run, 0.25f, after: 0f, Below("y", -Runs));
        ready.Then(run, 0.15f, after: 0f, Off("keepsGoal"));
        ready.Then(run, 0.04f, after: 0f, On("shooting"));

        var sit = body.Add("Sit On Bench", Motions.Get("Sit On Bench"), startsAnywhere: true);
        body.FromAnyTo(sit, 0f, Pulled("sitDown"));
        sit.Then(run, 0.5f, after: 0f, On("isRunning"));
    }

    private static void AddBallPlay(AnimatorLayer body, AnimatorState run)
    {
        var pass = body.Add("Soccer Pass", Motions.Get("Pass"));
        run.Then(pass, 0.04f, after: 0f, On("shooting"));
        BreakOff(pass, run, 0.2f, after: 0.5f, Off("shooting"));
        pass.Then(run, 0.15f, after: 0.95f, Off("shooting"));

        var corner = body.Add("Soccer Pass New", Motions.Get("Corner Kick"));
        body.FromAnyTo(corner, 0.06f, Pulled("shoot"));
        BreakOff(corner, run, 0.2f, after: 0.5f);
        corner.Then(run, 0.2f);

        var throwIn = body.Add("Throw In", Motions.Get("Throw In"));
        body.FromAnyTo(throwIn, 0.12f, Pulled("isThrow"));
        BreakOff(throwIn, run, 0.2f, after: 0.85f);
        throwIn.Then(run, 0.2f);

        foreach (var (state, clip) in new[] { ("3D_jump_head", "Header"), ("3D_jump_insidehead", "Flick Header"), ("3D_diving_header", "Diving Header") })
            body.Add(state, Motions.Get(clip)).Then(run, 0.15f);

        BreakOff(body.Add("WallIdle", Motions.Get("Wall Stand"), startsAnywhere: true), run, 0.2f, after: 0f);
        body.Add("WallJump", Motions.Get("Wall Jump")).Then(run, 0.2f, after: 1.3f);
    }

    private static void AddFouls(AnimatorLayer body, AnimatorState run)
    {
        var tackle = body.Add("Soccer Tackle", Motions.Get("Slide Tackle")).Then(run, 0.15f);
        body.FromAnyTo(tackle, 0.06f, Pulled("slideTackle"));
        body.Add("Foul Sliding 1", Motions.Get("Long Slide")).Then(run, 0.15f);
        body.Add("Foul Tackle 1", Motions.Get("Studs Up")).Then(run, 0.15f);
        body.Add("Foul Tackle 2", Motions.Get("Hook And Shove")).Then(run, 0.15f);

        var fall = body.Add("Flat Fall", Motions.Get("Flat Fall")).Then(run, 0.25f);
        body.FromAnyTo(fall, 0.05f, Pulled("fallFlat"));
        foreach (string name in new[] { "Soccer Trip", "Hit On The Back", "Jogging Stumble" }) body.Add(name, Motions.Get(name)).Then(run, 0.25f);
        var standUp = body.Add("Hit To Side Of Body Standing Up", Motions.Get("Hit To Side Of Body Standing Up")).Then(run, 0.25f);
        body.Add("Hit To Side Of Body", Motions.Get("Hit To Side Of Body")).Then(standUp, 0.25f, after: 1.3f);

        // A look at the monitor may come between, and by then he is on his way.
        var angry = BreakOff(body.Add("Angry", Motions.Get("Angry")), run, 0.2f, after: 0.15f).Then(run, 0.2f);
        body.FromAnyTo(angry, 0.12f, Pulled("isAngry"));
    }

    /// <summary>The way through an injury is the game's to decide; nothing here goes on by itself.</summary>
    private static void AddInjuries(AnimatorController controller, AnimatorLayer body)
    {
        foreach (char group in "CDEG")
        {
            foreach (string step in new[] { "IdleInjured", "GoToKneelInjured", "IdleKneelInjured", "GoToSitInjured", "IdleSitInjured", "SitToIdleInjured" })
                body.Add(step + group, Motions.Get(step + group));
            body.Add("WalkInjured" + group,
                new Locomotion(controller, "x", "y", null, Motions.Get("IdleInjured" + group), null, [Motions.Get("WalkInjured" + group)]));
        }
    }

    private static void AddGoalkeeping(AnimatorController controller, AnimatorLayer body, AnimatorState run)
    {
        foreach (var (motion, trigger) in new (Motion, string)[]
            {
                (new Dive(controller, "Left"), "DiveLeft"), (new Dive(controller, "Right"), "DiveRight"), (Motions.Get("Upper Dive"), "UpperDive"),
                (new Dive(controller, Dive.Block, ["Block Low", "Block", "Block High"]), "BlockShot"),
            })
            body.FromAnyTo(body.Add(motion.Name, motion).Then(run, 0.2f), 0.05f, Pulled(trigger));
        body.FromAnyTo(body.Add("Goalkeeper Scoop", Motions.Get("Goalkeeper Scoop")).Then(run, 0.2f), 0.15f, Pulled("GoalkeeperScoop"));
    }

    private static void AddGoalReactions(AnimatorLayer body, AnimatorState run)
    {
        string[] dances =
        [
            "Hip Hop Dancing", "Hip Hop Dancing New", "Baseball Strike", "Cartwheel", "Fishing Cast", "Gangnam Style", "Gunplay",
            "Looking", "Mma Kick", "Samba Dancing",
        ];
        foreach (string name in dances.Concat(["Disappointed", "Sad Walk", "Wiping Sweat"]))
        {
            // Not at once: the run to the place of the party may still be in the legs.
            var state = BreakOff(body.Add(name, Motions.Get(name)), run, 0.3f, after: 0.15f).Then(run, 0.25f);
            if (name == dances[0]) body.FromAnyTo(state, 0.1f, Pulled("celebrate"));
        }
    }

    /// <summary>Leads back to running once so much of the state has been played and he runs.</summary>
    private static AnimatorState BreakOff(AnimatorState state, AnimatorState run, float fade, float after, params ReadOnlySpan<Condition> when)
    {
        foreach (var way in runsOff) state.Then(run, fade, after, [way, .. when]);
        return state;
    }
}
