/*
 * Checks whom the referee means when he looks at people, and how the name, outline and ring over
 * that person follow. Add puts somebody at a given place in the picture, and Select then makes a
 * RefereeTargetSelector and evaluates once. The functions that Add returns look people up in that
 * selector, so they work only after a selector exists. People who come later need RefreshTargets
 * before they can be chosen.
 */
using System.Numerics;
using Whistlemark.Aiming;
using Whistlemark.Bench.Season;
using Whistlemark.Benches;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Players;
using Whistlemark.Scenes.Divere;

namespace Whistlemark.Tests.Match.Referee;

/// <summary>The referee at the origin looks along z through a square picture of 90 degrees.</summary>
public sealed class TargetingTests : IDisposable
{
    private readonly CareerFolder folder = new();
    private readonly Camera camera;
    private readonly SceneObject referee;

    public TargetingTests()
    {
        Runtime.Start(seed: 1);
        referee = new SceneObject("Referee");
        camera = new SceneObject("Camera").Add(new Camera { FieldOfView = 90f, Aspect = 1f });
    }

    public void Dispose() => folder.Dispose();

    [Theory]
    [InlineData(0f, 7.5f, false, 0.875f)]
    [InlineData(0.175f, 7.5f, false, 0.5f)]
    [InlineData(0f, 16f, false, null)]
    [InlineData(0f, 20f, true, 0.8f)]
    [InlineData(0.36f, 5f, false, null)]
    public void Near_and_in_the_middle_counts(float fromMiddle, float distance, bool isCoach, float? score)
    {
        var target = Add("Somebody", fromMiddle, distance, isCoach);
        // Select runs before target() is called, as C# evaluates the receiver first, so the lookup
        // finds its selector. At 7.5 metres, 0.175 from the middle costs 0.375 of the score. A
        // player at 16 metres is out of reach, a coach at 20 is not.
        var evaluation = Select().EvaluateCandidate(target(), camera, new TargetingSettings().Standard);
        Assert.Equal(score is not null, evaluation.valid);
        Assert.Equal(score ?? 0f, evaluation.score, 0.001f);
    }

    [Theory]
    [InlineData("main camera 4", 0f, true)]
    [InlineData("Main Camera 5", 85f, false)]
    [InlineData("Camera", 85f, true)]
    public void Wide_views_ask_where_the_referee_faces(string cameraName, float turned, bool valid)
    {
        // The name must be set before Select, which evaluates at once. The camera itself doesn't
        // turn, so Somebody stays in the middle of the picture and only the referee's facing can
        // rule him out.
        camera.Owner.Name = cameraName;
        referee.Transform.EulerAngles = new Vector3(0f, turned, 0f);
        Add("Somebody", 0f, 10f);
        Assert.Equal(valid, Select().CurrentTarget is not null);
    }

    [Fact]
    public void In_a_match_whoever_stands_before_him_is_meant_and_not_those_behind()
    {
        var near = Add("Near", 0f, 2f);
        Add("Far", 0f, 9f);
        var selector = Select();
        selector.Configure(DivereValues.Aiming);
        // Half a metre down at a depth of 2 is 0.125 below the middle of the picture, while Far
        // stands exactly in it. Being near must outweigh that.
        near().RootObject.Child("RefereeTargetAnchor")!.Transform.LocalPosition = new Vector3(0f, -0.5f, 0f);
        selector.EvaluateTargets();
        Assert.Equal("Near", selector.CurrentTarget?.DisplayName);
    }

    /// <summary>The one in the middle of attention scores 0.5.</summary>
    [Theory]
    [InlineData(0.1423f, "First")]
    [InlineData(0.133f, "Second")]
    public void Another_must_be_clearly_better(float fromMiddle, string expected)
    {
        // First is chosen while he is alone. If the score falls evenly from 0.875 in the middle to
        // 0.5 at 0.175, Second gets about 0.57 at 0.1423, which isn't enough, and about 0.59 at
        // 0.133, which is.
        Add("First", -0.175f, 7.5f);
        var selector = Select();
        Add("Second", fromMiddle, 7.5f);
        selector.RefreshTargets();
        selector.EvaluateTargets();
        Assert.Equal(expected, selector.CurrentTarget!.DisplayName);

        // Once the chosen one is gone the other needs no lead and takes over at the next
        // evaluation.
        selector.CurrentTarget.RootObject.SetActive(false);
        selector.EvaluateTargets();
        Assert.NotEqual(expected, selector.CurrentTarget!.DisplayName);
    }

