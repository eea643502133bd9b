/*
 * Keeps the book of one team's attacking runs: which are under way, when the next may be given and
 * whose turn it is. Update is the heart: it refreshes the view, drops runs that have lost their
 * sense, and then gives at most one new run, trying a combined move before a basic one. The offers
 * come from AdvancedRuns and BasicRuns, which read this class back for caps and draws; Give turns
 * the winning offer into an assignment. Begin sets the delay after winning the ball, and Clear
 * ends the runs when there is no carrier.
 */
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.TeamAI;

/// <summary>
/// The runs of a team with the ball. One player at a time gets one, never so many that nobody is left behind the
/// ball, and each run ends when it has lost its sense.
/// </summary>
internal sealed class AttackingRuns
{
    /// <summary>Players looked at for one combined move.</summary>
    private const int AdvancedLooks = 3;

    /// <summary>
    /// Indexed by the intent's number, so the enum must run from 0 without gaps; CountAdvanced also
    /// needs Overlap and all after it to be the combined ones.
    /// </summary>
    private readonly int[] counts = new int[Enum.GetValues<FootballMovementIntent>().Length];
    private bool isActive;
    private double startAt, nextBasic, nextAdvanced;
    /// <summary>
    /// The count in given is never reset: it numbers the assignments and goes into the keys of the
    /// draws, so a new run brings new draws.
    /// </summary>
    private int cursor, advancedCursor, given;

    public AttackView View { get; } = new();

    /// <summary>How many of the team make such a run now.</summary>
    public int Count(FootballMovementIntent intent) => counts[(int)intent];

    /// <summary>The team has won the ball: it takes a moment before anybody runs.</summary>
    public void Begin(Team team)
    {
        given++;
        startAt = nextBasic = nextAdvanced = GameTime.Now + Variation.Between(0.2f, 0.6f, (int)team.Side * 97 + given);
    }

    /// <summary>
    /// The flag makes this cheap when it is called on update after update without the ball; Give
    /// sets it again.
    /// </summary>
    public void Clear(Team team)
    {
        if (!isActive) return;
        isActive = false;
        Array.Clear(counts);
        foreach (var player in team.Players)
            if (player.IsAlive()) player.ClearTacticalAssignment();
    }

    public void Update(TeamAIManager manager, Team team, in FieldFrame field)
    {
        View.Look(manager, team, field);
        if (!manager.BasicAttackingIntentsEnabled() || View.Carrier is null)
        {
            Clear(team);
            return;
        }

        // Must come before the caps are tested, since it recounts the runs. It also works during
        // the delay after winning the ball.
        KeepUp(team, manager.AdvancedAttackingIntentsEnabled());
        if (GameTime.Now < startAt) return;
        if (manager.AdvancedAttackingIntentsEnabled() && CountAdvanced() < View.Values.maximumConcurrentAdvancedIntents && GameTime.Now >= nextAdvanced)
        {
            // Set before the try, so a search that finds nothing also waits a whole interval.
            nextAdvanced = GameTime.Now + MathF.Max(View.Values.advancedIntentRefreshInterval, 0.05f);
            if (GiveAdvanced(team)) return;
        }

        if (GameTime.Now < nextBasic) return;
        nextBasic = GameTime.Now + MathF.Max(View.Values.attackingIntentRefreshInterval, 0.05f);
        GiveBasic(team);
    }

    public void Give(Team team, in RunOffer offer)
    {
        if (offer.Player is not { } player || offer.Intent == FootballMovementIntent.HoldShape) return;
        isActive = true;
        given++;
        float now = (float)GameTime.Now, end = now + MathF.Max(offer.Duration, 0.1f);
        player.SetTacticalAssignment(new TacticalAssignment
        {
            intent = offer.Intent, target = offer.Target, relatedPlayer = (offer.Mate ?? View.Carrier)?.Owner,
            assignedAt = now, lockUntil = end, expiresAt = end, assignmentId = given, score = offer.Score,
        });
        player.SetAttackingIntentCooldown(offer.Intent, RestUntil(offer.Intent, now, end, team.PostOf(player).Number + 61 * given));
        team.PostOf(player).Target = offer.Target;
        // Keeps the count right until KeepUp makes it anew.
        counts[(int)offer.Intent]++;
    }

    /// <summary>After a pass the next combined move starts with the one who could go beyond the receiver.</summary>
    public void LookFirstAt(Team team, AIPlayerController player) => advancedCursor = Math.Max(team.Available.IndexOf(player), 0);

    /// <summary>Varies from player to player and from run to run, but not within one decision.</summary>
    public float Draw((float, float) range, AIPlayerController player, int what) => Variation.Within(range, View.NumberOf(player) + what + 173 * given);

