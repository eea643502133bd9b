/*
 * Loads and saves the world cup's schedule and teams, and keeps track of the group that the player
 * follows. Groups are addressed by an index from 0 to 11, and lookups wrap whatever index they
 * get. The choice itself lives in the referee's profile; SetCurrentGroupIndex stores it there and
 * then raises GroupChanged.
 */
using Whistlemark.Catalogue;
using Whistlemark.Profile;

namespace Whistlemark.Career;

/// <summary>The world cup's two files, its twelve groups and the one that the player follows.</summary>
public static partial class WorldCupData
{
    public static readonly IReadOnlyList<string> GroupIds = ["A", "B", "C", "D", "E", "F", "G", "H", "I", "J", "K", "L"];

    /// <summary>
    /// Gives the resource names "matchSchedule_WorldCup2026" and "teams_WorldCup2026", as the
    /// spaces drop out of the league's name.
    /// </summary>
    private static readonly League league = Leagues.All[Leagues.WorldCupIndex];

    /// <summary>The player follows another group from now on.</summary>
    public static event Action<int>? GroupChanged;

    public static ScheduleFile? LoadSchedule() => CareerFile.Open<ScheduleFile>(league.ScheduleResource);

    public static TeamsFile? LoadTeams() => CareerFile.Open<TeamsFile>(league.TeamsResource);

    public static void SaveSchedule(ScheduleFile? schedule)
    {
        if (schedule is not null) CareerFile.Save(league.ScheduleResource, schedule);
    }

    public static void SaveTeams(TeamsFile? teams)
    {
        if (teams is not null) CareerFile.Save(league.TeamsResource, teams);
    }

    /// <summary>
    /// In C# the remainder keeps the sign, hence the added 12: -1 becomes 11 (L), and 12 becomes 0
    /// (A).
    /// </summary>
    public static int WrapGroupIndex(int index) => (index % GroupIds.Count + GroupIds.Count) % GroupIds.Count;

    public static int GetCurrentGroupIndex() => WrapGroupIndex(RefereeData.Load().currentWorldCupGroupIndex);

    public static string GetCurrentGroupId() => GroupIds[GetCurrentGroupIndex()];

    public static void SetCurrentGroupIndex(int index)
    {
        int wrapped = WrapGroupIndex(index);
        var profile = RefereeData.Load();
        // Choosing the same group again neither saves nor raises the event.
        if (profile.currentWorldCupGroupIndex == wrapped) return;
        profile.currentWorldCupGroupIndex = wrapped;
        profile.Save();
        // Raised after saving, so a handler that loads the profile finds the new group.
        GroupChanged?.Invoke(wrapped);
    }

    /// <summary>On to the next group, or back; the last is followed by the first.</summary>
    public static void StepGroup(int delta) => SetCurrentGroupIndex(GetCurrentGroupIndex() + delta);

    public static GroupScheduleEntry? GetScheduleGroup(ScheduleFile? schedule, int index) => ElementAt(schedule?.groupStage.groups, index);

    public static GroupTeamsEntry? GetTeamsGroup(TeamsFile? teams, int index) => ElementAt(teams?.groups, index);

    /// <summary>
    /// A new list of the same Team objects: resetting one changes the file's data.
    /// </summary>
    public static IReadOnlyList<Team> GetAllTeams(TeamsFile? teams) => [.. (teams?.groups ?? []).SelectMany(static group => group.teams)];

    /// <summary>
    /// Wraps at twelve, not at the array's length, so a missing or shorter array gives null.
    /// </summary>
    private static T? ElementAt<T>(T[]? groups, int index) where T : class => (groups ?? []).ElementAtOrDefault(WrapGroupIndex(index));
}
