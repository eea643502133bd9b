using Whistlemark.App.Advertising;
using Whistlemark.App.Quality;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.App.Options;

/// <summary>
/// The player's settings, on the home screen and during a match alike. Every change counts at once and is kept;
/// there is nothing to confirm.
/// </summary>
public sealed class SettingsPanel : Component
{
    private const int OverTheScreen = 500;

    private static readonly GraphicsQualityProfile[] profiles = Enum.GetValues<GraphicsQualityProfile>();

    private MobileQualityManager quality = null!;
    private SettingsRow? halfRow;
    private SettingsRow graphicsRow = null!, frameRateRow = null!, highlightRow = null!, windowRow = null!;
    private Segments? halfDuration;
    private Segments graphics = null!, frameRate = null!, highlight = null!, window = null!;
    private Slider sensitivity = null!, volume = null!;
    private Button consent = null!;
    private List<FrameRateMode> frameRates = [];
    private bool holdsPad;

    /// <summary>What makes way while the panel is open.</summary>
    public List<CanvasGroup> Behind { get; } = [];

    /// <summary>Builds the panel, closed. During a match the length of a half is settled and isn't shown.</summary>
    public static SettingsPanel Create(bool duringMatch)
    {
        var canvas = Canvas.Create("SettingsCanvas", OverTheScreen);
        canvas.Transform.AddStretched("Dim").Add(new Image { Colour = Look.Ink900.WithOpacity(0.72f), BlocksPointer = true });
        var frame = canvas.AddFrame();
        var settings = new SettingsPanel();
        settings.Build(frame, duringMatch);
        frame.Owner.Add(new FocusArea { Modal = true, StopsPlay = duringMatch, First = settings.halfDuration ?? settings.graphics }).Back.Wire(settings.Close);
        canvas.Owner.Add(settings);
        canvas.Owner.SetActive(false);
        return settings;
    }

    public void Open() => Owner.SetActive(true);

    public void Close() => Owner.SetActive(false);

    protected override void OnCreate()
    {
        quality = MobileQualityManager.Instance;
        if (halfDuration is not null)
        {
            halfDuration.Options = ["2", "3", "4", "5"];
            halfDuration.Changed += chosen => SetHalfDuration(chosen + MatchTimeSettings.MinHalfDurationMinutes);
        }

        graphics.Changed += chosen => quality.SetSelectedGraphicsQuality(profiles[chosen]);
        frameRate.Changed += chosen => quality.SetSelectedFrameRateMode(frameRates[chosen]);
        sensitivity.Changed += static value => LookSpeed.Value = (int)value;
        highlight.Changed += static chosen => NearestPlayerHighlight.IsEnabled = chosen == 1;
        window.Changed += static chosen => WindowSize.IsFullScreen = chosen == 1;
        volume.Changed += static value => SoundSettings.Volume = (int)value;
    }

    protected override void OnEnable()
    {
        Texts.LocaleChanged += OnSelectedLocaleChanged;
        quality.SettingsChanged += Refresh;
        WindowSize.Changed += Refresh;
        if (AdsManager.I is { } ads) ads.ConsentStateChanged += Refresh;
        ShowBehind(0f);
        Refresh();
    }

    protected override void OnUpdate()
    {
        if (holdsPad != (UserInput.LastDevice == InputDevice.Gamepad)) Refresh();
    }

    protected override void OnDisable()
    {
        Texts.LocaleChanged -= OnSelectedLocaleChanged;
        quality.SettingsChanged -= Refresh;
        WindowSize.Changed -= Refresh;
        if (AdsManager.I is { } ads) ads.ConsentStateChanged -= Refresh;
        ShowBehind(1f);
    }

    private static string Text(string key, params ReadOnlySpan<object?> arguments) => Texts.Get("UITexts", key, arguments);

    private void ShowBehind(float alpha)
    {
        foreach (var group in Behind)
            if (group.IsAlive()) group.Alpha = alpha;
    }

