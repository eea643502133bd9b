/*
 * Shows one week of fixtures at a time and starts the match the referee picks. Load reads the
 * fixtures and opens the playable week; DisplayWeekMatches then discards the old list and builds a
 * new one, with a large card for the next match or the way on, and rows for the rest. Turning a
 * week rebuilds only the list, while a new group or a finished pending result loads everything
 * again. The list of open buttons belongs to the week on show and drives focus, steering and the
 * marks in the table.
 */
using Whistlemark.App.Loading;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Profile;
using Whistlemark.Widgets;

namespace Whistlemark.Career.Screens;

/// <summary>
/// The fixtures, a page for each week. It opens at the week that can be played; the others are there to be read.
/// In the world cup it shows the weeks of one group, and the groups can be turned as well.
/// </summary>
public sealed class MatchSchedule : Component
{
    private const float ListBottom = 500f, PageBottom = 550f, CardHeight = 162f, MostRow = 84f;

    /// <summary>
    /// The matches of the shown week that have a button. Empty means there is nothing to referee,
    /// and then the heading takes the focus.
    /// </summary>
    private readonly List<(Button Button, MatchData Match)> open = [];
    /// <summary>
    /// Cards and rows hold this same set, so it is cleared and refilled, not replaced; that way a
    /// change reaches those already on the page.
    /// </summary>
    private readonly HashSet<string> promised = [];
    private Fixtures fixtures = null!;
    private PageStepper weekHeading = null!;
    private PageStepper? groupHeading;
    private RectTransform page = null!, list = null!;
    private int currentWeekIndex;

    public required Teams Table { get; init; }

    public required FocusArea Area { get; init; }

    public required LeagueEndChecker Season { get; init; }

    /// <summary>What only makes sense while there are matches left.</summary>
    public required SceneObject Footer { get; init; }

    public required WorldCupRoundOf32Panel Bracket { get; init; }

    /// <summary>The matches turn below the headings, and not over them.</summary>
    private float ListTop => groupHeading is null ? 88f : 132f;

    public void ShowPreviousWeek() => ShowWeek(currentWeekIndex - 1);

    public void ShowNextWeek() => ShowWeek(currentWeekIndex + 1);

    public void DisplayWeekMatches(int weekIndex)
    {
        // An index outside the weeks leaves the page as it stands.
        if (weekIndex < 0 || weekIndex >= fixtures.Weeks.Count) return;
        currentWeekIndex = weekIndex;
        Clear();
        weekHeading.Text = Texts.Selected.Upper(Text("weekText", fixtures.Weeks[weekIndex].weekNumber));
        (weekHeading.HasPrevious, weekHeading.HasNext) = (weekIndex > 0, weekIndex < fixtures.Weeks.Count - 1);

        var matches = fixtures.Weeks[weekIndex].matches;
        float y = 0f;
        // The fallback is -1 because 0 is the first match.
        int next = Enumerable.Range(0, matches.Length).FirstOrDefault(index => fixtures.CanPlay(weekIndex, index), -1);
        // The first playable match gets the card. Without one, only the playable week with all
        // matches played may offer the way on. AddWayOn has to be asked last, as it adds its card
        // while answering.
        if (next >= 0)
        {
            AddNextMatch(next, matches[next], y);
            y += CardHeight + 12f;
        }
        else if (weekIndex == fixtures.PlayableWeek && matches.All(static match => match.IsPlayed) && AddWayOn(y))
        {
            y += CardHeight + 12f;
        }

        int others = next < 0 ? matches.Length : matches.Length - 1;
        // The rows share what the card leaves, up to 84 each. With the footer showing, no groups
        // and five matches, 500 - 88 - 174 leaves 238, or 59.5 for each of four rows. The lower
        // limit of 1 avoids dividing by zero when the card holds the only match.
        float height = MathF.Min(((Footer.ActiveSelf ? ListBottom : PageBottom) - ListTop - y) / Math.Max(others, 1), MostRow);
        for (int i = 0; i < matches.Length; i++)
        {
            if (i == next) continue;
            AddRow(i, matches[i], y, height);
            y += height;
        }

        list.AddRule(20f, y, 412f);
        if (list.Owner.GetInChildren<Button>() is { } first) (Area.First = first).TakeFocus();
    }

    /// <summary>Starts a match of the week that can be played.</summary>
    public void SelectMatch(int weekIndex, int matchIndex)
    {
        // A press does nothing without a loader or while a scene is loading, so a second press
        // can't select another match.
        if (AsyncLoader.Instance is not { IsLoading: false } loader) return;
        if (PendingResult.IsWaiting)
        {
            // The disk was full when the last match ended. It comes first, and may have filled this week.
            if (PendingResult.Finish()) Load();
            // Leaves even after success: the indices belong to the week before the reload, so he
            // has to choose again.
            return;
        }

        fixtures.Select(weekIndex, matchIndex);
        loader.LoadScene("Divere");
    }

    protected override void OnCreate()
    {
        page = (RectTransform)Transform;
        // The order matters: the week heading's place and ListTop depend on whether there is a
        // group heading, and Load writes to both headings.
        if (SelectedLeague.IsWorldCup) groupHeading = PageStepper.AddTo(page, "Group", 34f, WorldCupData.StepGroup);
        weekHeading = PageStepper.AddTo(page, "Week", groupHeading is null ? 36f : 80f, step => ShowWeek(currentWeekIndex + step));
        Area.First = weekHeading.Get<Control>();
        Load();
    }

    protected override void OnEnable()
    {
        WorldCupData.GroupChanged += HandleWorldCupGroupChanged;
        Area.Steers = Steer;
        // He may come from the page on which he accepts them.
        promised.Clear();
        foreach (var offer in RefereeData.Load().activeBribes)
            if (offer.accepted) promised.Add(offer.targetTeam);
    }

