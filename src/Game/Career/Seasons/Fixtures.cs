using Whistlemark.Catalogue;
using Whistlemark.Profile;

namespace Whistlemark.Career;

/// <summary>The weeks of the current competition, or of the world cup group that is being followed.</summary>
public sealed class Fixtures
{
    private Fixtures(IReadOnlyList<WeekData> weeks)
    {
        Weeks = weeks;
        PlayableWeek = FindPlayableWeek(weeks);
    }

    public IReadOnlyList<WeekData> Weeks { get; }

    /// <summary>The first week with a match to play; the last one when all are played.</summary>
    public int PlayableWeek { get; }

    /// <summary>Reads the schedule anew, after finishing what an interrupted run may have left.</summary>
    public static Fixtures Load()
    {
        PendingResult.Finish();
        SelectedLeague.currentLeagueIndex = RefereeData.Load().currentLeagueIndex;
        if (SelectedLeague.IsWorldCup)
            return new Fixtures(WorldCupData.GetScheduleGroup(WorldCupData.LoadSchedule(), WorldCupData.GetCurrentGroupIndex())?.weeks ?? []);

        string name = SelectedLeague.Current.ScheduleResource;
        var schedule = CareerFile.Open<MatchScheduleData>(name);
        if (schedule is null) Log.Error($"Lig JSON'u bulunamadı: {name}");
        return new Fixtures(schedule?.weeks ?? []);
    }

    /// <summary>Only open matches of the playable week can be refereed.</summary>
    public bool CanPlay(int weekIndex, int matchIndex) =>
        weekIndex == PlayableWeek && Weeks[weekIndex].matches.ElementAtOrDefault(matchIndex) is { IsPlayed: false };

    public void Select(int weekIndex, int matchIndex) => MatchSelection.Select(Weeks[weekIndex].matches[matchIndex], weekIndex, matchIndex);

    private static int FindPlayableWeek(IReadOnlyList<WeekData> weeks)
    {
        for (int i = 0; i < weeks.Count; i++)
        {
            if (weeks[i].matches.Any(static match => !match.IsPlayed)) return i;
        }

        return Math.Max(weeks.Count - 1, 0);
    }
}
