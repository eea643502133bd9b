/*
 * Holds the motions of players, officials, medics and coaches to what the game counts on. Some
 * tests compare controllers and clips with the tables at the top, or sample clips directly,
 * without a scene. The others take a runner from AddRunner, set his parameters, step the runtime
 * and measure his bones or ask for his state. AddRunner starts the runtime and loads the stage, so
 * it has to come before the first step. Speeds are in metres a second, with sixty steps to the
 * second.
 */
using System.Numerics;
using Whistlemark.Art.Animation;
using Whistlemark.Bench;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using static Whistlemark.Engine.Animation.ParameterType;

namespace Whistlemark.Tests.Art;

/// <summary>The game asks for motions by name and goes on quietly when there is none; here a missing one is loud.</summary>
public sealed class PeopleTests
{
    /// <summary>
    /// Static fields are filled in the order they are written, so this list and the next must stay
    /// above the table of states, which reads both.
    /// </summary>
    private static readonly string[] protests =
    [
        "Angry Gesture", "Blocking", "Closing", "Dismissing Gesture", "Dwarf Idle", "Male Standing Pose", "Pointing Forward", "Restrain",
        "Shake Fist", "Shoulder Rubbing", "Standing Arguing", "Talking", "Waving", "Yelling", "ProtestUpperBodyEmpty",
    ];

    /// <summary>
    /// The table of states adds the letters C, D, E and G to each of these, as in "WalkInjuredC",
    /// so the seven names stand for 28 states.
    /// </summary>
    private static readonly string[] injuries =
    [
        "IdleInjured", "GoToKneelInjured", "IdleKneelInjured", "GoToSitInjured", "IdleSitInjured", "SitToIdleInjured", "WalkInjured",
    ];

    /// <summary>Who needs which states on which layer.</summary>
    private static readonly (AnimatorController Person, string Layer, string[] States)[] states =
    [
        (People.Player, "Base Layer",
        [
            "Dribble Blend Tree", "Soccer Pass", "Soccer Pass New", "Soccer Tackle", "Foul Sliding 1", "Foul Tackle 1", "Foul Tackle 2",
            "Flat Fall", "Soccer Trip", "Hit On The Back", "Jogging Stumble", "Hit To Side Of Body", "Hit To Side Of Body Standing Up",
            "3D_jump_head", "3D_jump_insidehead", "3D_diving_header", "WallIdle", "WallJump", "Angry", "Left Dive", "Right Dive",
            "Upper Dive", "Goalkeeper Scoop", "Hip Hop Dancing", "Hip Hop Dancing New", "Baseball Strike", "Cartwheel", "Fishing Cast",
            "Gangnam Style", "Gunplay", "Looking", "Mma Kick", "Samba Dancing", "Disappointed", "Sad Walk", "Wiping Sweat",
            .. injuries.SelectMany(static step => "CDEG".Select(group => step + group)),
        ]),
        (People.Player, "Protest Upper Body", protests),
        (People.Player, "Yellow React Upper Body",
        [
            "Clapping Upper Body", "Angry Gesture", "Dismissing Gesture", "Shake Fist", "Standing Arguing", "Waving", "Pointing Forward",
            "Yelling", "Defeat", "YellowReactEmpty",
        ]),
        (People.Player, "Card Show Upper Body", []),
        (People.Referee, "Protest Upper Body", ["Shake Fist", "ProtestUpperBodyEmpty"]),
        (People.Referee, "Card Show Upper Body", ["Picking Up Object Upper Body"]),
        (People.Medic, "Base Layer", ["MedicLocomotion", "Kneeling Down", "Holding Down", "Heal Dropping"]),
    ];

