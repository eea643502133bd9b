using KnockoutDisplayMatch = Whistlemark.Career.WorldCupBracketResolver.KnockoutDisplayMatch;

namespace Whistlemark.Career.Screens;

/// <summary>The knockout as it is drawn: each round from top to bottom, so that a match stands between the two that lead to it.</summary>
public sealed class KnockoutTree
{
    private readonly Dictionary<int, KnockoutDisplayMatch> matches;
    private readonly List<KnockoutDisplayMatch>[] rounds;

    public KnockoutTree(IEnumerable<WorldCupBracketResolver.ActiveKnockoutStage> stages)
    {
        matches = stages.SelectMany(static stage => stage.Matches).ToDictionary(static match => match.MatchNumber);
        Bronze = matches.Values.FirstOrDefault(static match => match.StageId == WorldCupBracketResolver.BronzeFinalStageId);
        var fromTheEnd = new List<List<KnockoutDisplayMatch>>();
        var final = matches.Values.FirstOrDefault(static match => match.StageId == WorldCupBracketResolver.FinalStageId);
        for (List<KnockoutDisplayMatch> round = final is null ? [] : [final]; round.Count > 0; round = [.. round.SelectMany(Before)]) fromTheEnd.Add(round);
        fromTheEnd.Reverse();
        rounds = [.. fromTheEnd];
    }

    /// <summary>From the first round to the final.</summary>
    public IReadOnlyList<IReadOnlyList<KnockoutDisplayMatch>> Rounds => rounds;

    /// <summary>The match of the two who lost their semi-finals.</summary>
    public KnockoutDisplayMatch? Bronze { get; }

    public int RoundOf(KnockoutDisplayMatch match) => Array.FindIndex(rounds, round => round.Contains(match));

    /// <summary>Where the winner goes; none after the final.</summary>
    public KnockoutDisplayMatch? After(KnockoutDisplayMatch match) =>
        matches.Values.FirstOrDefault(next => next != Bronze && (next.HomeFrom == match.MatchNumber || next.AwayFrom == match.MatchNumber));

    /// <summary>The matches that send their teams here; none before the first round.</summary>
    public IEnumerable<KnockoutDisplayMatch> Before(KnockoutDisplayMatch match) =>
        new[] { match.HomeFrom, match.AwayFrom }.Where(matches.ContainsKey).Select(number => matches[number]);
}
