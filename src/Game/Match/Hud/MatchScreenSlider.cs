using Whistlemark.Engine.UI;

namespace Whistlemark.Match;

/// <summary>A line of 90 minutes that fills in quarters of an hour, from red to green.</summary>
public sealed class MatchScreenSlider : Component
{
    private const float SecondsPerStep = 5f;
    private const int MinutesPerStep = 5;
    private const int LastMinute = 90;
    private int playerScore;
    private float timer;

    public Slider? slider;
    public Image? fillArea;

    /// <summary>Fills the line to the end of the quarter that a minute lies in.</summary>
    public void SetSliderValue(int score)
    {
        if (slider is not null && score is >= 0 and <= LastMinute) slider.Value = Math.Min(LastMinute, (score / 15 + 1) * 15);
    }

    public void UpdateSliderColor(float value)
    {
        if (fillArea is null || slider is null) return;
        float share = Scalars.Clamp01(value / slider.Max);
        fillArea.Colour = new Colour(1f - share, share, 0f);
    }

    protected override void OnFirstFrame()
    {
        if (slider is null) return;
        (slider.Min, slider.Max, slider.WholeNumbers) = (0f, LastMinute, true);
        UpdateSliderColor(slider.Value);
        slider.Changed += UpdateSliderColor;
    }

    protected override void OnUpdate()
    {
        timer += GameTime.Delta;
        if (timer < SecondsPerStep) return;
        timer = 0f;
        playerScore = playerScore + MinutesPerStep > LastMinute ? 0 : playerScore + MinutesPerStep;
        SetSliderValue(playerScore);
    }
}
