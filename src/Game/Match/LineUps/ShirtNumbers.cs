/*
 * Hands a player a shirt number: the one configured for his place if there is one, else one
 * derived from the place, and if that is taken, the lowest still free. Numbers given out are kept
 * by team name for as long as this object lives, so whoever asks first keeps his.
 */
using Whistlemark.Catalogue;

namespace Whistlemark.Match;

/// <summary>Gives out shirt numbers, none of them twice in a team.</summary>
public sealed class ShirtNumbers
{
    private const int Starters = 11;
    private readonly Dictionary<string, HashSet<int>> usedJerseyNumbersByTeam = [];

    /// <param name="place">1 for the first of the starters, or of the bench.</param>
    public int Give(TeamData team, int place, bool isBench, string playerName)
    {
        if (!usedJerseyNumbersByTeam.TryGetValue(team.teamName, out var used)) usedJerseyNumbersByTeam[team.teamName] = used = [];
        int configured = GetConfiguredPlayerNumber(team, place, isBench);
        int wanted = configured >= 1 ? configured : isBench ? place + Starters : place;
        if (used.Add(wanted)) return wanted;

        if (configured >= 1) Log.Warn($"[JerseyTexture] Duplicate forma numarası düzeltildi: {team.teamName} | {playerName} | #{configured}");
        // With 9 already gone, a starter gets the lowest free number from 1 and a substitute from
        // 12.
        int free = isBench ? Starters + 1 : 1;
        while (!used.Add(free)) free++;
        return free;
    }

    private static int GetConfiguredPlayerNumber(TeamData team, int place, bool isBench)
    {
        int first = GetNumberAt(isBench ? team.benchNumbers : team.startingNumbers, place - 1);
        return first > 0 ? first : GetNumberAt(isBench ? team.benchPlayerNumbers : team.startingPlayerNumbers, place - 1);
    }

    /// <summary>
    /// Zero stands for no number, also when the list is too short.
    /// </summary>
    private static int GetNumberAt(int[] numbers, int index) => index < numbers.Length ? numbers[index] : 0;
}
