/*
 * Builds a panel for one upgrade and keeps its level, bar, price and button in step with the
 * profile. OnCreate makes the widgets, and UpdateUI fills them when the panel is enabled and
 * whenever the manager reports an update. Holding the button tries to buy a level through the shop
 * and then has the manager update, whether or not the purchase went through.
 */
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.UI;
using Whistlemark.Profile;
using Whistlemark.Widgets;

namespace Whistlemark.Career.Screens;

/// <summary>An upgrade with its level, and the button that buys the next one. Coins are gone once they are spent, so it is held.</summary>
public sealed class UpgradeButton : Component
{
    public const float Width = 288f, Height = 236f;

    private Button button = null!;
    private Label levelText = null!;
    private ProgressBar bar = null!;
    private ButtonFace buttonText = null!;

    public required UpgradeKind Kind { get; init; }

    public required RefereeManager Manager { get; init; }

    /// <summary>
    /// Goes both into the price on the button and into the purchase, so the two start from the same
    /// sum.
    /// </summary>
    public int baseCost = 100;

    public static UpgradeButton AddTo(RectTransform page, UpgradeKind kind, RefereeManager manager, float x, float y) =>
        page.AddInkPanel($"Upgrade_{kind.Type}", x, y, Width, Height).Add(new UpgradeButton { Kind = kind, Manager = manager });

    public void OnUpgradeClick()
    {
        UpgradeShop.TryBuy(Kind.Type, baseCost, out _);
        Manager.UpdateUI();
    }

    protected override void OnCreate()
    {
        var panel = (RectTransform)Transform;
        panel.AddIcon("Sign", Kind.Icon, 20f, 20f, 32f);
        panel.AddText("Name", Texts.Selected.Upper(Text(Kind.NameKey)), Lettering.Heading, 64f, 18f, Width - 84f, 36f);
        panel.AddParagraph("Use", Text(Kind.UseKey), Lettering.Body, 20f, 58f, Width - 40f, 66f, colour: Look.Ash);
        // Level and button start with empty texts; UpdateUI writes them, and needs the fields set
        // here to do so.
        levelText = panel.AddText("Level", "", Lettering.Strong, 20f, 126f, 160f, 22f);
        bar = panel.AddProgress("Bar", 20f, 153f, Width - 40f, 6f);
        button = panel.AddButton($"Buy_{Kind.Type}", "", 16f, Height - 60f, Width - 32f, 46f, Icon.Coin);
        // The button has to be held for half a second before it counts, so a brief press spends
        // nothing.
        button.HoldSeconds = 0.5f;
        button.Click.Wire(OnUpgradeClick);
        buttonText = button.Get<ButtonFace>()!;
    }

    protected override void OnEnable()
    {
        Manager.Updated += UpdateUI;
        // Fills the panel at once, since updates that came while it was disabled were missed.
        UpdateUI(RefereeData.Load());
    }

    protected override void OnDisable() => Manager.Updated -= UpdateUI;

    private static string Text(string key) => Texts.Get("UITexts", key);

    private void UpdateUI(RefereeData data)
    {
        int level = Math.Max(data.upgrades.LevelOf(Kind.Type), 1), price = data.upgrades.PriceOf(Kind.Type, baseCost);
        bool isHighest = level >= Upgrades.HighestLevel;
        levelText.Text = $"{Text("levelLabel")} {level}";
        // The root lets low levels fill more of the bar: a quarter of the highest level fills half
        // of it.
        bar.Share = MathF.Sqrt(level / (float)Upgrades.HighestLevel);
        buttonText.Text = isHighest ? Text("maxLabel") : Texts.Get("UITexts", "currencyLabel", price);
        // Coins that just cover the price are enough: at a price of 300, 300 coins enable the
        // button and 299 don't. At the highest level it stays disabled whatever the cash.
        button.Interactable = !isHighest && data.cash >= price;
    }
}