    private void Build(RectTransform frame, bool duringMatch)
    {
        frame.AddText("Title", "", Lettering.Title, 72f, 40f, 800f, 52f).InTheirLanguage("settings", capitals: true);
        consent = frame.AddButton("ConsentButton", "", 928f, 48f, 280f, 44f).InTheirLanguage("manage_consent");
        consent.Click.Wire(static () => AdsManager.I?.ShowPrivacyOptionsForm());
        int rows = duringMatch ? 7 : 8, row = 0;
        var panel = frame.AddInkPanel("SettingsPanel", 72f, 112f, 1136f, rows * SettingsRow.Height + 19f);
        if (!duringMatch) halfDuration = (halfRow = new SettingsRow(panel, row++, "HalfDuration", "minutes_per_half")).AddSegments("HalfDurationChoice", 4);
        graphics = (graphicsRow = new SettingsRow(panel, row++, "Graphics", "graphics_quality")).AddSegments("GraphicsChoice", profiles.Length);
        frameRate = (frameRateRow = new SettingsRow(panel, row++, "FrameRate", "frame_rate")).AddSegments("FrameRateChoice", 2);
        sensitivity = new SettingsRow(panel, row++, "LookSpeed", "touch_sensitivity").AddSlider("LookSpeedSlider");
        highlight = (highlightRow = new SettingsRow(panel, row++, "Highlight", "nearest_player")).AddSegments("HighlightChoice", 2);
        volume = new SettingsRow(panel, row++, "Sound", "sound").AddSlider("SoundSlider");
        new SettingsRow(panel, row++, "Language", "language").AddCarousel("LanguageChoice").Owner.Add(new LoginLanguageSelector());
        window = (windowRow = new SettingsRow(panel, row, "Window", "full_screen")).AddSegments("WindowChoice", 2);
        sensitivity.WholeNumbers = volume.WholeNumbers = true;
        LocalizedHints.AddTo(frame, ("↑↓", PadButton.None, "hint_setting"), ("←→", PadButton.None, "hint_change"), ("Esc", PadButton.East, "hint_save_close"));
    }

    private void SetHalfDuration(int minutes)
    {
        MatchTimeSettings.SetHalfDurationMinutes(minutes);
        Refresh();
    }

    private void OnSelectedLocaleChanged(Locale locale) => Refresh();

    /// <summary>Shows what is in force, in the language of the moment.</summary>
    private void Refresh()
    {
        int minutes = MatchTimeSettings.GetHalfDurationMinutes();
        halfDuration?.SetQuietly(minutes - MatchTimeSettings.MinHalfDurationMinutes);
        if (halfRow is not null) halfRow.Remark = Text("full_match_length", minutes * 2);

        graphics.Options = [.. profiles.Select(static profile => Text(MobileQualityUiUtility.GetGraphicsQualityKey(profile)))];
        graphics.SetQuietly((int)quality.SelectedGraphicsQuality);
        graphicsRow.Remark = MobileQualityUiUtility.IsPerformanceProtectionActive(quality) ? Text("performance_protection_active")
            : quality.SelectedGraphicsQuality != GraphicsQualityProfile.Auto ? ""
            : Text("graphics_auto_chose", Text(MobileQualityUiUtility.GetGraphicsQualityKey(quality.EffectiveGraphicsQuality)));

        frameRates = MobileQualityUiUtility.OfferedFrameRates(quality);
        frameRate.Options = [.. frameRates.Select(static mode => Text(MobileQualityUiUtility.GetFrameRateKey(mode)))];
        frameRate.SetQuietly(frameRates.IndexOf(quality.SelectedFrameRateMode));
        bool tooFast = quality.SelectedFrameRateMode == FrameRateMode.FPS120Experimental && !quality.Supports120Fps;
        frameRateRow.Remark = tooFast ? Text("refresh_rate_not_supported") : Text("active_frame_rate", quality.EffectiveFrameRate);

        window.Options = [Text("off"), Text("on")];
        window.SetQuietly(WindowSize.IsFullScreen ? 1 : 0);
        holdsPad = UserInput.LastDevice == InputDevice.Gamepad;
        windowRow.Remark = holdsPad ? "" : "F11, Alt + Enter";
        sensitivity.SetQuietly(LookSpeed.Value);
        highlight.Options = [Text("off"), Text("on")];
        highlight.SetQuietly(NearestPlayerHighlight.IsEnabled ? 1 : 0);
        highlightRow.Remark = Text("nearest_player_detail");
        volume.SetQuietly(SoundSettings.Volume);
        consent.Owner.SetActive(AdsManager.I?.IsPrivacyOptionsRequired() == true);
    }
}
