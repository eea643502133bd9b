using Whistlemark.Engine.Input;
using Whistlemark.Engine.Storage;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Refereeing;

/// <summary>A page that explains something the first time it is needed, once for each player.</summary>
public sealed class FirstTimePage : Component
{
    public required string SettingsKey { get; init; }

    public static FirstTimePage Add(Transform screen, string name, string settingsKey, string text)
    {
        var page = screen.AddPage(name, 24f, 24f, 340f, 250f, Corner.TopRight);
        page.Add(new Entrance { TurnsLikeAPage = true, InSeconds = Motion.PageTurn });
        page.AddText("Title", "", Lettering.Heading, 24f, 34f, 292f, 36f).InTheirLanguage(text + "_title", capitals: true);
        page.AddParagraph("Text", "", Lettering.Body, 24f, 74f, 292f, 112f).InTheirLanguage(text + "_text");
        var close = page.AddButton(name + "Close", "", 24f, 192f, 292f, 44f).InTheirLanguage("close");
        (close.Shortcut, close.PadShortcut, close.Focusable) = (Key.N, PadButton.Select, false);
        var tutorial = page.Add(new FirstTimePage { SettingsKey = settingsKey });
        close.Click.Wire(tutorial.Close);
        page.Owner.SetActive(false);
        return tutorial;
    }

    public void ShowOnce()
    {
        if (Settings.GetNumber(SettingsKey) == 1) return;
        Owner.SetActive(true);
        Settings.Set(SettingsKey, 1);
        Settings.Save();
    }

    public void Close() => Owner.SetActive(false);
}
