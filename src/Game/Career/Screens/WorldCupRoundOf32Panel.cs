/*
 * Shows the world cup knockout and lets the player pick a match to referee. Build makes the canvas
 * once and leaves it switched off; OpenPanel switches it on and calls RefreshPanel, which reads
 * the stages, makes a new tree and picks the match to start at. It ends in Show, which replaces
 * the whole page and refills boxes through AddMatch. Turn and Steer work out a view or a match and
 * call Show when the page has to change. RefreshPanel must run before either, because tree is null
 * until then.
 */
using Whistlemark.App.Loading;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;
using KnockoutDisplayMatch = Whistlemark.Career.WorldCupBracketResolver.KnockoutDisplayMatch;

namespace Whistlemark.Career.Screens;

/// <summary>
/// The world cup's knockout as a tree, four rounds at a time. The first round is too tall for one page and shows in
/// two halves; left and right follow the lines from match to match.
/// </summary>
public sealed class WorldCupRoundOf32Panel : Component
{
    private const int Columns = 4;
    /// <summary>
    /// RowStep separates the matches of the first column: eight of them stand from 136 down to 136
    /// + 7 * 64.5 = 587.5.
    /// </summary>
    private const float Left = 40f, ColumnStep = 312f, Top = 136f, RowStep = 64.5f;

    /// <summary>
    /// Holds the matches of the page on show; Steer takes a match missing here as a sign that
    /// another view must be drawn.
    /// </summary>
    private readonly Dictionary<KnockoutDisplayMatch, Button> boxes = [];
    private List<WorldCupBracketResolver.ActiveKnockoutStage> stages = [];
    private KnockoutTree tree = null!;
    private RectTransform frame = null!, page = null!;
    private FocusArea area = null!;
    private Label status = null!;
    private Button earlier = null!, later = null!;
    /// <summary>
    /// Runs from 0 to LastView. With five rounds that is (5 - 4) * 2 = 2: views 0 and 1 show the
    /// halves of rounds one to four, view 2 shows rounds two to five. With four rounds or fewer, 0
    /// is the only view.
    /// </summary>
    private int view;

    /// <summary>Both halves of the first round have a view of their own, and one shows the rest.</summary>
    private int LastView => Math.Max(0, tree.Rounds.Count - Columns) * 2;

    public static WorldCupRoundOf32Panel Build()
    {
        var canvas = Canvas.Create("KnockoutCanvas", order: 12, keepsPicture: true);
        // Lines of a pitch would read as lines of the bracket.
        canvas.Transform.AddStretched("Backdrop").Add(new Image { Colour = Look.Ink900, BlocksPointer = true });
        var panel = new WorldCupRoundOf32Panel();
        panel.BuildFrame(canvas.AddFrame());
        canvas.Owner.Add(panel);
        canvas.Owner.SetActive(false);
        return panel;
    }

    public bool CanOpenKnockoutPanel() => SelectedLeague.IsWorldCup && WorldCupBracketResolver.IsGroupStageFinished();

    /// <summary>Opens at the first match that can be refereed.</summary>
    public void OpenPanel()
    {
        if (!CanOpenKnockoutPanel()) return;
        Owner.SetActive(true);
        RefreshPanel();
    }

    public void ClosePanel() => Owner.SetActive(false);

    public void RefreshPanel()
    {
        bool isRead = WorldCupBracketResolver.TryGetKnockoutStagesForNavigation(out stages, out string error);
        status.Text = isRead ? "" : Texts.Get("UITexts", "knockout_unreadable");
        if (!isRead) Log.Error(error, this);
        tree = new KnockoutTree(stages);
        // Sorted by place within the round, so that the topmost open match gets the focus. A match
        // in none of the tree's rounds counts as int.MaxValue and comes last.
        var next = stages.Where(static stage => stage.IsCurrentlyPlayable).SelectMany(static stage => stage.Matches)
            .Where(static match => match.Score.Length == 0)
            .OrderBy(match => tree.RoundOf(match) < 0 ? int.MaxValue : tree.Rounds[tree.RoundOf(match)].ToList().IndexOf(match)).FirstOrDefault();
        Show(next is null ? LastView : ViewOf(next), next);
    }