    /// <summary>
    /// Name and type are looked up together. The player needs "isAngry" both as a Bool and as a
    /// Trigger, and "isRunning" beside "IsRunning", so neither the type nor the capitals may be
    /// dropped.
    /// </summary>
    private static readonly (AnimatorController Person, ParameterType Type, string[] Names)[] parameters =
    [
        (People.Player, Float, ["x", "y", "MoveSpeed", "Speed"]),
        (People.Player, Bool, ["isRunning", "IsRunning", "shooting", "isYellowReact", "isAngry", "isDribbling", "hasBall"]),
        (People.Player, Trigger,
        [
            "shoot", "isThrow", "slideTackle", "fallFlat", "isAngry", "celebrate", "DiveLeft", "DiveRight", "UpperDive", "GoalkeeperScoop",
        ]),
        (People.Referee, Float, ["x", "y"]),
        (People.Referee, Bool, ["IsRunning", "jumping", "shooting", "IsShowCard"]),
        (People.Assistant, Float, ["x", "y"]),
        (People.Assistant, Bool, ["isRunning"]),
        (People.FourthOfficial, Trigger, ["RaiseBoard"]),
        (People.Medic, Float, ["MoveSpeed"]),
        (People.Medic, Trigger, ["PlayKneelingDown", "PlayHoldingDown", "PlayHealDropping"]),
        (People.Coach, Trigger, ["Dismissing", "Defeat", "Angry", "Disappointed", "Yelling", "ReactToPlayer"]),
        (People.Coach, Bool, ["IsWalking", "IsWalkingLeft"]),
        (People.Veteran, Bool, ["IsRunning", "IsWalking", "IsKicking"]),
        (People.Veteran, Trigger, ["Slide", "Celebrate", "ThrowIn", "CornerIdle", "Fall", "Fall1", "Fall2", "Fall3"]),
        (People.VeteranKeeper, Bool, ["IsCatching", "IsDropBallAndShoot"]),
        (People.VeteranReferee, Bool, ["IsShowCard"]),
    ];

    /// <summary>Seconds within which the game waits for a motion, or for which it counts on one.</summary>
    public static TheoryData<string, float, float> Lengths => new()
    {
        { "Slide Tackle", 0.9f, 1.4f }, { "Long Slide", 0.9f, 1.4f }, { "Studs Up", 0.9f, 1.4f }, { "Hook And Shove", 0.9f, 1.4f },
        { "Flat Fall", 7.9f, 8.1f }, { "Soccer Trip", 7.9f, 8.1f }, { "Hit On The Back", 2f, 3.5f }, { "Jogging Stumble", 2f, 3.5f },
        { "Hit To Side Of Body", 2f, 4.5f }, { "Hit To Side Of Body Standing Up", 1.8f, 2f },
        { "Corner Kick", 1f, 2f }, { "Throw In", 1.5f, 2f }, { "Right Dive", 1f, 2.5f }, { "Upper Dive", 1f, 2.5f }, { "Angry", 1f, 2f },
        { "Raise Board", 18.5f, 20f }, { "Coach Defeat", 10.4f, 10.6f }, { "Show Card", 1.2f, 4f },
        { "Kneeling Down", 1f, 9.9f }, { "Holding Down", 1f, 9.9f }, { "Heal Dropping", 1f, 9.9f },
        { "GoToKneelInjuredC", 0.5f, 4.9f }, { "GoToSitInjuredD", 0.5f, 4.9f }, { "SitToIdleInjuredE", 0.5f, 4.9f },
        { "Long Slide Tackle", 3f, 3f }, { "Corner Idle", 3.5f, 3.5f }, { "Arms Up", 2f, 2f }, { "Catch", 2.1f, 2.1f },
    };

    /// <summary>
    /// Taken from the motions themselves, so a new one is tested without an entry here.
    /// </summary>
    public static TheoryData<string> AllMotions => [.. Motions.Names];

