/*
 * Checks the written dialogue for faults and gaps, the small language it is written in, and the
 * choice of a talk that was not heard lately. The content tests load the real script and settings;
 * the others build small scripts through Read and ReadTalks. PartsIn works out which relations a
 * person can have to an event, so that each of them can be matched with a pool. Tests that choose
 * talks start the runtime with a fixed seed first, which keeps their draws repeatable.
 */
using Whistlemark.Dialogue;
using Whistlemark.Engine.Running;
using Whistlemark.Match;
using static Whistlemark.Dialogue.MatchDialogueEventType;
using static Whistlemark.Dialogue.MatchDialogueInitiationMode;
using static Whistlemark.Match.DialogueActorRole;

namespace Whistlemark.Tests.Dialogue;

/// <summary>What people say, as it is written, and how one of several talks is chosen.</summary>
public sealed class ContentTests
{
    private static readonly MatchDialogueNpcIdentity somebody = new(MatchDialogueLogicalTeam.Home, FieldPlayer, MatchDialogueRosterSource.Starting, 3);

    [Fact]
    public void Everything_that_is_written_can_be_said_and_fits()
    {
        var faults = DialogueCheck.FindFaults(DialogueScript.Load());
        Assert.True(faults.Count == 0, string.Join("\n", faults));
    }

    [Fact]
    public void Everybody_has_something_to_say_about_everything_that_concerns_him()
    {
        var settings = MatchDialogueSettings.Load();
        int parts = 0;
        foreach (var role in (DialogueActorRole[])[FieldPlayer, Goalkeeper, HeadCoach])
        {
            foreach (var happened in Enum.GetValues<MatchDialogueEventType>().Where(static type => type != None))
            {
                // Several people can stand in the same relation to an event, so Distinct keeps a
                // part from being counted twice.
                foreach (var part in PartsIn(happened, Person(1, role), Person(2, role)).Distinct())
                {
                    parts++;
                    // A missing pool gives null, and null >= 6 is false, so a gap fails here just
                    // like a pool that is too small.
                    foreach (var mode in (MatchDialogueInitiationMode[])[Manual, NpcInitiated])
                        Assert.True(settings.FindEventPool(role, happened, part, mode)?.CountEligible(role, mode) >= 6, $"{role} {happened} {part} {mode}");
                }
            }

            Assert.True(settings.FindGeneralPool(role, Manual)?.CountEligible(role, Manual) >= (role == FieldPlayer ? 10 : 6));
            Assert.True(settings.FindGeneralPool(role, NpcInitiated)?.CountEligible(role, NpcInitiated) >= (role == FieldPlayer ? 10 : 6));
        }

        // The fixed total guards the loops themselves: if PartsIn returned fewer relations, the
        // checks above would pass without having looked at them.
        Assert.Equal(65, parts);
    }

    /// <summary>
    /// Replies count from 0 in the order calm, firm, kind, cold. Limits include their own number:
    /// respect 70 leads to soft, while 69 finds no way on and ends with an empty name. The cold
    /// line states no condition, yet anger 40 leads to *done and 39 still to soft.
    /// </summary>
    [Theory]
    [InlineData(1, 50, 20, "soft")]
    [InlineData(1, 50, 60, "hard")]
    [InlineData(2, 70, 90, "soft")]
    [InlineData(2, 69, 90, "")]
    [InlineData(3, 50, 39, "soft")]
    [InlineData(3, 50, 40, "*done")]
    public void The_way_on_depends_on_the_mood(int reply, int respect, int anger, string expected)
    {
        var definition = Read("pool p", "for player about foul: against", "talk t", "calm", "firm > soft; anger 60+ hard",
            "kind +1 2 -3 / 4 -5 > ; respect 70+ soft", "cold > soft")
            .Definitions.Single();
        var npc = new MatchDialogueNpcState(somebody, respect, anger);
        Assert.Equal(expected, definition.Opening.Replies[reply].NextFor(npc));
        // The slash parts two sets of three numbers. From "+1 2 -3 / 4 -5", respect takes the
        // third of the first set, -3, and the person's anger the second of the other, -5.
        Assert.Equal((-3, -5), (definition.Opening.Replies[2].StatDelta.respectDelta, definition.Opening.Replies[2].NpcStatDelta.angerDelta));
    }

