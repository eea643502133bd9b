using Whistlemark.Engine.Localization;
using Whistlemark.Widgets;

namespace Whistlemark.App.Options;

/// <summary>Steps through the game's languages. The whole game follows at once, and the choice is remembered.</summary>
public sealed class LoginLanguageSelector : Component
{
    private Carousel carousel = null!;

    public void SelectPreviousLanguage() => MoveLanguage(-1);

    public void SelectNextLanguage() => MoveLanguage(1);

    public void MoveLanguage(int by)
    {
        var languages = Texts.Locales;
        int now = languages.ToList().IndexOf(Texts.Selected);
        PlayerLanguage.Choose(languages[(now + by % languages.Count + languages.Count) % languages.Count]);
    }

    protected override void OnCreate()
    {
        carousel = Get<Carousel>()!;
        carousel.RightIsNext = true;
        carousel.Stepped += MoveLanguage;
    }

    protected override void OnEnable()
    {
        Texts.LocaleChanged += Show;
        Show(Texts.Selected);
    }

    protected override void OnDisable() => Texts.LocaleChanged -= Show;

    private void Show(Locale locale) => Get<CarouselFace>()!.Value = locale.Name;
}
