using Whistlemark.Match;
using Whistlemark.Profile;

namespace Whistlemark.Dialogue;

/// <summary>
/// How the referee handles people in this match, 0 to 100 each. The values belong to the match and outlive the
/// scene loads between its halves; the component is the handle by which others reach them.
/// </summary>
public sealed class RefereeManagementStats : Component
{
    public const int InitialMatchValue = 70;
    public const int MinimumValue = 0;
    public const int MaximumValue = 100;

    public event Action? ValuesChanged;

    public int Authority => Today.Authority;

    public int Communication => Today.Communication;

    public int Respect => Today.Respect;

    public void Apply(MatchDialogueStatDelta delta)
    {
        Today.Authority = Math.Clamp(Today.Authority + delta.authorityDelta, MinimumValue, MaximumValue);
        Today.Communication = Math.Clamp(Today.Communication + delta.communicationDelta, MinimumValue, MaximumValue);
        Today.Respect = Math.Clamp(Today.Respect + delta.respectDelta, MinimumValue, MaximumValue);
        ValuesChanged?.Invoke();
    }

    /// <summary>Folds this match into the career's averages, once a match. The caller saves the profile.</summary>
    public bool CommitCareerAverages(RefereeData? data, int previousCompletedMatches)
    {
        if (data is null || Today.AreCommitted) return false;
        data.authorityAverage = Fold(data.authorityAverage, Today.Authority);
        data.communicationAverage = Fold(data.communicationAverage, Today.Communication);
        data.respectAverage = Fold(data.respectAverage, Today.Respect);
        data.dialogueStatsInitialized = true;
        return Today.AreCommitted = true;

        float Fold(float average, int value)
        {
            float matches = Math.Max(previousCompletedMatches, 0);
            return (average * matches + value) / (matches + 1f);
        }
    }

    private static Ratings Today => MatchMemory.Current.Of<Ratings>();

    private sealed class Ratings
    {
        public int Authority = InitialMatchValue, Communication = InitialMatchValue, Respect = InitialMatchValue;
        public bool AreCommitted;
    }
}
