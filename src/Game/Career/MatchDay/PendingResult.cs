using Whistlemark.Catalogue;
using Whistlemark.Engine.Storage;
using Whistlemark.Profile;

namespace Whistlemark.Career;

/// <summary>
/// The referee is paid when the match ends, but its score only reaches the schedule when he leaves the result
/// screen. Should the game be closed in between, the result waits here for the next start, so that nobody is paid
/// twice for the same match.
/// </summary>
public static class PendingResult
{
    private const string FileName = "pendingResult";

    /// <summary>Notes the match that was just played, before the profile that pays for it is saved.</summary>
    internal static void Note(RefereeData paid) =>
        CareerFile.Save(FileName, new Entry { paidMatches = paid.matchesPlayed, match = PlayedMatch.Current(paid.currentLeagueIndex) });

    /// <summary>
    /// Stores the waiting result, if there is one that was paid for, and makes the table anew. When the disk
    /// refuses, the result goes on waiting.
    /// </summary>
    public static void Finish()
    {
        if (!CareerFile.Exists(FileName)) return;
        try
        {
            Store();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The result could not be stored yet: {error.Message}");
        }
    }

    private static void Store()
    {
        var profile = RefereeData.Load();
        if (SafeFile.TryRead(CareerFile.PathOf(FileName), Json.Read<Entry>, out var waiting) && waiting.paidMatches == profile.matchesPlayed)
        {
            SelectedLeague.currentLeagueIndex = waiting.match.leagueIndex;
            waiting.match.Store();
            StandingsUpdater.UpdateStandingsFromMatches();
        }

        SafeFile.Delete(CareerFile.PathOf(FileName));
    }

    private sealed class Entry
    {
        /// <summary>How many matches the profile counts once this one is paid for.</summary>
        public int paidMatches;

        public PlayedMatch match = new();
    }
}
