using Rewindle;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Storage;

namespace Whistlemark.App.Quality;

/// <summary>
/// The one owner of graphics quality and frame rate. It keeps the player's choices, works out what is in force
/// and applies it, for as long as the game runs.
/// </summary>
[RunOrder(-20000)]
public sealed class MobileQualityManager : Component
{
    public const string GraphicsQualityPrefKey = "mobile_graphics_quality_v1";
    public const string FrameRateModePrefKey = "mobile_frame_rate_mode_v1";

    private const double SecondsBetweenDisplayChecks = 1;

    private readonly List<IQualityBindings> sceneBindings = [];
    private double nextDisplayCheck;
    private double lastRefreshRate;
    private int lastShortEdge;

    /// <summary>Raised after the settings were applied, and when the display's rate changed.</summary>
    public event Action? SettingsChanged;

    /// <summary>The manager; made when it is first asked for.</summary>
    public static MobileQualityManager Instance => ExistingInstance ?? EnsureInstance();

    public static MobileQualityManager? ExistingInstance => Single<MobileQualityManager>.Existing;

    public GraphicsQualityProfile SelectedGraphicsQuality { get; private set; }

    public GraphicsQualityProfile EffectiveGraphicsQuality { get; private set; } = GraphicsQualityProfile.Medium;

    public FrameRateMode SelectedFrameRateMode { get; private set; }

    public int EffectiveFrameRate { get; private set; } = 30;

    /// <summary>The cheapest settings for the rest of this run, whatever the player chose.</summary>
    public bool IsSafeModeActive { get; private set; }

    public ThermalOverrideLevel ThermalOverride { get; private set; }

    /// <summary>How many moments of a match a second are kept for the video review.</summary>
    public int ActualReplayRecordingFps { get; private set; } = 30;

    public bool IsThermalOverrideActive => ThermalOverride != ThermalOverrideLevel.None;

    public double CurrentRefreshRateHz => GameWindow.RefreshRate;

    public bool Supports120Fps => CurrentRefreshRateHz >= 119;

    public bool CanSelect120Fps =>
        Supports120Fps && SelectedGraphicsQuality != GraphicsQualityProfile.BatterySaver && !IsSafeModeActive && !IsThermalOverrideActive;

    private static bool IsMobile => OperatingSystem.IsAndroid() || OperatingSystem.IsIOS();

    /// <summary>Smooth edges are a matter of the window itself: tells it the player's choice before it opens.</summary>
    public static void PrepareWindow() => RenderingProfile.Apply(Resolve(StoredGraphicsQuality));

    public void SetSelectedGraphicsQuality(GraphicsQualityProfile profile)
    {
        if (!Enum.IsDefined(profile) || profile == SelectedGraphicsQuality) return;
        SelectedGraphicsQuality = profile;
        Keep(GraphicsQualityPrefKey, (int)profile);
    }

    public void SetSelectedFrameRateMode(FrameRateMode mode)
    {
        if (!Enum.IsDefined(mode) || mode == SelectedFrameRateMode) return;
        SelectedFrameRateMode = mode;
        Keep(FrameRateModePrefKey, (int)mode);
    }

    public void SetSafeModeActive(bool active)
    {
        if (active == IsSafeModeActive) return;
        IsSafeModeActive = active;
        ApplyCurrentSettings();
    }

    /// <summary>For a device that tells how hot it is.</summary>
    public void SetThermalOverride(ThermalOverrideLevel level)
    {
        if (!Enum.IsDefined(level) || level == ThermalOverride) return;
        ThermalOverride = level;
        ApplyCurrentSettings();
    }

    public void RegisterSceneBindings(IQualityBindings? bindings)
    {
        if (bindings is null || sceneBindings.Contains(bindings)) return;
        sceneBindings.Add(bindings);
        bindings.ApplyProfile(EffectiveGraphicsQuality);
    }

    public void UnregisterSceneBindings(IQualityBindings? bindings)
    {
        if (bindings is not null) sceneBindings.Remove(bindings);
    }

