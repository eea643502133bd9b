/*
 * Shows a headline picked from the saved profile: its panel fades in, stays and fades out, 5
 * seconds in all with the default times. OnCreate switches the panel on and starts this; at the
 * end the panel is switched off. ShowHeadline doesn't switch it on again, so a later caller has
 * to.
 */
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.UI;
using Whistlemark.Profile;

namespace Whistlemark.Career.Screens;

/// <summary>What the morning paper says about the referee: a headline that comes and goes when the hub opens.</summary>
public sealed class RefereeNewsManager : Component
{
    public required Label headlineText;
    public required CanvasGroup newsPanel;
    public float fadeDuration = 1f;
    public float visibleDuration = 3f;

    public void ShowHeadline()
    {
        headlineText.Text = Texts.Get("UITexts", "news_paper", Texts.Get("UITexts", RefereeNews.PickHeadline(RefereeData.Load())));
        StartSequence(FadeInOutRoutine());
    }

    protected override void OnCreate()
    {
        newsPanel.Owner.SetActive(true);
        newsPanel.Alpha = 0f;
        ShowHeadline();
    }

    private IEnumerator<Wait> FadeInOutRoutine()
    {
        // Waits until the inner fade is over, so the three steps follow one another.
        yield return Wait.For(StartSequence(Fade(0f, 1f, fadeDuration)));
        yield return Wait.Seconds(visibleDuration);
        yield return Wait.For(StartSequence(Fade(1f, 0f, fadeDuration)));
        newsPanel.Owner.SetActive(false);
    }

    private IEnumerator<Wait> Fade(float from, float to, float duration)
    {
        for (float timer = 0f; timer < duration; timer += GameTime.Delta)
        {
            newsPanel.Alpha = Scalars.Blend(from, to, timer / duration);
            yield return Wait.Frame;
        }

        // The loop stops short of the full share, so the end value is set here. A duration of 0
        // skips the loop, and its division, and comes straight here.
        newsPanel.Alpha = to;
    }
}
