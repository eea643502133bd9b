namespace Whistlemark.App.Loading;

/// <summary>
/// Prepares one scene behind the player's back and holds it until it is asked for. A scene that wants the next
/// one without a loading screen carries this.
/// </summary>
public sealed class BackgroundSceneLoader : Component
{
    public string sceneToPreload = "Divere";
    public bool autoPreloadOnStart = true;

    private SceneLoad? load;

    public static BackgroundSceneLoader? I => Single<BackgroundSceneLoader>.Existing;

    public bool IsReadyToActivate => load is { Failure: null, Progress: >= 0.9f };

    public float GetPreloadProgress01() => load is null ? 0f : Scalars.Clamp01(load.Progress / 0.9f);

    public void StartPreload()
    {
        if (load is not null) return;
        load = SceneManager.LoadAsync(sceneToPreload);
        load.AllowActivation = false;
        StartSequence(CoAnnounce());
    }

    /// <summary>Lets the prepared scene in; one that was never prepared, or failed, is loaded at once.</summary>
    public void ActivateNow()
    {
        if (load is { Failure: null })
        {
            load.AllowActivation = true;
            return;
        }

        Log.Warn("Ön-yükleme yok, direkt yükleniyor.");
        SceneManager.Load(sceneToPreload);
    }

    protected override void OnCreate()
    {
        if (Single<BackgroundSceneLoader>.Claim(this)) SceneManager.KeepAcrossLoads(Owner);
    }

    protected override void OnFirstFrame()
    {
        if (autoPreloadOnStart) StartPreload();
    }

    private IEnumerator<Wait> CoAnnounce()
    {
        while (!IsReadyToActivate && load?.Failure is null) yield return Wait.Frame;
        if (IsReadyToActivate) Log.Debug($"[Preload] {sceneToPreload} hazır (0.9). Aktivasyon bekleniyor.");
    }
}
