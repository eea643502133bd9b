using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Storage;

namespace Whistlemark.App;

/// <summary>The language that the player chose last, kept between runs.</summary>
public static class PlayerLanguage
{
    public const string SelectedLocaleCodeKey = "selected-locale";

    /// <summary>Goes back to the remembered language; one that the game no longer knows is ignored.</summary>
    public static void Restore()
    {
        if (Texts.FindLocale(Settings.GetText(SelectedLocaleCodeKey)) is { } remembered) Texts.Selected = remembered;
    }

    public static void Choose(Locale locale)
    {
        Texts.Selected = locale;
        Settings.Set(SelectedLocaleCodeKey, locale.Code);
        Settings.Save();
    }
}