    /// <summary>
    /// Undoes what OnEnable attached; otherwise a change of group would still rebuild the page
    /// while it is hidden.
    /// </summary>
    protected override void OnDisable()
    {
        WorldCupData.GroupChanged -= HandleWorldCupGroupChanged;
        Area.Steers = null;
    }

    /// <summary>The clubs of the match at hand are marked in the table.</summary>
    protected override void OnUpdate()
    {
        // Stays null when no match button has the focus, and then Mark is given no teams.
        MatchData? focused = null;
        foreach (var (button, match) in open)
            if (button.IsFocused) focused = match;
        Table.Mark(focused?.homeTeam, focused?.awayTeam);
    }

    private static string Text(string key, params ReadOnlySpan<object?> arguments) => Texts.Get("UITexts", key, arguments);

    /// <summary>Left and right turn the weeks from any match.</summary>
    private bool Steer(Direction direction)
    {
        // False means that the direction wasn't used here. Left and right count as used even at
        // the first or last week, where nothing turns.
        if (open.Count == 0 || direction is Direction.Up or Direction.Down) return false;
        // Compares two truths: right means the next week, unless the screen reads from right to
        // left, where left does.
        if (direction == Direction.Right != ScreenSpace.RightToLeft) ShowNextWeek();
        else ShowPreviousWeek();
        return true;
    }

    private void HandleWorldCupGroupChanged(int group)
    {
        Load();
        // Loading gives the focus to a match button if there is one; this returns it to the
        // heading, so the groups can be turned on.
        groupHeading?.Get<Control>()?.TakeFocus();
    }

    private void Load()
    {
        fixtures = Fixtures.Load();
        // Must come before DisplayWeekMatches, which sizes the rows by whether the footer shows.
        Footer.SetActive(!LeagueProgressTracker.IsLeagueFinished());
        if (groupHeading is not null) groupHeading.Text = Texts.Selected.Upper($"{Text("groupText")} {WorldCupData.GetCurrentGroupId()}");
        DisplayWeekMatches(fixtures.PlayableWeek);
    }

    private void ShowWeek(int index)
    {
        if (index < 0 || index >= fixtures.Weeks.Count) return;
        DisplayWeekMatches(index);
        // Weeks without a match to referee leave nothing else to stand on.
        if (open.Count == 0) weekHeading.Get<Control>()!.TakeFocus();
    }

    private void Clear()
    {
        open.Clear();
        if (list is not null)
        {
            // Hidden first, so that the old list is out of view whenever the destruction takes
            // effect.
            list.Owner.SetActive(false);
            list.Owner.Destroy();
        }

        list = page.AddRect("Matches", 0f, ListTop, page.ActualSize.X, PageBottom - ListTop);
        list.Add(new Entrance { TurnsLikeAPage = true, InSeconds = Motion.PageTurn });
    }

    private void AddNextMatch(int index, MatchData match, float y)
    {
        var card = MatchCard.AddTo(list, y, CardHeight);
        (card.First, card.Second, card.Promised) = (match.homeTeam, match.awayTeam, promised);
        int home = Table.PlaceOf(match.homeTeam), away = Table.PlaceOf(match.awayTeam);
        // Places are mentioned only once the table has begun and both teams have one; a place of 0
        // or less counts as none.
        if (Table.HasBegun && home > 0 && away > 0) card.Remark = Text("places_in_table", home, away);
        var button = card.AddButton($"Play{index + 1}", Text("referee_this_match"), Icon.Whistle);
        button.Click.Wire(() => SelectMatch(currentWeekIndex, index));
        open.Add((button, match));
    }

    /// <summary>After the last match of all there is a champion, and after the groups there is the knockout.</summary>
    private bool AddWayOn(float y)
    {
        bool isOver = LeagueProgressTracker.IsLeagueFinished();
        // Returning false leaves the page untouched, and the caller then gives the rows the full
        // height.
        if (!isOver && !Bracket.CanOpenKnockoutPanel()) return false;
        var card = MatchCard.AddTo(list, y, CardHeight);
        if (isOver)
        {
            (card.First, card.Second) = (Text("season_over"), LeagueProgressTracker.FindChampionTeam());
            // In the world cup the finished bracket stays within reach. The two buttons share the
            // card's 412, each 182 wide and without an icon.
            int buttons = SelectedLeague.IsWorldCup ? 2 : 1;
            card.AddButton("NextSeason", Text("season_next"), Icon.Whistle, of: buttons).Click.Wire(Season.OnContinueButtonClick);
            if (buttons == 2) card.AddButton("OpenKnockout", Text("tab_knockout"), Icon.Cup, place: 1, of: buttons).Click.Wire(Bracket.OpenPanel);
        }
        else
        {
            card.First = Text("knockout_waits");
            card.AddButton("OpenKnockout", Text("knockout_open"), Icon.Cup).Click.Wire(Bracket.OpenPanel);
        }

        return true;
    }

    private void AddRow(int index, MatchData match, float y, float height)
    {
        var rect = list.AddRect($"Match{index + 1}", 20f, y, 412f, height);
        // A week can have several playable matches: the first is on the card, and the others get a
        // small button in their row. Only these rows learn of promised teams.
        bool canPlay = fixtures.CanPlay(currentWeekIndex, index);
        rect.Add(new FixtureRow { Match = match, Promised = canPlay ? promised : null });
        if (!canPlay) return;
        var button = rect.AddButton($"Play{index + 1}", Text("referee_match"), 308f, (height - 38f) / 2f, 104f, 38f, style: Lettering.Strong,
            align: TextAlign.Centre);
        button.Click.Wire(() => SelectMatch(currentWeekIndex, index));
        open.Add((button, match));
    }
}