    public void SelectMatch(KnockoutDisplayMatch match)
    {
        if (AsyncLoader.Instance is not { IsLoading: false } loader) return;
        // A waiting result is booked first and the click goes no further: the refreshed tree may
        // name other teams or open another stage, so the player has to choose again.
        if (PendingResult.IsWaiting)
        {
            if (PendingResult.Finish()) RefreshPanel();
            return;
        }

        MatchSelection.Select(match);
        loader.LoadScene("Divere");
    }

    private void BuildFrame(RectTransform rect)
    {
        frame = rect;
        // Set once, when the panel is built; RefreshPanel doesn't touch the title.
        frame.AddText("Title", SelectedLeague.Current.Name.ToUpperInvariant(), Lettering.Title, Left, 20f, 800f, 48f);
        frame.AddRect("Means", 840f, 24f, 400f, 40f).Add(new LevelAndCoins());
        status = frame.AddText("Status", "", Lettering.Heading, Left, 300f, 1200f, 40f, TextAlign.Centre);
        // The icon follows the reading direction, but the button keeps its place and its step.
        earlier = AddTurn("EarlierRounds", ScreenSpace.RightToLeft ? Icon.Right : Icon.Left, 1140f, -1);
        later = AddTurn("LaterRounds", ScreenSpace.RightToLeft ? Icon.Left : Icon.Right, 1192f, 1);
        LocalizedHints.AddTo(frame, ("Enter", PadButton.South, "hint_choose"),
            ("Q", PadButton.LeftShoulder, ""), ("E", PadButton.RightShoulder, "hint_rounds"), ("Esc", PadButton.East, "hint_career"));
        area = frame.Add(new FocusArea { Modal = true, Steers = Steer });
        area.Back.Wire(ClosePanel);
        area.TabChanged += Turn;
    }

    private Button AddTurn(string name, Icon icon, float x, int by)
    {
        var button = frame.AddButton(name, "", x, 668f, 48f, 40f, icon);
        button.Focusable = false;
        button.Click.Wire(() => Turn(by));
        return button;
    }

    private void Turn(int by)
    {
        int next = Math.Clamp(view + by, 0, LastView);
        // At either end the clamp gives the view already shown; stopping here keeps the page and
        // its focus.
        if (next != view) Show(next, null);
    }

    private int ViewOf(KnockoutDisplayMatch match)
    {
        int round = tree.RoundOf(match), first = tree.Rounds.Count - Columns;
        // The half matters for the first round only: of 16 matches, index 7 gives view 0 and index
        // 8 view 1. A match in no round, such as the one for third place, also lands on the last
        // view.
        if (first <= 0 || round != 0) return LastView;
        return tree.Rounds[0].ToList().IndexOf(match) < tree.Rounds[0].Count / 2 ? 0 : 1;
    }

