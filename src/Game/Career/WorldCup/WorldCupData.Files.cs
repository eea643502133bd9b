namespace Whistlemark.Career;

// The shape of the two files. Groups stand in the same order in both.
public static partial class WorldCupData
{
    public sealed class ScheduleFile : ISeasonFile
    {
        public string competitionId = "";
        public GroupStageEntry groupStage = new();

        /// <summary>In playing order, which also numbers their matches.</summary>
        public KnockoutStageEntry[] knockoutStages = [];

        public bool IsWhole =>
            groupStage.groups.Select(static group => group.groupId).SequenceEqual(GroupIds) && Array.TrueForAll(groupStage.groups, static group => WeekData.AreWhole(group.weeks))
            && knockoutStages.Length > 0 && Array.TrueForAll(knockoutStages, static stage => stage.matches.Length > 0);
    }

    public sealed class GroupStageEntry
    {
        public GroupScheduleEntry[] groups = [];
    }

    public sealed class GroupScheduleEntry
    {
        public string groupId = "";
        public string groupName = "";
        public WeekData[] weeks = [];
    }

    /// <summary>A round of the knockout. Its matches name places such as "A1" or "Winner Match 74" instead of teams.</summary>
    public sealed class KnockoutStageEntry
    {
        public string stageId = "";
        public string stageName = "";
        public MatchData[] matches = [];
    }

    public sealed class TeamsFile : ISeasonFile
    {
        public string competitionId = "";
        public GroupTeamsEntry[] groups = [];

        public bool IsWhole =>
            groups.Select(static group => group.groupId).SequenceEqual(GroupIds) && Array.TrueForAll(groups, static group => group.teams.Length > 0);
    }

    public sealed class GroupTeamsEntry
    {
        public string groupId = "";
        public string groupName = "";
        public Team[] teams = [];
    }
}