    [Theory]
    [InlineData("for trainer anytime", "no 'trainer'")]
    [InlineData("for player about rain: against", "'rain' is no event")]
    [InlineData("for player about foul: guilty", "nobody is 'guilty'")]
    [InlineData("for player", "'anytime'")]
    [InlineData("loud > a", "'loud' is no tone")]
    [InlineData("calm 1 2 > a", "three numbers")]
    [InlineData("calm > a; fear 60+ b", "nobody feels 'fear'")]
    [InlineData("calm > a; anger 60 b", "anger 60+ NODE")]
    public void A_slip_of_the_pen_is_found_with_its_line(string line, string expected)
    {
        // Reading goes on after a slip and collects it in Faults. The line under test is the
        // third, counted from 1, and other faults may stand beside the expected one.
        var script = Read("pool p", "talk t", line);
        Assert.Contains(script.Faults, fault => fault.StartsWith("test, line 3", StringComparison.Ordinal)
            && fault.Contains(expected, StringComparison.Ordinal));
    }

    [Fact]
    public void Who_was_it_himself_borrows_only_what_he_can_say()
    {
        var script = ReadTalks("pool mates|for player about foul: against|talk a|talk b|talk c|pool own|for player about foul: offender|also mates: c a|talk d");
        // A pool's own talks come first, then the borrowed ones in the order in which they are
        // named. Talk b is not named and stays out.
        Assert.Equal(["d", "c", "a"], script.EventBindings[^1].DefinitionPool.Variants.Select(static talk => talk.DialogueId));
    }

    [Fact]
    public void Nobody_hears_one_of_the_last_three_talks_again()
    {
        Runtime.Start(seed: 5);
        // Four talks with the last three barred leave just one: after a, c, b only d can follow.
        // The choice must still succeed each time.
        var pool = ReadTalks("pool p|for player anytime|talk a|talk b|talk c|talk d").GeneralBindings[0].DefinitionPool;
        var heard = new List<string>();
        for (int i = 0; i < 1000; i++)
        {
            Assert.True(MatchDialogueContentSelector.TrySelect(pool, FieldPlayer, default, Manual, out var chosen));
            Assert.DoesNotContain(chosen.DialogueId, heard.TakeLast(3));
            heard.Add(chosen.DialogueId);
        }
    }

    [Fact]
    public void What_one_man_said_is_remembered_for_all_pools_matches_and_starts_of_the_game()
    {
        Runtime.Start(seed: 5);
        var pools = ReadTalks("pool a|for player calling|talk a1|talk a2|talk a3|pool b|for player anytime|also a|talk b1|talk b2|talk b3").GeneralBindings;
        var heard = new List<string>();
        for (int i = 0; i < 1000; i++)
        {
            // Pool a holds three talks; pool b holds its own three and those of a, six in all.
            // Both share one memory, so a talk heard through one pool also counts in the other.
            var (pool, mode) = i % 5 == 0 ? (pools[0].DefinitionPool, NpcInitiated) : (pools[1].DefinitionPool, Manual);
            if (i % 7 == 0) MatchMemory.Begin();
            if (i % 50 == 0) Restart(i);
            Assert.True(MatchDialogueContentSelector.TrySelect(pool, FieldPlayer, somebody, mode, out var chosen));
            // Six talks leave at least two when four are barred. Pool a has only three, so there
            // just the latest talk must not come again.
            if (mode == Manual) Assert.DoesNotContain(chosen.DialogueId, heard.TakeLast(4));
            else Assert.NotEqual(chosen.DialogueId, heard.LastOrDefault());
            heard.Add(chosen.DialogueId);
        }

        // All six must have had their turn, or a choice stuck on a few talks would pass.
        Assert.Equal(6, heard.Distinct().Count());

        static void Restart(int seed)
        {
            // What was heard is copied before the runtime starts anew and handed back afterwards,
            // as a saved game would do.
            string[] kept = [.. MatchDialogueContentSelector.Heard];
            Runtime.Start((ulong)seed);
            MatchDialogueContentSelector.Recall(kept);
        }
    }

