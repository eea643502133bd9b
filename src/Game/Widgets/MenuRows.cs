/*
 * Builds menu rows 48 high: AddRow puts a thin line at the top edge and a button on it,
 * AddCarousel does the same with a carousel. The caller places them, and key picks the text in the
 * player's language.
 */
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;

namespace Whistlemark.Widgets;

/// <summary>The plain rows of a menu, which stand on the picture behind them without a box.</summary>
internal static class MenuRows
{
    public const float Height = 48f;

    public static readonly TextStyle Lettering = new(Face.Bold, 20f);

    public static Button AddRow(RectTransform frame, string name, string key, Icon icon, float x, float y, float width)
    {
        AddLine(frame, x, y, width);
        var button = frame.AddButton(name, "", x, y, width, Height, icon, Lettering).InTheirLanguage(key);
        button.Get<ButtonFace>()!.IsBare = true;
        return button;
    }

    public static Carousel AddCarousel(RectTransform frame, string name, string key, Icon? icon, float x, float y, float width)
    {
        var rect = frame.AddRect(name, x, y, width, Height);
        var carousel = rect.Add(new Carousel());
        rect.Add(new CarouselFace { Icon = icon });
        // An empty key leaves the carousel without a translated text.
        return key.Length == 0 ? carousel : carousel.InTheirLanguage(key);
    }

    /// <summary>
    /// RuledLine thickens this where needed: at scale 0.5 it paints 1 / 0.5 = 2 units.
    /// </summary>
    public static void AddLine(RectTransform frame, float x, float y, float width) =>
        frame.AddRect("Line", x, y, width, 1f).Add(new RuledLine { Colour = Look.Chalk.WithOpacity(0.12f) });
}
