using Whistlemark.Engine.Rendering;

namespace Whistlemark.Refereeing;

/// <summary>Of the review's cameras one at a time draws the picture on the monitor.</summary>
public sealed class VARRTMultiCamController : Component
{
    public required IReadOnlyList<Camera> cameras { get; init; }

    public required RenderTexture renderTexture { get; set; }

    /// <summary>The camera that is or will be shown. After the last comes the first.</summary>
    public int index
    {
        get;
        set => field = cameras.Count == 0 ? 0 : (value % cameras.Count + cameras.Count) % cameras.Count;
    }

    /// <summary>Happens by itself as long as somebody is at the monitor.</summary>
    public void ActivateVAR()
    {
        DeactivateVAR();
        if (cameras.Count == 0) return;
        cameras[index].Target = renderTexture;
        cameras[index].Owner.SetActive(true);
    }

    public void DeactivateVAR()
    {
        foreach (var camera in cameras)
        {
            if (!camera.IsAlive()) continue;
            camera.Target = null;
            camera.Owner.SetActive(false);
        }
    }

    public void NextCam() => SwitchTo(index + 1);

    public void PrevCam() => SwitchTo(index - 1);

    public void SelectCamera1() => SelectCamera(0);

    public void SelectCamera2() => SelectCamera(1);

    public void SelectCamera3() => SelectCamera(2);

    public void SelectCamera4() => SelectCamera(3);

    public void SelectCamera5() => SelectCamera(4);

    protected override void OnEnable() => ActivateVAR();

    protected override void OnDisable() => DeactivateVAR();

    private void SelectCamera(int wanted)
    {
        if (wanted < cameras.Count) SwitchTo(wanted);
    }

    private void SwitchTo(int wanted)
    {
        index = wanted;
        ActivateVAR();
    }
}
