/*
 * Loads the match scene without a window and checks that it holds what the match looks up, then
 * checks the two line-ups as plain numbers. The scene test first expects nothing missing, then
 * destroys three objects and expects exactly those to be reported. The line-up tests need no
 * running scene: they compare places with the pitch and with the depths that separate backs,
 * midfield and forwards.
 */
using System.Numerics;
using Rewindle;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Scenes.Divere;

namespace Whistlemark.Tests.Scenes;

public sealed class DivereSceneTests
{
    [Fact]
    public void Everything_that_the_match_asks_for_is_there()
    {
        Runtime.Start(seed: 1);
        SceneCatalogue.Register();
        SceneManager.Load("Divere");
        Runtime.Step();

        // An empty list here also gives the last assertion its meaning: what is reported there can
        // only come from the three removals.
        Assert.Equal([], MatchSceneCheck.Missing());
        // Twice the recorders would double what a review costs.
        Assert.All(SceneManager.FindAll<ReplayObject>(includeInactive: true),
            static recorded => Assert.Equal(recorded.ObservedComponents.Count,
                recorded.ObservedComponents.DistinctBy(static recorder => recorder.GetType()).Count()));
        // One owner may carry a single ReplayObject. The check before this one looks within a
        // component and would not notice a second component on the same object.
        Assert.All(SceneManager.FindAll<ReplayObject>(includeInactive: true).CountBy(static recorded => recorded.Owner),
            static count => Assert.Equal(1, count.Value));
        SceneManager.FindByName("Medic_Left", includeInactive: true)!.Destroy();
        SceneManager.FindByName("VarCanvas", includeInactive: true)!.Descendant("btnExitVAR")!.Destroy();
        SceneManager.FindByName("awayPlayer7")!.Child("soccerName")!.Destroy();
        Runtime.Step();
        // Both the wording and the order are compared, so a changed message or a changed order of
        // checks in Missing fails here too.
        Assert.Equal(["object 'Medic_Left'", "'btnExitVAR' of 'VarCanvas'", "name of 'awayPlayer7'"], MatchSceneCheck.Missing());
    }

    /// <summary>At kick-off everybody is in his own half, and the others are out of the circle.</summary>
    [Fact]
    public void The_line_ups_are_legal()
    {
        foreach (var formation in new[] { Formation.TwoForwards, Formation.ThreeForwards })
        {
            Assert.Equal(11, formation.Length);
            // The halfway line itself is still allowed, while a place exactly on the circle is
            // not.
            Assert.All(formation, place => Assert.InRange(place.Z, Pitch.GoalLineA, Pitch.KickOffSpot.Z));
            Assert.All(formation, place => Assert.True(Vector3.Distance(place, Pitch.KickOffSpot) > Pitch.CircleRadius, $"{place} is in the circle"));
        }
    }

    /// <summary>The team's shape in play is read from where its players stand: each line must be recognised.</summary>
    [Fact]
    public void Each_formation_has_four_backs_and_some_forwards()
    {
        Assert.Equal((4, 4, 2), Lines(Formation.TwoForwards));
        Assert.Equal((4, 3, 3), Lines(Formation.ThreeForwards));

        static (int, int, int) Lines(Vector3[] formation)
        {
            const float BackLineDepth = 0.23f, GoalBehindLine = 0.95f;
            // Depth is a share of the way between two points 0.95 behind the goal lines: 0 at the
            // own one, 1 at the far one.
            float ownGoal = Pitch.GoalLineA - GoalBehindLine, length = Pitch.GoalLineB + GoalBehindLine - ownGoal;
            // The first place is left out, so ten remain and the three counts add up to ten, as in
            // 4 + 4 + 2.
            float[] depths = [.. formation.Skip(1).Select(place => (place.Z - ownGoal) / length)];
            // Midfield is whatever neither test claims. A man exactly at 0.23 is a back, and one
            // exactly at MidfieldDepth is no forward.
            int backs = depths.Count(depth => depth <= BackLineDepth), forwards = depths.Count(depth => depth > DivereValues.MidfieldDepth);
            return (backs, depths.Length - backs - forwards, forwards);
        }
    }
}
