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

    private static int authority = InitialMatchValue;
    private static int communication = InitialMatchValue;
    private static int respect = InitialMatchValue;
    private static bool matchStateInitialized;
    private static bool careerResultCommitted;

    public event Action? ValuesChanged;

    public int Authority => authority;

    public int Communication => communication;

    public int Respect => respect;

    public static void BeginNewMatch()
    {
        ResetRuntimeState();
        matchStateInitialized = true;
    }

    /// <summary>Back to the state of a fresh start, with no match begun.</summary>
    public static void ResetRuntimeState()
    {
        authority = communication = respect = InitialMatchValue;
        matchStateInitialized = careerResultCommitted = false;
    }

    public void Apply(MatchDialogueStatDelta delta)
    {
        EnsureMatchState();
        authority = Math.Clamp(authority + delta.authorityDelta, MinimumValue, MaximumValue);
        communication = Math.Clamp(communication + delta.communicationDelta, MinimumValue, MaximumValue);
        respect = Math.Clamp(respect + delta.respectDelta, MinimumValue, MaximumValue);
        ValuesChanged?.Invoke();
    }

    /// <summary>Folds this match into the career's averages, once a match. The caller saves the profile.</summary>
    public bool CommitCareerAverages(RefereeData? data, int previousCompletedMatches)
    {
        if (data is null || careerResultCommitted) return false;
        EnsureMatchState();
        data.authorityAverage = Fold(data.authorityAverage, authority);
        data.communicationAverage = Fold(data.communicationAverage, communication);
        data.respectAverage = Fold(data.respectAverage, respect);
        data.dialogueStatsInitialized = true;
        return careerResultCommitted = true;

        float Fold(float average, int value)
        {
            float matches = Math.Max(previousCompletedMatches, 0);
            return (average * matches + value) / (matches + 1f);
        }
    }

    protected override void OnCreate() => EnsureMatchState();

    private static void EnsureMatchState()
    {
        if (!matchStateInitialized) BeginNewMatch();
    }
}