    [Fact]
    public void A_keeper_who_has_dived_lies_or_stands_and_never_hangs_between()
    {
        var state = People.Player.Layers[0].Find(NameHash.Of("Left Dive"))!;
        var parameters = new ParameterValues(People.Player);
        Span<float> pose = stackalloc float[Channels.Count];
        // Far and high are mixed in steps of a tenth, because a blend of two good dives can still
        // give a bad pose in between.
        for (float far = 0f; far <= 1f; far += 0.1f)
        {
            for (float high = 0f; high <= 1f; high += 0.1f)
            {
                parameters[People.Player.IndexOf(Dive.Far, Float)] = far;
                parameters[People.Player.IndexOf(Dive.High, Float)] = high;
                var mix = new PoseMix();
                // One second is turned into a share of the motion's length, which changes with the
                // mix: in a dive of 2 seconds it is 0.5, in one of 1.25 seconds 0.8.
                state.Motion!.AddTo(mix, 1f / state.Motion.LengthWith(parameters), 1f, parameters);
                mix.WriteTo(pose);
                // A roll of up to 30 degrees to either side passes as standing and one of 70 or
                // more as lying.
                Assert.False(MathF.Abs(pose[(int)Channel.roll]) is > 30f and < 70f, $"far {far:F1}, high {high:F1}: {pose[(int)Channel.roll]:F0} degrees");
            }
        }
    }

    [Fact]
    public void Everybody_can_do_what_the_game_will_ask_for()
    {
        var missing = new List<string>();
        foreach (var (person, layerName, names) in states)
        {
            // A missing layer is reported once, without its states. This is also why a row with an
            // empty list of states is of use: it asks for the layer alone.
            var layer = person.Layers.FirstOrDefault(layer => layer.Name == layerName);
            if (layer is null) missing.Add($"{person.Name}: the layer '{layerName}'");
            else missing.AddRange(names.Where(name => layer.Find(NameHash.Of(name)) is null).Select(name => $"{person.Name}: {layerName}.{name}"));
        }

        // IndexOf gives a negative number when the controller has no parameter of that name and
        // type.
        foreach (var (person, type, names) in parameters)
            missing.AddRange(names.Where(name => person.IndexOf(name, type) < 0).Select(name => $"{person.Name}: the {type} '{name}'"));
        Assert.Empty(missing);
    }

    /// <summary>
    /// Both limits are allowed values, so a row with two equal ones, such as "Catch" with 2.1 and
    /// 2.1, asks for exactly that length.
    /// </summary>
    [Theory]
    [MemberData(nameof(Lengths))]
    public void Motions_last_as_long_as_the_game_counts_on(string name, float least, float most) =>
        Assert.InRange(Motions.Get(name).Length, least, most);

    [Theory]
    [MemberData(nameof(AllMotions))]
    public void Nothing_in_a_motion_jumps(string name)
    {
        var clip = Motions.Get(name);
        // At 22 metres a second a bone covers about 37 centimetres in a step; whatever moves
        // further counts as a jump.
        const float Step = 1f / 60f, Fastest = 22f;
        var last = ClipSheet.Pose(clip, 0f);
        // A motion that loops is followed one step beyond its end, so the seam where it starts
        // again is measured too.
        for (float time = Step; time <= clip.Length + (clip.Loops ? Step : 0f); time += Step)
        {
            var bones = ClipSheet.Pose(clip, time);
            for (int bone = 0; bone < bones.Length; bone++)
            {
                float speed = Vector3.Distance(bones[bone].Translation, last[bone].Translation) / Step;
                Assert.True(speed < Fastest, $"{(Bone)bone} at {speed:0} m/s, {time:0.00} s into '{name}'");
            }

            last = bones;
        }
    }