    public void ApplyCurrentSettings()
    {
        EffectiveGraphicsQuality = Resolve(SelectedGraphicsQuality, IsSafeModeActive, ThermalOverride);
        RenderingProfile.Apply(EffectiveGraphicsQuality);
        ApplyFramePacing();
        ApplyResolutionScale();
        ApplyReplayRecordingFps();
        sceneBindings.RemoveAll(static bindings => !bindings.IsAlive());
        foreach (var bindings in sceneBindings.ToArray()) bindings.ApplyProfile(EffectiveGraphicsQuality);
        SettingsChanged?.Invoke();
    }

    protected override void OnCreate()
    {
        if (!Single<MobileQualityManager>.Claim(this)) return;
        SceneManager.KeepAcrossLoads(Owner);
        SceneManager.SceneLoaded += OnSceneLoaded;
        LoadSelectedSettings();
        ApplyCurrentSettings();
    }

    protected override void OnUpdate()
    {
        CrowdWaveEffect.TickAll(EffectiveGraphicsQuality);
        if (GameTime.RealNow < nextDisplayCheck) return;
        nextDisplayCheck = GameTime.RealNow + SecondsBetweenDisplayChecks;
        if (Math.Abs(CurrentRefreshRateHz - lastRefreshRate) > 0.5)
        {
            ApplyFramePacing();
            SettingsChanged?.Invoke();
        }

        if (ShortEdge != lastShortEdge) ApplyResolutionScale();
    }

    protected override void OnPause(bool paused)
    {
        if (!paused) ApplyCurrentSettings();
    }

    protected override void OnDestroy() => SceneManager.SceneLoaded -= OnSceneLoaded;

    private static int ShortEdge => Math.Min(GameWindow.Width, GameWindow.Height);

    private static GraphicsQualityProfile StoredGraphicsQuality =>
        (GraphicsQualityProfile)Settings.GetNumber(GraphicsQualityPrefKey) is var profile && Enum.IsDefined(profile) ? profile : GraphicsQualityProfile.Auto;

    private static GraphicsQualityProfile Resolve(GraphicsQualityProfile selected, bool safeMode = false,
        ThermalOverrideLevel heat = ThermalOverrideLevel.None) =>
        QualityRules.Resolve(selected, safeMode, heat, IsMobile, GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / (1024 * 1024));

    private static MobileQualityManager EnsureInstance() =>
        SceneManager.Find<MobileQualityManager>(includeInactive: true) ?? new SceneObject("Mobile Quality Manager").Add<MobileQualityManager>();

    private void LoadSelectedSettings()
    {
        // A desktop starts out smooth; a phone saves its battery until told otherwise.
        var mode = (FrameRateMode)Settings.GetNumber(FrameRateModePrefKey, (int)(IsMobile ? FrameRateMode.FPS30 : FrameRateMode.FPS60));
        SelectedGraphicsQuality = StoredGraphicsQuality;
        SelectedFrameRateMode = Enum.IsDefined(mode) ? mode : FrameRateMode.FPS30;
    }

    private void Keep(string key, int choice)
    {
        Settings.Set(key, choice);
        Settings.Save();
        ApplyCurrentSettings();
    }

    private void ApplyFramePacing()
    {
        lastRefreshRate = CurrentRefreshRateHz;
        EffectiveFrameRate = QualityRules.ResolveFrameRate(SelectedFrameRateMode, SelectedGraphicsQuality, IsSafeModeActive, ThermalOverride, lastRefreshRate);
        GameWindow.TargetFrameRate = EffectiveFrameRate;
    }

    private void ApplyResolutionScale()
    {
        lastShortEdge = ShortEdge;
        if (IsMobile) RenderQuality.Scale = QualityRules.ResolutionScale(EffectiveGraphicsQuality, lastShortEdge);
    }

    private void ApplyReplayRecordingFps()
    {
        var options = ReplayManager.Settings.RecordOptions;
        options.RecordFPS = EffectiveGraphicsQuality is GraphicsQualityProfile.Low or GraphicsQualityProfile.BatterySaver ? 20f : 30f;
        ActualReplayRecordingFps = (int)MathF.Round(options.RecordFPS);
    }

    private void OnSceneLoaded(Scene scene) => ApplyCurrentSettings();
}