    private void Show(int index, KnockoutDisplayMatch? focused)
    {
        view = index;
        (earlier.Interactable, later.Interactable) = (view > 0, view < LastView);
        // The buttons belong to the page that goes away below, so none of them may stay behind for
        // Steer to find.
        boxes.Clear();
        if (page is not null)
        {
            page.Owner.SetActive(false);
            page.Owner.Destroy();
        }

        page = frame.AddRect("Bracket", 0f, 0f, ScreenSpace.DesignWidth, ScreenSpace.DesignHeight);
        bool isRest = view == LastView;
        int firstRound = isRest ? Math.Max(0, tree.Rounds.Count - Columns) : 0;
        var lines = page.AddStretched("Lines").Add(new KnockoutLines());
        for (int column = 0; column < Columns && firstRound + column < tree.Rounds.Count; column++)
        {
            var round = tree.Rounds[firstRound + column];
            // A half takes the same share of each round: in view 1 a round of 16 gives the matches
            // 8 to 15 and a round of 2 the one at index 1.
            int half = isRest ? round.Count : round.Count / 2, from = isRest ? 0 : view * half;
            float x = Left + column * ColumnStep;
            page.AddText("Round", WorldCupBracketResolver.GetStageName(round[0].StageId), Lettering.Button, x, 92f, KnockoutMatchFace.Width, 24f,
                colour: column == 0 ? Look.Chalk : Look.Ash);
            for (int i = 0; i < half; i++)
            {
                // Spacing doubles with each column, which puts a match midway between the two that
                // lead to it. The first one stands at 136 in column 0, at 136 + 64.5 * 0.5 =
                // 168.25 in column 1 and at 136 + 64.5 * 3.5 = 361.75 in column 3.
                float y = Top + RowStep * ((i + 0.5f) * (1 << column) - 0.5f);
                AddMatch(round[from + i], x, y);
                // A quarter of this column's spacing is the way up or down to each earlier match:
                // 64.5 * 2 / 4 = 32.25 in column 1.
                if (column > 0) lines.Join(x, y, RowStep * (1 << column) / 4f, tree.Before(round[from + i]).Select(static match => match.Score.Length > 0));
            }
        }

        if (isRest && tree.Rounds.Count > 0) AddEnd();
        area.First = focused is not null && boxes.TryGetValue(focused, out var box) ? box : boxes.Values.FirstOrDefault();
        area.First?.TakeFocus();
    }

    /// <summary>The cup above the final, and below it the match for third place.</summary>
    private void AddEnd()
    {
        float x = Left + (Columns - 1) * ColumnStep;
        page.AddRect("Cup", x + 62f, 190f, 140f, 154f).Add(new Cup { IsWorldCup = true });
        if (tree.Bronze is not { } bronze) return;
        page.AddText("Round", WorldCupBracketResolver.GetStageName(bronze.StageId), Lettering.Button, x, 474f, KnockoutMatchFace.Width, 24f, colour: Look.Ash);
        AddMatch(bronze, x, 502f);
    }

    private void AddMatch(KnockoutDisplayMatch match, float x, float y)
    {
        bool playable = match.Score.Length == 0 && stages.Exists(stage => stage.IsCurrentlyPlayable && stage.PrimaryStageId == match.StageId);
        var box = page.AddRect($"Match{match.MatchNumber}", x, y, KnockoutMatchFace.Width, KnockoutMatchFace.Height);
        var button = box.Add(new Button());
        // Other matches keep a button without an action, so that steering can still pass through
        // them.
        if (playable) button.Click.Wire(() => SelectMatch(match));
        box.Add(new KnockoutMatchFace { Match = match, IsPlayable = playable });
        boxes[match] = button;
    }

    private bool Steer(Direction direction)
    {
        // With no box in focus FirstOrDefault gives an empty pair, whose Key is null.
        var here = boxes.FirstOrDefault(static box => box.Value.IsFocused).Key;
        if (here is null) return false;
        // Groups as (direction == Right) != RightToLeft, so Left leads forward where the script
        // runs from right to left.
        bool forward = direction == Direction.Right != ScreenSpace.RightToLeft;
        var there = direction switch
        {
            Direction.Up => Beside(here, -1),
            Direction.Down => Beside(here, 1),
            _ => forward ? tree.After(here) : tree.Before(here).FirstOrDefault(),
        };
        if (there is null) return true;
        // Down from the eighth match of 16 leads to the ninth, which only view 1 has, so the page
        // changes. In later rounds a missing neighbour brings up the last view.
        if (boxes.TryGetValue(there, out var box)) box.TakeFocus();
        else Show(ViewOf(there), there);
        return true;
    }

    private KnockoutDisplayMatch? Beside(KnockoutDisplayMatch match, int by)
    {
        // This match is in none of the rounds, so it must be dealt with before RoundOf serves as
        // an index.
        if (match == tree.Bronze) return by < 0 ? tree.Rounds[^1][0] : null;
        var round = tree.Rounds[tree.RoundOf(match)];
        // A round of one is the final, with the match for third place below it. Elsewhere an index
        // of -1 or past the end gives null, and the focus stays.
        return round.Count == 1 ? by > 0 ? tree.Bronze : null : round.ElementAtOrDefault(round.ToList().IndexOf(match) + by);
    }
}
