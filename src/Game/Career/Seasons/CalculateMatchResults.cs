using Whistlemark.Engine.Storage;
using Whistlemark.Engine.UI;

namespace Whistlemark.Career;

/// <summary>
/// A tool that stands alone: adds up the results of "matchSchedule.json" in the rows of "teams.json". It neither
/// adds rows nor moves them.
/// </summary>
public sealed class CalculateMatchResults : Component
{
    public Button? calculateButton;
    public string matchScheduleFilePath = "";
    public string teamsFilePath = "";

    public void CalculateResults()
    {
        if (!SafeFile.TryRead(matchScheduleFilePath, Json.Read<MatchScheduleData>, out var schedule)
            || !SafeFile.TryRead(teamsFilePath, Json.Read<TeamsFile>, out var file))
        {
            Log.Error("Maç verisi veya takım verisi dosyaları bulunamadı.");
            return;
        }

        // From zero, or a second run would count everything again.
        foreach (var team in file.teams) team.ResetStandings();
        foreach (var match in schedule.Matches)
        {
            var home = Array.Find(file.teams, team => team.name == match.homeTeam);
            var away = Array.Find(file.teams, team => team.name == match.awayTeam);
            if (home is not null && away is not null && match.TryGetGoals(out int homeGoals, out int awayGoals)) Team.Book(home, away, homeGoals, awayGoals);
        }

        SafeFile.Write(teamsFilePath, Json.Write(file));
        Log.Debug("Maç sonuçları hesaplandı ve takımlar güncellendi.");
    }

    protected override void OnFirstFrame()
    {
        matchScheduleFilePath = DataFolder.PathOf("matchSchedule.json");
        teamsFilePath = DataFolder.PathOf("teams.json");
        if (calculateButton.IsAlive()) calculateButton.Click.Add(CalculateResults);
    }
}
