/*
 * Shows the level and coins of the profile, read and turned into text whenever it is enabled.
 * Paint then lays them out from the far end inwards, so the row stays aligned there however long
 * the numbers are.
 */
using System.Globalization;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Profile;
using Whistlemark.Widgets;

namespace Whistlemark.Career.Screens;

/// <summary>The referee's level and coins at the far end of a screen's title.</summary>
public sealed class LevelAndCoins : Graphic
{
    private string title = "", level = "", coins = "";

    protected override void OnEnable()
    {
        // Coins earned or spent while this is showing appear only after it is enabled again.
        var profile = RefereeData.Load();
        title = Texts.Get("UITexts", "levelLabel");
        level = profile.level.ToString(CultureInfo.InvariantCulture);
        coins = profile.cash.ToString("N0", Texts.Numbers);
    }

    protected override void Paint(Painter painter)
    {
        var style = Lettering.Number(20f);
        float x = painter.Width;
        Put(coins, style, Look.Chalk, 8f);
        painter.Sprite(Icon.Coin.At(20f), x -= 20f, (painter.Height - 20f) / 2f, Look.Chalk);
        x -= 24f;
        Put(level, style, Look.Chalk, 8f);
        Put(title, Lettering.Strong, Look.Ash, 0f);

        // Moves the shared x leftwards past the text and its gap, so the order of calls is the
        // order from the right. In a width of 400, coins 60 wide start at 340 and the icon at 312.
        void Put(string text, TextStyle letters, Colour ink, float gap)
        {
            float width = Painter.Measure(text, letters) + 1f;
            painter.Text(text, letters, ink, x -= width, 0f, width, painter.Height);
            x -= gap;
        }
    }
}
