using Whistlemark.Engine.Storage;
using Whistlemark.Profile;

namespace Whistlemark.App.Platform;

/// <summary>
/// Lets the shop ask for an opinion, once the referee has seen a few matches and never often. It decides once,
/// when its scene starts.
/// </summary>
public sealed class InAppReviewManager : Component
{
    private const string PromptAttemptCountKey = "in_app_review_attempt_count", LastPromptMatchCountKey = "in_app_review_last_prompt_match_count";

    public int minimumMatchesBeforePrompt = 2;
    public int promptCooldownMatches = 5;
    public int maxPromptAttempts = 3;

    private bool reviewRequestInFlight;

    public static IReviewService Service { get; set; } = new NoShop();

    public bool CanRequestReview(int matchesPlayed)
    {
        if (reviewRequestInFlight || matchesPlayed < minimumMatchesBeforePrompt) return false;
        if (Settings.GetNumber(PromptAttemptCountKey) >= maxPromptAttempts) return false;
        int last = Settings.GetNumber(LastPromptMatchCountKey, -promptCooldownMatches);
        return last < 0 || matchesPlayed - last >= promptCooldownMatches;
    }

    protected override void OnFirstFrame()
    {
        if (!Service.IsAvailable) return;
        int played = RefereeData.Load().matchesPlayed;
        if (!CanRequestReview(played)) return;
        reviewRequestInFlight = true;
        Service.Ask(error => MainThread.Post(() =>
        {
            reviewRequestInFlight = false;
            if (error is null) RecordPromptAttempt(played);
            else Log.Warn($"In-App Review isteği başarısız: {error}");
        }));
    }

    private static void RecordPromptAttempt(int matchesPlayed)
    {
        Settings.Set(PromptAttemptCountKey, Settings.GetNumber(PromptAttemptCountKey) + 1);
        Settings.Set(LastPromptMatchCountKey, matchesPlayed);
        Settings.Save();
    }
}