    [Theory]
    [InlineData("Walk", 1.2f, 1.7f)]
    [InlineData("Jog", 2.8f, 3.5f)]
    [InlineData("Run", 4.8f, 5.8f)]
    [InlineData("Sprint", 6.8f, 8f)]
    [InlineData("Walk Back", 0.9f, 1.4f)]
    [InlineData("Jog Back", 2.2f, 3f)]
    [InlineData("Sidestep", 1.5f, 2.2f)]
    public void Planted_feet_stay_where_they_are(string name, float slowest, float fastest)
    {
        var clip = Motions.Get(name);
        // The speed is worked out from the clip itself. It must suit the name of the gait first,
        // and then serves as the measure for the single moments below.
        float speed = Gait.Of(clip).Speed;
        Assert.InRange(speed, slowest, fastest);
        // OfType drops the moments for which no step could be measured, so the share below counts
        // only the others.
        var steps = Gait.MeasureSteps(clip, 48).OfType<Vector2>().ToArray();
        // Where one foot takes over from the other, some slip can't be told from a step.
        int steady = steps.Count(step => MathF.Abs(step.Length() - speed) < 0.25f * speed + 0.1f);
        // At 3 metres a second a moment is steady if its step is less than 0.85 off, that is
        // between 2.15 and 3.85. Seven moments in ten have to be.
        Assert.True(steady >= 0.7f * steps.Length, $"{steady} of {steps.Length} moments are steady");
    }

    [Fact]
    public void Who_kicks_on_the_run_does_not_sink_to_his_knees_and_who_runs_aside_takes_real_steps()
    {
        var runner = AddRunner();
        // The parameter "x" is the speed ahead and "y" the speed aside, not the axes of a vector.
        runner.SetFloat("x", 6f);
        Run(60);
        // Starting at 1 leaves the verdict to the lower limit: hips that sink below 0.78 at any
        // step fail the test.
        float lowest = 1f;
        for (int moment = 0; moment < 12; moment++)
        {
            // The stride is set to twelve moments spread evenly over its cycle, as a kick can
            // begin at any of them. Passes and shots take turns, so each kind meets six of the
            // moments.
            runner.Play("Dribble Blend Tree", normalizedTime: 0.01f + moment / 12f);
            runner.CrossFade(moment % 2 == 0 ? "Pass Right" : "Shot Left", 0.05f, runner.LayerIndex("Kicking Leg"));
            for (int step = 0; step < 40; step++)
            {
                Run(1);
                lowest = MathF.Min(lowest, runner.BoneMatrices[(int)Bone.Hips].Translation.Y);
            }
        }

        Assert.InRange(lowest, 0.78f, 1f);

        runner.SetFloat("x", 0f);
        runner.SetFloat("y", 5f);
        Run(60);
        // One divided by the length gives the cycles in a second. Between 1 and 2.5 means that a
        // cycle takes 0.4 to 1 second, so he neither glides nor patters.
        Assert.InRange(1f / runner.CurrentState().Length, 1f, 2.5f);
    }

