/*
 * Loads the referee's saved data, labels the main button from it and chooses which scene that
 * button opens. A currentLeagueIndex of -1 means that no league is chosen, and both the label and
 * the destination depend on it. OnCreate has to load the data before the first frame looks for the
 * next match and writes the label. A change of language writes the label again from the match
 * already found.
 */
using Whistlemark.App;
using Whistlemark.Career;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.UI;
using Whistlemark.Profile;
using Whistlemark.Widgets;

namespace Whistlemark.Menus.Home;

/// <summary>
/// The way from the first screen into the career, and out of the game. The main button knows how far the referee
/// has come: it begins a career, or goes on with the next match.
/// </summary>
public sealed class MainMenu : Component
{
    public AudioSource? whistleSound;
    public Button? whistleButton;

    /// <summary>The main button's face.</summary>
    public ButtonFace? buttonText;

    private RefereeData data = null!;
    /// <summary>
    /// Looked up once, on the first frame; null when no league is chosen or no unplayed match is
    /// found.
    /// </summary>
    private (int Week, string Home, string Away)? next;

    public void PlayMatchScene() => SceneManager.Load(data.currentLeagueIndex == -1 ? SceneNumbers.LeaguePicker : SceneNumbers.Hub);

    public void BackToHomeScene() => SceneManager.Load(SceneNumbers.Home);

    public void QuitGame() => Runtime.Quit();

    public void OnWhistleButtonClicked() => whistleSound.OrNone()?.Play();

    public void RefreshMainButtonText()
    {
        if (!buttonText.IsAlive()) return;
        bool begins = data.currentLeagueIndex == -1;
        buttonText.Text = Texts.Selected.Upper(Texts.Get("UITexts", begins ? "startRefereeing" : "continueButton"));
        // Without a league it asks for one; with one it names the next match, or just the league
        // if there is none.
        buttonText.Detail = begins ? Texts.Get("UITexts", "home_choose_league")
            : next is { } match ? Texts.Get("UITexts", "home_next_match", match.Week, Clubs.Shown(match.Home), Clubs.Shown(match.Away))
            : Leagues.Of(data.currentLeagueIndex).Name;
    }

    protected override void OnCreate()
    {
        data = RefereeData.Load();
        SelectedLeague.currentLeagueIndex = data.currentLeagueIndex;
    }

    protected override void OnEnable() => Texts.LocaleChanged += OnSelectedLocaleChanged;

    protected override void OnDisable() => Texts.LocaleChanged -= OnSelectedLocaleChanged;

    protected override void OnFirstFrame()
    {
        if (data.currentLeagueIndex != -1) next = FindNextMatch();
        RefreshMainButtonText();
        if (whistleButton.IsAlive()) whistleButton.Click.Add(OnWhistleButtonClicked);
    }

    private static (int Week, string Home, string Away)? FindNextMatch()
    {
        var fixtures = Fixtures.Load();
        // A playable week outside the list gives null here, which passes through to a null result.
        var week = fixtures.Weeks.ElementAtOrDefault(fixtures.PlayableWeek);
        var match = week?.matches.FirstOrDefault(static match => !match.IsPlayed);
        // A match can only have come from an existing week, hence the week! here.
        return match is null ? null : (week!.weekNumber, match.homeTeam, match.awayTeam);
    }

    private void OnSelectedLocaleChanged(Locale locale) => RefreshMainButtonText();
}
