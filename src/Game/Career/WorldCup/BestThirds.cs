namespace Whistlemark.Career;

/// <summary>
/// Places the eight best third-placed teams. Each open place accepts the thirds of certain groups only, and every
/// one of them must find a place, so the ranking alone doesn't decide.
/// </summary>
internal sealed class BestThirds(IEnumerable<BestThirds.Candidate> candidates)
{
    private const string Opening = "Best 3rd (";

    private readonly Candidate[] best =
    [
        .. candidates
            .OrderByDescending(static third => third.Team.points)
            .ThenByDescending(static third => third.Team.goalDifference)
            .ThenByDescending(static third => third.Team.goalsFor)
            .ThenBy(static third => third.Team.name, StringComparer.Ordinal)
            .ThenBy(static third => third.GroupId, StringComparer.Ordinal)
            .Take(8),
    ];

    private readonly List<Request> requests = [];

    /// <summary>Notes one side of a match when it waits for a third, as "Best 3rd (A/B/C)" does.</summary>
    public void Ask(int matchNumber, bool isHome, string place)
    {
        int start = place.IndexOf(Opening, StringComparison.Ordinal) + Opening.Length;
        int end = start < Opening.Length ? -1 : place.IndexOf(')', start);
        if (end < 0) return;
        string[] accepted = place[start..end].Split('/', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        if (accepted.Length > 0) requests.Add(new Request(matchNumber, isHome, accepted));
    }

    /// <summary>The choosiest places pick first. False when somebody would be left over.</summary>
    public bool TryPlaceAll()
    {
        var order = requests.OrderBy(static request => request.Accepted.Length).ThenBy(static request => request.MatchNumber).ToArray();
        return TryPlaceFrom(order, 0);
    }

    public string? TeamAt(int matchNumber, bool isHome) =>
        requests.Find(request => request.MatchNumber == matchNumber && request.IsHome == isHome)?.Team?.name;

    private bool TryPlaceFrom(Request[] order, int next)
    {
        if (next == order.Length) return true;
        var request = order[next];
        foreach (var (groupId, team) in best)
        {
            if (!request.Accepted.Contains(groupId) || Array.Exists(order, other => other.Team == team)) continue;
            request.Team = team;
            if (TryPlaceFrom(order, next + 1)) return true;
            request.Team = null;
        }

        return false;
    }

    public readonly record struct Candidate(string GroupId, Team Team);

    private sealed class Request(int matchNumber, bool isHome, string[] accepted)
    {
        public readonly int MatchNumber = matchNumber;
        public readonly bool IsHome = isHome;
        public readonly string[] Accepted = accepted;
        public Team? Team;
    }
}