    [Fact]
    public void Three_matches_bring_three_times_something_new()
    {
        Runtime.Start(seed: 5);
        var settings = MatchDialogueSettings.Load();
        // Three matches with six calls each need 18 different talks, so this pool must never
        // shrink below that number.
        var calls = settings.FindGeneralPool(FieldPlayer, NpcInitiated)!;
        var heard = new List<string>();
        for (int match = 0; match < 3; match++)
        {
            MatchMemory.Begin();
            for (int call = 0; call < 6; call++)
            {
                Assert.True(MatchDialogueContentSelector.TrySelect(calls, FieldPlayer, somebody, NpcInitiated, out var chosen));
                heard.Add(chosen.DialogueId);
            }
        }

        Assert.Equal(heard.Count, heard.Distinct().Count());
    }

    /// <summary>Lines between strokes; each talk gets its four replies.</summary>
    private static DialogueScript ReadTalks(string lines) => Read([.. lines.Split('|').SelectMany(static line =>
        line.StartsWith("talk", StringComparison.Ordinal) ? new[] { line, "calm", "firm", "kind", "cold" } : [line])]);

    private static DialogueScript Read(params string[] lines)
    {
        var script = new DialogueScript();
        script.Read(lines, "test");
        return script;
    }

    /// <summary>
    /// Only field players have a place in the line-up. For the other roles the index is ignored, so
    /// Person(1, HeadCoach, 7) is the same person as Person(1, HeadCoach).
    /// </summary>
    private static MatchDialogueNpcIdentity Person(int team, DialogueActorRole role, int index = 0) => role == FieldPlayer
        ? new((MatchDialogueLogicalTeam)team, role, MatchDialogueRosterSource.Starting, index)
        : new((MatchDialogueLogicalTeam)team, role, MatchDialogueRosterSource.None, -1);

    /// <summary>Everything that a person of either club can be in an event.</summary>
    private static IEnumerable<MatchDialogueEventRelation> PartsIn(MatchDialogueEventType happened, MatchDialogueNpcIdentity home,
        MatchDialogueNpcIdentity away)
    {
        var nobody = default(MatchDialogueNpcIdentity);
        // Only a player on the pitch is fouled, takes free kicks or stands in a wall.
        bool plays = home.Role == FieldPlayer, canFoul = home.Role != HeadCoach;
        // A coach cannot cause a penalty, and only field players stand in a wall; in those cases
        // the event has no main person. Otherwise it is the one from the away club.
        var primary = happened == PenaltyAwarded && !canFoul || happened == FreeKickWallActive && !plays ? nobody : away;
        var told = new MatchDialogueEventContext(1, happened, 0f, 10f, true, true, MatchDialogueLogicalTeam.Home, MatchDialogueLogicalTeam.Away,
            primary, plays ? home : nobody, plays ? [Person(2, FieldPlayer, 5)] : []);
        // Each club gives its main person and another of the same role, and player 5 is the one
        // named in the event's list. The filter drops him when the role is not field player.
        var known = new[] { home, away, Person(1, home.Role, 7), Person(2, home.Role, 7), Person(2, FieldPlayer, 5) }.Where(person => person.Role == home.Role);
        var parts = known.Select(person => MatchDialogueEventRelationResolver.Resolve(told, person)).ToList();
        if (primary.IsValid)
        {
            // His team mates, or his club where there is only one of his kind.
            parts.Add(MatchDialogueEventRelationResolver.ResolveTeamRelation(home.Role, benefited: false));
        }

        return parts;
    }
}