    [Fact]
    public void Feet_stand_still_and_hips_turn_in_time_however_somebody_starts_turns_and_stops()
    {
        var runner = AddRunner();
        var bones = new Matrix4x4[Skeleton.BoneCount];
        Vector3[] soles = new Vector3[Soles.Count], before = new Vector3[Soles.Count];
        var slips = new List<float>();
        // Off ahead, round in a curve, back where he came from with his eyes on play, aside, and stop.
        Vector2[] ways = [new(0f, 6f), new(4f, 4f), new(1f, -5f), new(-1f, -5f), new(0f, -1.5f), new(2f, 0f), new(-5f, 0f), Vector2.Zero];
        var velocity = Vector2.Zero;
        float hips = 0f;
        // Each way is kept for 60 steps, a second, so the eight of them take 480 steps.
        for (int step = 0; step < ways.Length * 60; step++)
        {
            var change = ways[step / 60] - velocity;
            // The speed changes by at most 0.4 in a step, so he needs 15 steps from standing to 6
            // metres a second. The last bit is added whole, or he would swing to and fro about his
            // goal.
            velocity += change.Length() > 0.4f ? Vector2.Normalize(change) * 0.4f : change;
            runner.Transform.Position += new Vector3(velocity.X, 0f, velocity.Y) / 60f;
            // Ahead is the Y of the velocity and the Z of the world, and goes to "x"; aside goes
            // to "y". Swapped, his legs would run another way than he moves.
            runner.SetFloat("x", velocity.Y);
            runner.SetFloat("y", velocity.X);
            // He keeps goal from the middle of the fifth way, while he walks backwards, so the
            // change of stance falls into a movement.
            runner.SetBool("keepsGoal", step >= 270);
            Runtime.Step();
            runner.Draw(bones, 1f);
            Soles.Place(bones, soles);
            // The soles are placed from the bones alone, so his position is added. Otherwise a
            // planted foot would seem to slide back as fast as he runs.
            for (int i = 0; i < soles.Length; i++) soles[i] += runner.Transform.Position;
            int lowest = Array.IndexOf(soles, soles.MinBy(static sole => sole.Y));
            // The lowest sole counts as planted if its heights now and a step ago add up to less
            // than 2 centimetres: 0.5 and 1 do, 1 and 1.5 don't. Times 60 makes metres a second of
            // the way it slipped. The first step has nothing to be compared with.
            if (step > 0 && soles[lowest].Y + before[lowest].Y < 0.02f) slips.Add((soles[lowest] - before[lowest]).Length() * 60f);
            soles.CopyTo(before, 0);
            // Also while he crouches before his goal, and straight through half a turn, or a replay would show him turned round.
            float now = runner.GetFloat("hips");
            // The plain difference is taken, without allowing for a full turn, so an angle that
            // leaps from one end of its range to the other fails as well.
            Assert.InRange(MathF.Abs(now - hips), 0f, 9.1f);
            hips = now;
        }

        slips.Sort();
        // The middle value of the sorted slips is judged, so single moments, such as a change of
        // feet, may slip more than 0.1.
        Assert.InRange(slips[slips.Count / 2], 0f, 0.1f);
    }

    [Fact]
    public void Nobody_jerks_his_head_when_he_stops_dead_or_whips_round()
    {
        var runner = AddRunner();
        float fastest = 0f;
        var before = Vector3.Zero;
        for (int step = 0; step < 180; step++)
        {
            // He runs for a second, stands from step 60 to 90 and runs again; from step 151 he is
            // turned on top of that. Speed is set at one blow, without the gentle change of the
            // test above.
            runner.SetFloat("x", step is < 60 or > 90 ? 6f : 0f);
            if (step > 150) runner.Transform.Rotation *= Rotations.About(Vector3.UnitY, 10f);
            Runtime.Step();
            // His position is not moved here, so the speed of his run adds nothing to that of his
            // head.
            var head = runner.BoneMatrices[(int)Bone.Head].Translation;
            if (step > 0) fastest = MathF.Max(fastest, Vector3.Distance(head, before) * 60f);
            before = head;
        }

        // 5 metres a second allow the head a little over 8 centimetres in a step.
        Assert.InRange(fastest, 0f, 5f);
    }

    /// <summary>A look at the monitor may come between.</summary>
    [Fact]
    public void Who_walks_off_in_the_middle_of_his_protest_takes_his_arms_down()
    {
        var player = AddRunner();
        player.SetTrigger("isAngry");
        Run(30);
        // If the protest had not begun, the last check would pass without having shown anything.
        Assert.True(player.CurrentState().Is("Angry"));
        player.SetFloat("x", 4f);
        // He has 20 steps, a third of a second, to leave the protest once he walks.
        Run(20);
        Assert.False(player.CurrentState().Is("Angry"));
    }

    private static void Run(int steps)
    {
        for (int i = 0; i < steps; i++) Runtime.Step();
    }

    /// <summary>
    /// The runtime starts anew with the same seed, so nothing is left over from an earlier test.
    /// The stage builds nothing, which leaves the runner alone on it, and he has the player's
    /// controller; a test that needs somebody else must set another one.
    /// </summary>
    private static Animator AddRunner()
    {
        Runtime.Start(seed: 1);
        SceneManager.Register(new SceneDefinition("Stage", static _ => { }));
        SceneManager.Load("Stage");
        Runtime.Step();
        return new SceneObject("Runner").Add(new Animator { Controller = People.Player });
    }
}
