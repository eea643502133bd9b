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

    /// <summary>True while a result that was paid for hasn't reached the schedule.</summary>
    public static bool IsWaiting => CareerFile.Exists(FileName);

    /// <summary>
    /// Stores the waiting result, if there is one that was paid for, and makes the table anew. False when the disk
    /// refuses: the result goes on waiting.
    /// </summary>
    public static bool Finish() => !IsWaiting || SafeFile.Try(Store);

    private static void Store()
    {
        if (CareerFile.Load<Entry>(FileName) is { } waiting && waiting.paidMatches == RefereeData.Load().matchesPlayed)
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
