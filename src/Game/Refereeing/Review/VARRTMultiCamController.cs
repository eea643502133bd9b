using Whistlemark.Engine.Rendering;

namespace Whistlemark.Refereeing;

/// <summary>Of the review's cameras one at a time draws the picture on the monitor.</summary>
public sealed class VARRTMultiCamController : Component
{
    public required IReadOnlyList<Camera> cameras { get; init; }

    public required RenderTexture renderTexture { get; init; }

    public int index { get; private set; }

    public void ActivateVAR() => SwitchTo(index);

    public void DeactivateVAR()
    {
        foreach (var camera in cameras)
        {
            if (!camera.IsAlive()) continue;
            camera.Target = null;
            camera.Owner.SetActive(false);
        }
    }

    public void NextCam() => SwitchTo((index + 1) % cameras.Count);

    public void PrevCam() => SwitchTo((index + cameras.Count - 1) % cameras.Count);

    public void SwitchTo(int wanted)
    {
        if (wanted < 0 || wanted >= cameras.Count) return;
        index = wanted;
        DeactivateVAR();
        cameras[index].Target = renderTexture;
        cameras[index].Owner.SetActive(true);
    }

    protected override void OnCreate() => DeactivateVAR();
}
