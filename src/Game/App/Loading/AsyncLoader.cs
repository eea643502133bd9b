using System.Globalization;
using Whistlemark.App.Notices;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.UI;

namespace Whistlemark.App.Loading;

/// <summary>
/// The loading screen. It covers the game while a scene is prepared, lets it in when the touchline is drawn, and
/// brings the player back with a word of regret when a scene can't be loaded.
/// </summary>
public sealed class AsyncLoader : Component
{
    /// <summary>The load itself fills the bar no further than this; the rest follows when the scene is in.</summary>
    private const float MostWhileLoading = 0.9f;

    public SceneObject? loadingScreen;
    public ProgressLine? line;
    public Label? percentText;
    public Label? tipText;
    public Label? whereToText;
    public CanvasGroup? group;

    public string loadingTipsTable = "LoadingTips";
    public string tipKeyPrefix = "Tip.";
    public int tipKeyCount = 5;

    /// <summary>All in real seconds, or shares of the bar in a second.</summary>
    public float fadeTime = 0.15f;
    public float minShowTime = 0.5f;
    public float activationGate = 0.99f;
    public float fillSpeed = 0.35f;
    public float catchUpSpeed = 1.5f;
    public float completeFillTime = 0.35f;
    public float firstPicturesTime = 4f;

    private float displayed;

    public static AsyncLoader? Instance => Single<AsyncLoader>.Existing;

    /// <summary>While a scene is being loaded every other wish is dropped.</summary>
    public bool IsLoading { get; private set; }

    public void LoadScene(string sceneName)
    {
        if (!IsLoading) StartSequence(CoLoad(sceneName));
    }

    protected override void OnCreate()
    {
        if (!Single<AsyncLoader>.Claim(this)) return;
        SceneManager.KeepAcrossLoads(Owner);
        SetProgress(0f);
        loadingScreen?.SetActive(false);
    }

    private IEnumerator<Wait> CoLoad(string sceneName)
    {
        IsLoading = true;
        ShowRandomTip();
        // Whoever leaves a match goes to one of the menus.
        if (whereToText.IsAlive()) whereToText.Text = Texts.Selected.Upper(Texts.Get("UITexts", sceneName is "Hub" or "Home" ? "loading_home" : "loading"));
        SetProgress(0f);
        loadingScreen?.SetActive(true);
        yield return Wait.For(StartSequence(CoFade(1f)));

        double shownAt = GameTime.RealNow;
        var load = SceneManager.LoadAsync(sceneName);
        load.AllowActivation = false;
        while (load.Progress < MostWhileLoading && !load.IsDone)
        {
            Follow(load.Progress);
            yield return Wait.Frame;
        }

        if (load.Failure is null)
        {
            yield return Wait.RealSeconds((float)Math.Max(0, minShowTime - (GameTime.RealNow - shownAt)));
            while (displayed < activationGate)
            {
                SetProgress(Scalars.MoveTowards(displayed, activationGate, GameTime.RealDelta * fillSpeed * 0.5f));
                yield return Wait.Frame;
            }
        }

        load.AllowActivation = true;
        while (!load.IsDone) yield return Wait.Frame;
        if (GameWindow.IsOpen) SkinnedRenderer.DressEverybody();
        if (load.Failure is null) yield return Wait.For(StartSequence(CoComplete()));
        else Notice.Show(Texts.Get("UITexts", "load_failed"));

        // Nobody minds a short wait here: what loading and the last scene left behind goes back to the system.
        NativeMemory.GiveBack();

        yield return Wait.For(StartSequence(CoFade(0f)));
        loadingScreen?.SetActive(false);
        IsLoading = false;

        // The first pictures of a scene prepare much that later ones don't need.
        yield return Wait.RealSeconds(firstPicturesTime);
        if (!IsLoading) NativeMemory.GiveBackSpares();
    }

    /// <summary>Runs after the load's real progress: quickly when behind, gently when ahead, and never quite still.</summary>
    private void Follow(float progress)
    {
        float target = Scalars.Clamp01(progress / MostWhileLoading) * MostWhileLoading;
        float speed = displayed < target ? catchUpSpeed : fillSpeed * 0.5f;
        float moved = Scalars.MoveTowards(displayed, target, GameTime.RealDelta * speed);
        SetProgress(MathF.Min(MostWhileLoading, moved + GameTime.RealDelta * fillSpeed * 0.15f));
    }

    private IEnumerator<Wait> CoComplete()
    {
        float start = displayed;
        for (float time = 0f; time < completeFillTime;)
        {
            time += GameTime.RealDelta;
            SetProgress(Scalars.SmoothStep(start, 1f, time / completeFillTime));
            yield return Wait.Frame;
        }

        SetProgress(1f);
    }

    private IEnumerator<Wait> CoFade(float target)
    {
        if (!group.IsAlive()) yield break;
        float start = group.Alpha;
        for (float time = 0f; time < fadeTime; time += GameTime.RealDelta)
        {
            group.Alpha = Scalars.Blend(start, target, time / fadeTime);
            yield return Wait.Frame;
        }

        group.Alpha = target;
    }

    private void SetProgress(float value)
    {
        displayed = Scalars.Clamp01(value);
        if (line.IsAlive()) line.Share = displayed;
        if (percentText.IsAlive()) percentText.Text = MathF.Round(displayed * 100f).ToString(CultureInfo.InvariantCulture) + "%";
    }

    private void ShowRandomTip()
    {
        if (!tipText.IsAlive() || tipKeyCount <= 0 || tipKeyPrefix.Length == 0) return;
        // Not from the match's own chance: how a match goes must not hang on which tip was shown.
        string key = $"{tipKeyPrefix}{Random.Shared.Next(1, tipKeyCount + 1):D2}";
        string? tip = Texts.Find(loadingTipsTable, key)
            ?? Texts.Table(loadingTipsTable).Keys.Where(other => other.StartsWith(tipKeyPrefix, StringComparison.Ordinal))
                .Select(other => Texts.Find(loadingTipsTable, other)).FirstOrDefault();
        if (tip is not null) tipText.Text = tip;
    }
}
