/*
 * Shows one country's leagues at a time and takes the referee to the hub once he has one. The
 * first frame reads his profile and leaves at once if a league is already chosen; otherwise it
 * fills in level and coins and opens the remembered country. SetCountry is the way to change
 * country: it stores the choice, starts the page turn and has RefreshCountryUI rebuild the pages.
 * OnUpdate then widens them until the turn is done.
 */
using System.Globalization;
using Whistlemark.App;
using Whistlemark.App.Notices;
using Whistlemark.Career;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Storage;
using Whistlemark.Engine.UI;
using Whistlemark.Profile;
using Whistlemark.Widgets;

namespace Whistlemark.Menus.LeaguePicker;

/// <summary>Where the referee chooses his competition: up and down through the countries, left and right through their leagues.</summary>
public sealed class LeagueSelectionPanel : Component
{
    private const string SelectedCountryKey = "selectedCountryIndex", InfoPanelShownKey = "infoPanelShown";

    public IReadOnlyList<CountryLeagues> countries = CountryLeagues.All;
    public SceneObject? infoPanel;

    /// <summary>Where the pages of the chosen country go.</summary>
    public required RectTransform pages;
    public required FocusArea area;
    public required LevelRoad road;
    public required Label levelText;
    public required Label coinText;

    /// <summary>The countries' rows, in their order.</summary>
    public readonly List<CountryRow> rows = [];

    private int currentCountryIndex;
    /// <summary>
    /// Must be set before the first SetCountry, because each new page compares it with the league's
    /// required level.
    /// </summary>
    private int level;
    /// <summary>
    /// Real time at which the page turn began; negative while none is running.
    /// </summary>
    private double turnedAt = -1;

    public void PrevCountry() => SetCountry(currentCountryIndex - 1);

    public void NextCountry() => SetCountry(currentCountryIndex + 1);

    public void SetCountry(int index)
    {
        if (countries.Count == 0) return;
        // Steps past either end wrap around: with nine countries, -1 becomes 8 and 9 becomes 0. A
        // remembered index that is out of range is brought back the same way.
        currentCountryIndex = index < 0 ? countries.Count - 1 : index >= countries.Count ? 0 : index;
        Settings.Set(SelectedCountryKey, currentCountryIndex);
        Settings.Save();
        turnedAt = GameTime.RealNow;
        RefreshCountryUI();
    }

    public void RefreshCountryUI()
    {
        for (int i = 0; i < rows.Count; i++) rows[i].IsChosen = i == currentCountryIndex;
        // Going backwards keeps the remaining indices valid even if a page leaves the list while
        // it is being removed.
        for (int i = pages.Children.Count - 1; i >= 0; i--)
        {
            pages.Children[i].Owner.SetActive(false);
            pages.Children[i].Owner.Destroy();
        }

        var leagues = countries[currentCountryIndex].Leagues;
        Button? first = null;
        for (int i = 0; i < leagues.Count; i++)
        {
            // Both layouts centre on 776: a single page spans 552 to 1000, while two span 312 to
            // 760 and 792 to 1240.
            float x = leagues.Count == 1 ? 552f : 312f + i * 480f;
            var page = new LeaguePage(pages, leagues[i], x, level, OnLeagueSelected);
            // Of two leagues the best one that is open invites first.
            if (first is null || page.Button.Interactable) first = page.Button;
        }

        // If no league is open this is still the first page's button; a country without leagues
        // leaves it null.
        area.First = first;
        first?.TakeFocus();
    }

    public void OnLeagueSelected(League league)
    {
        // The tracker has the last word; the hub loads only if it accepts the league, and
        // otherwise a notice appears.
        if (LeagueProgressTracker.TryChooseLeague(league.Index)) SceneManager.Load(SceneNumbers.Hub);
        else Notice.Show(Texts.Get("UITexts", "league_not_available"));
    }

    public void ShowInfoPanel() => infoPanel?.SetActive(true);

    public void HideInfoPanel() => infoPanel?.SetActive(false);

    protected override void OnFirstFrame()
    {
        var profile = RefereeData.Load();
        // Returns before steering and pages are set up, since this scene is being left.
        if (profile.currentLeagueIndex != -1)
        {
            SceneManager.Load(SceneNumbers.Hub);
            return;
        }

        level = road.Level = profile.level;
        levelText.Text = profile.level.ToString(CultureInfo.InvariantCulture);
        coinText.Text = profile.cash.ToString("N0", Texts.Numbers);
        area.Steers = Steer;
        if (countries.Count == 0)
        {
            Log.Error("countries[] boş! Sahneden ülke/lig mapping ekle.");
            return;
        }

        road.Refresh();
        SetCountry(Settings.GetNumber(SelectedCountryKey));
        // The stored mark lets the panel open by itself only once; later it takes a call to
        // ShowInfoPanel.
        if (Settings.Has(InfoPanelShownKey)) return;
        ShowInfoPanel();
        Settings.Set(InfoPanelShownKey, 1);
        Settings.Save();
    }

    /// <summary>A new country's pages are turned over from their punched edge.</summary>
    protected override void OnUpdate()
    {
        if (turnedAt < 0) return;
        float done = Motion.Done(GameTime.RealNow, turnedAt, Motion.PageTurn);
        // Pages grow in width only, from 2% to full, and the floor keeps the scale from reaching
        // zero.
        foreach (var page in pages.Children) page.LocalScale = new(1f, MathF.Max(0.02f, done), 1f);
        // Cleared only after the last scale has been written, so the pages don't stay slightly
        // narrow.
        if (done >= 1f) turnedAt = -1;
    }

    private bool Steer(Direction direction)
    {
        if (direction == Direction.Up) PrevCountry();
        else if (direction == Direction.Down) NextCountry();
        // Reports just up and down as handled, whether or not the country changed.
        return direction is Direction.Up or Direction.Down;
    }
}
