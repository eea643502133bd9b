/*
 * Builds one league's page when constructed, adding texts, clubs and button to a new page in the
 * given frame. The referee's level is compared once, and the result decides the tag, the ink of
 * the club names, and the button's text, icon and state. A changed level thus needs a new page.
 * The World Cup gets a grid of colours in place of the list of clubs. A click passes the league to
 * the callback, and the caller decides what follows.
 */
using Whistlemark.Catalogue;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Menus.LeaguePicker;

/// <summary>A league on a page of the notebook: its name, its clubs, and the button that begins it.</summary>
internal sealed class LeaguePage
{
    public const float Width = 448f, Height = 388f;

    private const float Margin = 24f, RowHeight = 30f, ColumnWidth = 210f;
    private static readonly TextStyle nameStyle = new(Face.Heading, 38f, 38f);

    public LeaguePage(RectTransform frame, League league, float x, int refereeLevel, Action<League> choose)
    {
        // A level equal to the required one already opens the league.
        bool isLocked = refereeLevel < league.RequiredLevel;
        Rect = frame.AddPage($"League{league.Index}", x, 96f, Width, Height);
        Rect.AddText("Tier", Describe(league), Lettering.Strong, Margin, 34f, 280f, 22f, colour: Look.Pen2);
        Rect.AddParagraph("Name", league.Name, nameStyle, Margin, 58f, 320f, 76f);
        if (isLocked) AddLevelTag(league);

        if (league.Index == Leagues.WorldCupIndex) AddNations();
        else AddClubs(league, isLocked);

        string text = isLocked ? Texts.Get("UITexts", "league_opens_at", league.RequiredLevel) : Texts.Get("UITexts", "league_referee_this");
        Button = Rect.AddButton("ChooseLeague", text, Margin, 322f, Width - 2f * Margin, icon: isLocked ? Icon.Lock : Icon.Whistle);
        Button.Interactable = !isLocked;
        Button.Click.Wire(() => choose(league));
    }

    public RectTransform Rect { get; }

    public Button Button { get; }

    private static string Describe(League league)
    {
        // Clubs who meet each other twice play 2 * (clubs - 1) rounds, so 18 clubs make 34.
        int clubs = Clubs.Of(league.Index).Count();
        // The required level also serves to tell the kinds of league apart; a level not listed
        // here is described by its number of nations.
        return league.RequiredLevel switch
        {
            1 => Texts.Get("UITexts", "league_second_tier", 2 * (clubs - 1)),
            3 => Texts.Get("UITexts", "league_top_tier", 2 * (clubs - 1)),
            10 => Texts.Get("UITexts", "league_great_clubs", 2 * (clubs - 1)),
            _ => Texts.Get("UITexts", "league_nations", clubs),
        };
    }

    private void AddLevelTag(League league)
    {
        var tag = new Tag { Text = Texts.Get("UITexts", "level_short", league.RequiredLevel), Icon = Icon.Lock };
        Rect.AddRect("Level", Margin, 34f, tag.WantedWidth, 22f, Corner.TopRight).Add(tag);
    }

    private void AddClubs(League league, bool isLocked)
    {
        int row = 0;
        // The page has room for two columns of five, so clubs after the tenth are left out.
        foreach (var club in Clubs.Of(league.Index).Take(10))
        {
            // The whole division picks the column and the remainder the line: row 7 lands at x
            // 234, y 200.
            float x = Margin + row / 5 * ColumnWidth, y = 140f + row % 5 * RowHeight;
            // Only the first row of a column draws a line above itself; each row draws the one
            // below.
            if (row % 5 == 0) Rect.AddRule(x, y, 190f);
            Rect.AddSwatch("Kit", club.Kit.Shirt, club.Kit.Second, x, y + 6f, 18f);
            Rect.AddText("Club", Clubs.Shown(club.Name), Lettering.Strong, x + 30f, y, 160f, RowHeight, colour: isLocked ? Look.Pen2 : null);
            Rect.AddRule(x, y + RowHeight, 190f);
            row++;
        }
    }

    /// <summary>Forty-eight nations fit a page only by their colours: a column for each group.</summary>
    private void AddNations()
    {
        // Twelve columns share the 400 units between the margins, about 33.3 each.
        const float Column = (Width - 2f * Margin) / 12f;
        Rect.AddRule(Margin, 140f, Width - 2f * Margin);
        foreach (var group in Clubs.Of(Leagues.WorldCupIndex).GroupBy(static nation => nation.Group))
        {
            // The group's key counts from 0 and gives both the column and the letter, so key 2 is
            // the third column, C.
            float x = Margin + group.Key * Column, y = 172f;
            Rect.AddText("Group", ((char)('A' + group.Key)).ToString(), Lettering.Number(18f), x, 144f, Column, 24f, TextAlign.Centre);
            foreach (var nation in group)
            {
                Rect.AddSwatch(nation.Name, nation.Kit.Shirt, nation.Kit.Second, x + (Column - 20f) / 2f, y, 20f);
                // Four nations start at 172, 201, 230 and 259; the last swatch ends at 279, above
                // the closing rule at 290.
                y += 29f;
            }
        }

        Rect.AddRule(Margin, 290f, Width - 2f * Margin);
    }
}
