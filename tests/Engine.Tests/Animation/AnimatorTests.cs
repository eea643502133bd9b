using System.Numerics;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;

namespace Whistlemark.Engine.Tests.Animation;

public sealed class AnimatorTests
{
    private const string Moves = """
        clip "Stand" 1 loop
        0 kL=6 kR=6
        clip "Jump" 0.5
        0 lLf=10
        0.5 lLf=60 kL=90
        clip "Roll" 0.5
        0 roll=0
        0.5 roll=360
        clip "Wave" 1 loop
        0 aRf=150
        clip "None" 1 loop
        """;

    private readonly Animator animator;

    public AnimatorTests()
    {
        Runtime.Start(seed: 1);
        SceneManager.Register(new SceneDefinition("Stage", static _ => { }));
        SceneManager.Load("Stage");
        Runtime.Step();
        animator = new SceneObject("Actor").Add(new Animator { Controller = Build() });
        Runtime.Step();
    }

    [Fact]
    public void A_fade_goes_from_current_over_next_to_current()
    {
        animator.CrossFade("Jump", 0.1f);
        Assert.False(animator.IsInTransition());
        Assert.True(animator.CurrentState().Is("Base Layer.Stand"));

        Run(steps: 2);
        Assert.True(animator.IsInTransition());
        Assert.Equal(("Stand", "Jump"), (animator.CurrentState().Name, animator.NextState().Name));

        Run(steps: 6);
        Assert.False(animator.IsInTransition());
        Assert.Equal("Jump", animator.CurrentState().Name);
        Assert.False(animator.NextState().Exists);
    }

    /// <summary>Or hips that are turned away from the view flip round for a picture while something else takes over.</summary>
    [Fact]
    public void The_way_back_from_half_a_turn_does_not_change_in_the_middle()
    {
        Assert.Equal(HalfWay(from: 179f, to: 2f), HalfWay(from: 179f, to: -2f), 3f);
        Assert.Equal(HalfWay(from: 360f, to: 0f), HalfWay(from: 358f, to: 0f), 3f);

        static float HalfWay(float from, float to)
        {
            var mix = new PoseMix();
            mix.Add(Channel.yaw, from, 0.5f);
            mix.Add(Channel.yaw, to, 0.5f);
            float[] pose = new float[Channels.Count];
            mix.WriteTo(pose);
            return pose[(int)Channel.yaw];
        }
    }

    [Fact]
    public void Normalised_time_goes_on_past_the_end()
    {
        animator.Play("Jump", normalizedTime: 0.5f);
        Run(steps: 60);
        Assert.Equal(2.5f, animator.CurrentState().NormalizedTime, 0.01f);
        Assert.Equal(0.5f, animator.CurrentState().Length);
    }

    [Fact]
    public void A_bool_and_a_trigger_may_share_a_name_and_a_transition_uses_the_trigger_up()
    {
        animator.SetBool("cross", true);
        Run(steps: 1);
        Assert.Equal("Stand", animator.CurrentState().Name);

        animator.SetTrigger("cross");
        Run(steps: 10);
        Assert.Equal("Roll", animator.CurrentState().Name);
        Assert.False(animator.GetTrigger("cross"));
        Assert.True(animator.GetBool("cross"));

        Run(steps: 40);
        Assert.Equal("Stand", animator.CurrentState().Name);
    }

    [Fact]
    public void At_speed_0_only_what_is_asked_for_is_shown()
    {
        animator.Speed = 0f;
        foreach (float place in new[] { 0.8f, 0.2f })
        {
            animator.Play("Jump", normalizedTime: place);
            Run(steps: 3);
            Assert.Equal(place, animator.CurrentState().NormalizedTime);
        }
    }

    [Fact]
    public void Names_that_are_missing_do_no_harm()
    {
        animator.SetFloat("wind", 3f);
        animator.SetTrigger("storm");
        animator.CrossFade("Fly", 0.1f);
        animator.SetLayerWeight(7, 1f);
        Run(steps: 1);
        Assert.Equal((0f, -1, false, "Stand"),
            (animator.GetFloat("wind"), animator.LayerIndex("Wings"), animator.HasState(0, "Fly"), animator.CurrentState().Name));
    }

    [Fact]
    public void Nothing_snaps_when_a_fade_is_called_off_or_a_full_turn_ends()
    {
        string[] moves = ["Jump", "Roll", "Stand", "Jump", "Stand"];
        var last = animator.BoneMatrices.ToArray();
        for (int step = 0; step < 120; step++)
        {
            if (step % 7 == 0 && step < 100) animator.CrossFade(moves[step / 7 % moves.Length], 0.2f);
            Run(steps: 1);
            for (int bone = 0; bone < Skeleton.BoneCount; bone++)
                Assert.InRange(Vector3.Distance(last[bone].Translation, animator.BoneMatrices[bone].Translation), 0f, 0.25f);
            last = animator.BoneMatrices.ToArray();
        }
    }

