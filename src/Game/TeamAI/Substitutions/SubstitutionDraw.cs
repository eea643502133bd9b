namespace Whistlemark.TeamAI;

/// <summary>The coaches' plans for the second half: how many changes, on how many occasions, in which minutes, and who.</summary>
internal static class SubstitutionDraw
{
    private const int MostRedraws = 40;

    public static void Plan(Team team, SubstitutionValues values, List<SubstitutionPlan> plans)
    {
        var club = SubstitutesBench.ClubOf(team);
        var outgoing = team.Players.FindAll(player => player is { IsDestroyed: false, Owner.ActiveInHierarchy: true, IsSendOffLocked: false }
            && !team.IsGoalkeeper(player));
        var incoming = SubstitutesBench.Find(club, values).FindAll(SubstitutesBench.CanComeOn);
        Shuffle(outgoing);
        Shuffle(incoming);
        int most = Math.Min(Math.Max(values.maxSubstitutionPlayersPerTeam, 0), Math.Min(outgoing.Count, incoming.Count)), changes = Chance.Range(0, most + 1);
        if (changes == 0) return;

        int occasions = Chance.Range(1, Math.Min(Math.Max(values.maxSubstitutionWindowsPerTeam, 1), changes) + 1);
        var minutes = DrawMinutes(occasions, values);
        int next = 0;
        for (int occasion = 0; occasion < occasions; occasion++)
        {
            int later = occasions - 1 - occasion, left = changes - next;
            int count = later == 0 ? left : Chance.Range(1, left - later + 1);
            for (int order = 0; order < count; order++, next++)
            {
                plans.Add(new SubstitutionPlan
                {
                    Team = team, Club = club, Minute = minutes[occasion], Occasion = occasion, Order = order, Outgoing = outgoing[next], Bench = incoming[next],
                });
            }
        }
    }

    private static int[] DrawMinutes(int count, SubstitutionValues values)
    {
        var (first, last) = values.Minutes;
        var minutes = new int[count];
        for (int i = 0; i < count; i++)
        {
            int tries = 0;
            do minutes[i] = Chance.Range(first, last + 1);
            while (Array.IndexOf(minutes, minutes[i], 0, i) >= 0 && ++tries < MostRedraws);
        }

        Array.Sort(minutes);
        return minutes;
    }

    private static void Shuffle<T>(List<T> list)
    {
        for (int i = 0; i < list.Count; i++)
        {
            int other = Chance.Range(i, list.Count);
            (list[i], list[other]) = (list[other], list[i]);
        }
    }
}
