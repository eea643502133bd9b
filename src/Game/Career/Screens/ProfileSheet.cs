/*
 * Paints the referee's level, experience, rating, coins, upgrades and cards from one loaded
 * profile. Show takes in a profile, on enabling and whenever the manager reports an update, and
 * makes the texts that change only then. The coins are the exception: Show notes the old sum and
 * the time, and each paint works out the number between old and new from them.
 */
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Profile;
using Whistlemark.Refereeing;
using Whistlemark.Widgets;

namespace Whistlemark.Career.Screens;

/// <summary>The referee at a glance: level, rating, coins, what he has learnt and how many cards he may show.</summary>
public sealed class ProfileSheet : Graphic
{
    private const float Side = 20f;

    private RefereeData profile = new();
    private string level = "", experience = "", rating = "";
    private string coins = "";
    /// <summary>
    /// The number that the coins text was last made from; -1 makes even a first count of 0 differ,
    /// so that its text gets made.
    /// </summary>
    private int coinsBefore, coinsShown = -1;
    private double coinsChangedAt = -100;

    public required RefereeManager Manager { get; init; }

    /// <summary>
    /// Gives Show a loaded profile to compare with. Against the blank one of the field, the saved
    /// cash could pass for a change, and the coins would start counting as the sheet opens.
    /// </summary>
    protected override void OnCreate()
    {
        profile = RefereeData.Load();
        coinsBefore = profile.cash;
    }

    protected override void OnEnable()
    {
        // Updates are missed while the sheet is disabled, so enabling subscribes and also loads
        // the profile afresh.
        Manager.Updated += Show;
        Show(RefereeData.Load());
    }

    protected override void OnDisable() => Manager.Updated -= Show;

    protected override void Paint(Painter painter)
    {
        float width = painter.Width - 2f * Side;
        painter.Text(level, Lettering.Button, Look.Chalk, Side, 104f, 110f, 24f);
        painter.Text(experience, Lettering.Body, Look.Ash, Side + 80f, 104f, width - 80f, 24f, TextAlign.End);
        // A level that needs 0 points would divide by zero, hence the 1. With 30 points of 120 the
        // bar is a quarter full.
        PaintBar(painter, Side, 131f, width, 8f, profile.levelXP / (float)Math.Max(profile.xpToNextLevel, 1), Look.Flag);

        PaintTile(painter, Side, rating, Text("refereeRatingTitle"));
        PaintTile(painter, Side + width / 2f + 4f, CoinsAt(painter.Now), Text("coinEarnedTitle"));

        painter.Text(Text("tab_upgrades"), Lettering.Strong, Look.Chalk, Side, 244f, width, 24f);
        // Six kinds at 38 each end at 271 + 228 = 499, above the cards at 527. A seventh would end
        // at 537 and run into them.
        for (int i = 0; i < UpgradeKind.All.Count; i++) PaintUpgrade(painter, UpgradeKind.All[i], 271f + i * 38f, width);
        PaintCards(painter, 527f);
    }

    private static string Text(string key) => Texts.Get("UITexts", key);

    private static void PaintBar(Painter painter, float x, float y, float width, float height, float share, Colour colour)
    {
        painter.Sprite(Boxes.Round4, x, y, width, height, Look.InkLine);
        painter.Sprite(Boxes.Round4, x + 1f, y + 1f, width - 2f, height - 2f, Look.Ink900);
        // The filled part is never narrower than it is high, which leaves room for its round ends:
        // 5% of a bar of 54 by 6 would be 2.7 wide and is painted 6 wide. A share of 0 paints
        // none, and one above 1 stops at the full width.
        if (share > 0f) painter.Sprite(Boxes.Round4, x, y, MathF.Max(height, width * Scalars.Clamp01(share)), height, colour);
    }

    private static void PaintTile(Painter painter, float x, string value, string title)
    {
        painter.Sprite(Boxes.Round6, x, 159f, 108f, 66f, Look.Ink700);
        painter.Text(value, Lettering.Number(26f), Look.Chalk, x + 12f, 167f, 92f, 34f);
        painter.Text(title, Lettering.Note, Look.Ash, x + 12f, 199f, 92f, 18f);
    }

    private void Show(RefereeData now)
    {
        // Has to come before the new profile replaces the old one, whose cash is where the count
        // starts. An update with the same cash leaves a running count alone.
        if (now.cash != profile.cash) (coinsBefore, coinsChangedAt) = (profile.cash, GameTime.RealNow);
        profile = now;
        level = $"{Text("levelLabel")} {now.level}";
        experience = $"{now.levelXP} / {now.xpToNextLevel} XP";
        rating = now.ratings.Count == 0 ? "–" : now.GetAverageRating().ToString("F1", Texts.Numbers);
    }

    private string CoinsAt(double now)
    {
        // The part of the difference still to go is added to the new sum: from 500 to 400 coins,
        // with 0.5 remaining, it shows 400 + 50 = 450. The cast drops fractions towards zero, so
        // the count ends exactly on the new sum.
        int count = profile.cash + (int)((coinsBefore - profile.cash) * Motion.Remaining(now, coinsChangedAt, Motion.CountUp));
        // Painting asks for this again and again, so a new text is made only when the whole number
        // has changed.
        if (count != coinsShown) coins = (coinsShown = count).ToString("N0", Texts.Numbers);
        return coins;
    }

    private void PaintUpgrade(Painter painter, UpgradeKind kind, float y, float width)
    {
        // A stored level below 1 is shown as 1, as on the upgrade buttons.
        int reached = Math.Max(profile.upgrades.LevelOf(kind.Type), 1);
        painter.Fill(Side, y, width, 1f, Look.InkLine.WithOpacity(0.6f));
        painter.Sprite(kind.Icon.At(20f), Side, y + 9f, Look.Ash);
        painter.Text(Text(kind.NameKey), Lettering.Strong, Look.Chalk, Side + 32f, y, 100f, 38f);
        // The first levels are the ones that are bought one by one: they get more of the bar.
        PaintBar(painter, Side + 136f, y + 16f, 54f, 6f, MathF.Sqrt(reached / (float)Upgrades.HighestLevel), Look.Ash);
        painter.Text(Numbers.Of(reached), Lettering.Number(17f), Look.Chalk, Side + width - 36f, y, 36f, 38f, TextAlign.End);
    }

    private void PaintCards(Painter painter, float y)
    {
        var (yellow, red) = CardAllowance.OfAuthority(profile.upgrades.authorityLevel);
        CardShape.Paint(painter, CardKind.Yellow, Side, y, 13f, 18f);
        painter.Text(Numbers.Of(yellow), Lettering.Number(16f), Look.Chalk, Side + 20f, y - 2f, 24f, 22f);
        CardShape.Paint(painter, CardKind.Red, Side + 46f, y, 13f, 18f);
        painter.Text(Numbers.Of(red), Lettering.Number(16f), Look.Chalk, Side + 66f, y - 2f, 24f, 22f);
        painter.Text(Text("cards_each_half"), Lettering.Note, Look.Ash, Side + 88f, y - 2f, painter.Width - 2f * Side - 88f, 22f);
    }
}
