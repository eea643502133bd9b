using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Match;

/// <summary>Keeps exactly one of the match's cameras on, with its ears, and goes on to the next when asked.</summary>
public sealed class CameraSwitcher : Component
{
    private readonly List<CameraModeEntry> runtimeEntries = [];
    private int currentIndex = -1;

    public List<CameraModeEntry> modeCameras = [];

    /// <summary>Cameras without a mode, used when <see cref="modeCameras"/> has none: first person, third person, then broadcast.</summary>
    public List<Camera?> cameras = [];

    public CameraMode defaultMode = CameraMode.ThirdPerson;

    /// <summary>Raised once at the start, then whenever another mode begins.</summary>
    public event Action<CameraMode>? ModeChanged;

    public CameraMode CurrentMode { get; private set; } = CameraMode.ThirdPerson;

    public Camera? CurrentCamera { get; private set; }

    public Transform? CurrentCameraTransform => CurrentCamera.OrNone()?.Transform;

    /// <summary>Goes to the first camera of a mode; nothing happens when there is none.</summary>
    public void SetMode(CameraMode mode) => ActivateEntry(FindIndexByMode(mode), forceNotify: false);

    /// <summary>The camera button. What it chose stays for the whole match, which is several scenes.</summary>
    public void UI_SwitchCamera()
    {
        if (runtimeEntries.Count == 0) return;
        ActivateEntry((currentIndex + 1) % runtimeEntries.Count, forceNotify: false);
        MatchDataTransfer.ChosenCamera = currentIndex;
    }

    protected override void OnCreate()
    {
        BuildRuntimeEntries();
        if (runtimeEntries.Count == 0) Log.Warn("[CameraSwitcher] No cameras found.", this);
        else if (MatchDataTransfer.ChosenCamera is { } chosen && chosen < runtimeEntries.Count) ActivateEntry(chosen, forceNotify: true);
        else ActivateEntry(Math.Max(0, FindIndexByMode(defaultMode)), forceNotify: true);
    }

    private static CameraMode GuessModeFromLegacyIndex(int index) => index switch
    {
        0 => CameraMode.FirstPerson,
        1 => CameraMode.ThirdPerson,
        _ => CameraMode.BroadcastTV,
    };

    private void BuildRuntimeEntries()
    {
        runtimeEntries.Clear();
        runtimeEntries.AddRange(modeCameras.Where(static entry => entry.camera.IsAlive()));
        if (runtimeEntries.Count > 0) return;
        if (cameras.Count == 0) cameras.AddRange(Owner.GetAllInChildren<Camera>(includeInactive: true));
        for (int i = 0; i < cameras.Count; i++)
            if (cameras[i].IsAlive()) runtimeEntries.Add(new CameraModeEntry { camera = cameras[i], mode = GuessModeFromLegacyIndex(i) });
    }

    private int FindIndexByMode(CameraMode mode) => runtimeEntries.FindIndex(entry => entry.mode == mode);

    private void ActivateEntry(int index, bool forceNotify)
    {
        if (index < 0 || index >= runtimeEntries.Count) return;
        foreach (var entry in runtimeEntries) Switch(entry.camera, false);
        var chosen = runtimeEntries[index];
        Switch(chosen.camera, true);
        bool changed = chosen.mode != CurrentMode;
        (currentIndex, CurrentCamera, CurrentMode) = (index, chosen.camera, chosen.mode);
        if (changed || forceNotify) ModeChanged?.Invoke(CurrentMode);
        Log.Debug($"Kamera değişti: {CurrentMode} - {CurrentCamera?.Name} ({index + 1}/{runtimeEntries.Count})", this);
    }

    private static void Switch(Camera? camera, bool on)
    {
        if (!camera.IsAlive()) return;
        camera.Enabled = on;
        camera.Owner.SetActive(on);
        if (camera.Get<AudioListener>() is { } ears) ears.Enabled = on;
    }
}
