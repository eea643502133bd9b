using System.Numerics;
using Whistlemark.Engine.UI;

namespace Whistlemark.Match;

/// <summary>Makes a text or a picture pulse so that it catches the eye. All blinkers of one speed pulse in step.</summary>
public sealed class UIBlink : Component
{
    private bool playing;

    public ITextLabel? txtText { get; set; }
    public Graphic? uiGraphic { get; set; }

    /// <summary>Pulses a second.</summary>
    public float blinkSpeed { get; set; } = 2f;

    public float minAlpha { get; set; } = 0.15f;
    public float maxAlpha { get; set; } = 1f;
    public bool useUnscaledTime { get; set; } = true;
    public bool playOnEnable { get; set; } = true;
    public RectTransform? pulseTarget { get; set; }
    public bool pulseScale { get; set; }
    public float minScale { get; set; } = 0.9f;
    public float maxScale { get; set; } = 1.05f;

    public void Play()
    {
        playing = true;
        SetShown(true);
    }

    public void StopAndReset()
    {
        playing = false;
        ApplyAlpha(1f);
        if (pulseScale && pulseTarget is not null) pulseTarget.LocalScale = Vector3.One;
    }

    public void StopAndHide()
    {
        StopAndReset();
        SetShown(false);
    }

    protected override void OnEnable()
    {
        if (playOnEnable) Play();
    }

    protected override void OnDisable() => StopAndReset();

    protected override void OnUpdate()
    {
        if (!playing) return;
        double time = useUnscaledTime ? GameTime.RealNow : GameTime.Now;
        float height = (float)(Math.Sin(2 * Math.PI * blinkSpeed * time) + 1) / 2f;
        ApplyAlpha(Scalars.Blend(minAlpha, maxAlpha, height));
        if (pulseScale && pulseTarget is not null) pulseTarget.LocalScale = new Vector3(Scalars.Blend(minScale, maxScale, height));
    }

    private void ApplyAlpha(float alpha)
    {
        if (txtText.IsAlive()) txtText.Colour = txtText.Colour.WithOpacity(alpha);
        if (uiGraphic.IsAlive()) uiGraphic.Colour = uiGraphic.Colour.WithOpacity(alpha);
    }

    private void SetShown(bool shown)
    {
        (txtText.OrNone() as Component)?.Owner.SetActive(shown);
        uiGraphic.OrNone()?.Owner.SetActive(shown);
    }
}