    [Fact]
    public void A_layer_moves_its_part_of_the_body_as_far_as_it_counts()
    {
        int arms = animator.LayerIndex("Arms");
        animator.CrossFade("Wave", 0.1f, arms);
        Run(steps: 30);
        float down = Height(Bone.RightHand), foot = Height(Bone.RightFoot);
        animator.SetLayerWeight(arms, 1f);
        Run(steps: 30);
        Assert.True(Height(Bone.RightHand) > down + 0.8f);
        Assert.Equal(foot, Height(Bone.RightFoot), 0.001f);
    }

    [Fact]
    public void Objects_follow_bones_and_a_chest_turned_by_hand_takes_the_arms_along()
    {
        animator.Transform.Position = new Vector3(5f, 0f, 2f);
        var hand = animator.BoneTransform(Bone.RightHand);
        animator.Play("Jump");
        Run(steps: 20);
        Assert.Equal(0f, Vector3.Distance(hand.Position, animator.Transform.ToWorldPoint(Place(Bone.RightHand))), 0.001f);

        var before = Place(Bone.RightHand);
        var chest = animator.BoneTransform(Bone.Chest);
        chest.LocalRotation *= Rotations.About(Vector3.UnitY, 90f);
        Assert.True(Vector3.Distance(before, Place(Bone.RightHand)) > 0.2f);
        Assert.Equal(0f, Vector3.Distance(hand.Position, animator.Transform.ToWorldPoint(Place(Bone.RightHand))), 0.001f);

        Run(steps: 1);
        Assert.Equal(0f, Vector3.Distance(before, Place(Bone.RightHand)), 0.1f);
    }

    [Fact]
    public void A_limb_reaches_what_is_near_enough()
    {
        animator.Transform.SetPose(new Vector3(3f, 0f, -2f), Rotations.Euler(0f, 70f, 0f));
        var cup = animator.Transform.ToWorldPoint(new Vector3(0.3f, 1.5f, 0.35f));
        animator.Reaching += () => animator.SetGoal(Limb.RightHand, animator.GetGoal(Limb.RightHand) with { Position = cup, PositionWeight = 1f });
        Run(steps: 2);
        Assert.Equal(0f, Vector3.Distance(cup, animator.Transform.ToWorldPoint(Place(Bone.RightHand))), 0.01f);
    }

    [Fact]
    public void A_pose_that_was_read_can_be_shown_again()
    {
        var pose = new HumanPose();
        animator.Play("Jump");
        Run(steps: 20);
        var knee = Place(Bone.LeftShin);
        animator.ReadPose(pose);
        animator.Play("Stand");
        Run(steps: 2);
        Assert.True(Vector3.Distance(knee, Place(Bone.LeftShin)) > 0.1f);
        animator.ShowPose(pose);
        Assert.Equal(0f, Vector3.Distance(knee, Place(Bone.LeftShin)), 0.001f);
    }

    [Fact]
    public void A_crowd_moves_without_allocating()
    {
        for (int i = 0; i < 25; i++) new SceneObject($"Extra {i}").Add(new Animator { Controller = animator.Controller }).BoneTransform(Bone.LeftHand);
        Run(steps: 30);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Run(steps: 60);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    private static AnimatorController Build()
    {
        var reader = new ClipText();
        reader.Read("moves", Moves);
        var clips = reader.Build();
        var controller = new AnimatorController("Actor").With(ParameterType.Bool, "cross").With(ParameterType.Trigger, "cross");
        var body = controller.AddLayer("Base Layer");
        var stand = body.Add("Stand", clips["Stand"]);
        body.Add("Jump", clips["Jump"]);
        body.FromAnyTo(body.Add("Roll", clips["Roll"]).Then(stand, 0.1f), 0.1f, Condition.Pulled("cross"));
        var arms = controller.AddLayer("Arms", BodyMask.UpperBody, weight: 0f);
        arms.Add("None", clips["None"]);
        arms.Add("Wave", clips["Wave"]);
        return controller;
    }

    private static void Run(int steps)
    {
        for (int i = 0; i < steps; i++) Runtime.Step();
    }

    private Vector3 Place(Bone bone) => animator.BoneMatrices[(int)bone].Translation;

    private float Height(Bone bone) => Place(bone).Y;
}