    /// <summary>How many others on his side of the team make such a run.</summary>
    public int CountOnSide(FootballMovementIntent intent, AIPlayerController player)
    {
        int count = 0;
        foreach (var mate in View.Mates)
            if (mate != player && mate.IsInPlay() && mate.CurrentFootballMovementIntent == intent
                && mate.CurrentFootballSideGroup == player.CurrentFootballSideGroup) count++;
        return count;
    }

    public bool RunsOnSide(FootballMovementIntent intent, AIPlayerController player) => CountOnSide(intent, player) > 0;

    private void KeepUp(Team team, bool advanced)
    {
        // Built anew from what the players have, so a run that was ended elsewhere drops out of
        // the caps.
        Array.Clear(counts);
        foreach (var player in team.Players)
        {
            if (!player.IsAlive() || !player.HasActiveTacticalAssignment) continue;
            var run = player.CurrentTacticalAssignment;
            // Combined runs also end when the advanced ones are switched off, whatever their
            // state.
            bool isGood = run.expiresAt > GameTime.Now
                && (IsAdvancedAttackingIntent(run.intent) ? advanced && AdvancedRuns.IsGood(View, player, run) : BasicRuns.IsGood(View, player, run));
            if (isGood)
            {
                counts[(int)run.intent]++;
                team.PostOf(player).Target = run.target;
            }
            else
            {
                player.ClearTacticalAssignment();
            }
        }
    }

    private int CountAdvanced()
    {
        int count = 0;
        for (int intent = (int)FootballMovementIntent.Overlap; intent < counts.Length; intent++) count += counts[intent];
        return count;
    }

    private bool IsWaiting(Team team, AIPlayerController player) =>
        player != View.Carrier && !player.HasActiveTacticalAssignment && team.PostOf(player).Anchor is not null && View.CanRun(player);

    private bool GiveAdvanced(Team team)
    {
        var offer = new RunOffer(AdvancedRuns.LeastScore);
        int looked = 0, players = team.Available.Count;
        for (int i = 0; i < players && looked < AdvancedLooks; i++)
        {
            var player = team.Available[(advancedCursor + i) % players];
            if (!IsWaiting(team, player) || !player.CanWalk) continue;
            looked++;
            AdvancedRuns.Offer(View, this, player, ref offer);
        }

        // Moves on by the number of players looked at, and by at least one so that the start does
        // not stick: from 8, with three looks among 10 players, to 1.
        advancedCursor = (advancedCursor + Math.Max(looked, 1)) % players;
        if (offer.Player is null) return false;
        // Marks the pass as used, so that one pass sends only one third man.
        if (offer.Intent == FootballMovementIntent.ThirdManRun) team.Passes.Use();
        Give(team, offer);
        return true;
    }

    private void GiveBasic(Team team)
    {
        int players = team.Available.Count;
        for (int i = 0; i < players; i++)
        {
            var player = team.Available[(cursor + i) % players];
            if (!IsWaiting(team, player)) continue;
            // The turn passes on even if he finds no run worth making, or he would hold up the
            // others. From 9 among 11, with one man skipped, player 10 is asked and the turn goes
            // to 0.
            cursor = (cursor + i + 1) % players;
            var offer = new RunOffer(BasicRuns.LeastScore);
            BasicRuns.Offer(View, this, player, ref offer);
            Give(team, offer);
            return;
        }
    }

    /// <summary>
    /// A run behind rests from its start, the others from their end. With a run of 2 s and a draw
    /// of 6, a run behind may be repeated 6 s after it began, an overlap only after 8 s.
    /// </summary>
    private float RestUntil(FootballMovementIntent intent, float now, float end, int key)
    {
        var values = View.Values;
        return intent switch
        {
            FootballMovementIntent.RunBehind => now + Variation.Within(values.RunBehindCooldown, key),
            FootballMovementIntent.DiagonalRun => end + Variation.Between(2.5f, 5f, key),
            FootballMovementIntent.OfferPassingLane => end + 1.5f,
            FootballMovementIntent.Overlap => end + Variation.Within(values.OverlapCooldown, key),
            FootballMovementIntent.Underlap => end + Variation.Within(values.UnderlapCooldown, key),
            FootballMovementIntent.ThirdManRun => end + Variation.Within(values.ThirdManRunCooldown, key),
            FootballMovementIntent.DropToLink => end + Variation.Within(values.DropToLinkCooldown, key),
            FootballMovementIntent.FarPostRun => end + Variation.Within(values.FarPostRunCooldown, key),
            FootballMovementIntent.EdgeOfBoxSupport => end + Variation.Within(values.EdgeSupportCooldown, key),
            _ => end + 1f,
        };
    }
}