    [Fact]
    public void The_name_comes_and_goes_in_real_time()
    {
        var target = Add("Somebody", 0f, 7.5f);
        Select();
        // Game time stands still, so a fade that counted it would never move.
        GameTime.Scale = 0f;
        var label = target().SoccerNameLabel;
        var seen = new List<float>();
        for (int i = 1; i <= 60; i++)
        {
            if (i == 13) target().RootObject.SetActive(false);
            if (i == 14) target().RootObject.SetActive(true);
            Runtime.Step();
            if (i is 6 or 12 or 14 or 20) seen.Add(MathF.Round(label.Alpha, 2));
        }

        // The name gains a twelfth a step: 6 steps give 0.5 and 12 give 1. Step 13, with the
        // person switched off, brings it to 0 at once, so step 14 shows 1/12 and step 20 shows
        // 7/12.
        Assert.Equal([0.5f, 1f, 0.08f, 0.58f], seen);
    }

    [Theory]
    [InlineData(1.4f, 1.4f)]
    [InlineData(0.3f, 0f)]
    public void The_name_of_whoever_sits_behind_his_place_hangs_over_him(float behind, float expected)
    {
        var target = Add("Somebody", 0f, 7.5f);
        Select();
        // Anchor and label are both children of the person, so their z can be compared. A small
        // shift such as 0.3 is ignored and the name stays over the body.
        target().RootObject.Child("RefereeTargetAnchor")!.Transform.LocalPosition = new Vector3(0f, 1f, behind);
        Runtime.Step();
        Assert.Equal(expected, target().SoccerNameLabel.Transform.LocalPosition.Z, 0.001f);
    }

    [Fact]
    public void The_outline_and_the_ring_follow_the_choice_and_the_players_wish()
    {
        var target = Add("Somebody", 0f, 7.5f);
        var manager = new SceneObject("Outlines").Add(new NearestPlayerOutlineManager());
        manager.Owner.Add(new TargetRing { Selector = manager.GetTargetSelector(), Highlight = manager });
        Step(1);
        Assert.True(target().Outline!.Enabled);

        Toggle(after: 0, expected: false);
        // Too soon: 6 steps after the first toggle this one does nothing, or the outline would be
        // on again. The next comes 24 steps after the first and works.
        Toggle(after: 6, expected: false);
        Toggle(after: 18, expected: true);
        var outline = target().Outline!;
        manager.Owner.SetActive(false);
        // Switching the manager off or on acts on the outline at once, without a step.
        Assert.False(outline.Enabled);
        manager.Owner.SetActive(true);
        Assert.True(outline.Enabled);
        target().RootObject.SetActive(false);
        Step(7);
        Assert.False(target().Outline!.Enabled);

        void Toggle(int after, bool expected)
        {
            Step(after);
            // Before each toggle the ring must exist exactly when the outline is on.
            Assert.Equal(target().Outline!.Enabled, SceneManager.FindByName("Target ring") is not null);
            manager.ToggleHighlight();
            Assert.Equal(expected, target().Outline!.Enabled);
        }

        static void Step(int count)
        {
            for (int i = 0; i < count; i++) Runtime.Step();
        }
    }

    /// <summary>Somebody at a distance from the referee and from the middle of the picture, whose sides are 1 long.</summary>
    private static Func<RefereeTarget> Add(string name, float fromMiddle, float distance, bool isCoach = false)
    {
        var person = new SceneObject(name);
        // At 90 degrees half the picture is as wide as the depth, so x is 2 * fromMiddle * depth,
        // and the depth is chosen to make the whole way equal distance. For 0.175 and 7.5 the
        // depth is 7.08 and x is 2.48.
        float depth = distance / MathF.Sqrt(1f + 4f * fromMiddle * fromMiddle);
        person.Transform.Position = new Vector3(2f * fromMiddle * depth, 0f, depth);
        _ = new SceneObject("RefereeTargetAnchor", person.Transform);
        // Off at first, so an outline that is on was put on by the manager.
        person.Add(new Outline { Enabled = false });
        if (isCoach) person.Add<CoachBehavior>();
        else person.Add<AIPlayerController>();
        new SceneObject("soccerName", person.Transform).Add(new WorldLabel { Text = name });
        return () => SceneManager.Find<RefereeTargetSelector>()!.Targets.Single(target => target.RootObject == person);
    }

    private RefereeTargetSelector Select()
    {
        // Each call makes another selector, so a test calls this once, after adding those who
        // should be found at the start.
        var selector = new SceneObject("Targeting").Add(new RefereeTargetSelector { refereeTransform = referee.Transform, targetCamera = camera });
        selector.EvaluateTargets();
        return selector;
    }
}
