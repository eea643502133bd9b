using System.Diagnostics;
using Whistlemark.Career;
using Whistlemark.Engine.Storage;
using Whistlemark.Profile;

namespace Whistlemark.Bench.Season;

/// <summary>
/// Lets a second process referee match after match, kills it again and again at moments of chance, and checks
/// each time that the career opens with everything that was reported as saved.
/// </summary>
internal static class KillVerb
{
    /// <summary>The result on its way, the profile, the schedule and the table.</summary>
    private const int SavesPerMatch = 4;

    public static int Run(Arguments arguments)
    {
        using var folder = new CareerFolder();
        int wantedSaves = (int)arguments.Number("saves", 1000), kills = 0, matches = 0;
        for (; matches * SavesPerMatch < wantedSaves; kills++)
        {
            int reported = PlayUntilKilled(matches, TimeSpan.FromMilliseconds(Random.Shared.Next(1, 60)));
            if (FindLoss(reported) is { } loss)
            {
                Console.WriteLine($"Kill {kills + 1}: {loss}");
                return 1;
            }

            matches = RefereeData.Load().matchesPlayed;
        }

        Console.WriteLine($"{kills} kills during {matches * SavesPerMatch} saves: {matches} matches, none lost, none paid twice.");
        return 0;
    }

    /// <summary>The second process: plays on in a folder until somebody stops it, and says what it has saved.</summary>
    public static int PlayOn(Arguments arguments)
    {
        DataFolder.Root = arguments[0]!;
        Log.Least = LogLevel.Error;
        Runtime.Start((ulong)Random.Shared.NextInt64());
        var referee = new Referee();
        Fixtures.Load();
        while (true)
        {
            if (RefereeData.Load().currentLeagueIndex < 0) LeagueProgressTracker.TryChooseLeague(0);
            if (!referee.PlayNextMatch(static _ => Console.WriteLine(RefereeData.Load().matchesPlayed))) LeagueProgressTracker.LeaveLeague();
        }
    }

    /// <summary>Gives the number of matches that the process reported last.</summary>
    private static int PlayUntilKilled(int matchesBefore, TimeSpan life)
    {
        var start = new ProcessStartInfo("dotnet", [typeof(KillVerb).Assembly.Location, "play-on", DataFolder.Root]) { RedirectStandardOutput = true };
        using var process = Process.Start(start)!;
        string? last = process.StandardOutput.ReadLine();
        Thread.Sleep(life);
        process.Kill();
        while (process.StandardOutput.ReadLine() is { } line)
        {
            // The last line may have been cut off in the middle.
            if (line.Length >= last?.Length) last = line;
        }

        process.WaitForExit();
        return int.TryParse(last, out int reported) ? reported : matchesBefore;
    }

    private static string? FindLoss(int reported)
    {
        string[] unreadable = Directory.GetFiles(DataFolder.Root, "*.unreadable-*");
        if (unreadable.Length > 0) return $"{Path.GetFileName(unreadable[0])} was half written";
        var profile = RefereeData.Load();
        if (profile.matchesPlayed < reported) return $"{reported} matches were saved, {profile.matchesPlayed} are there";

        // Each match completes its week. One paid but not stored, or paid twice, would show here.
        var weeks = Fixtures.Load().Weeks;
        int played = weeks.Count(static week => week.matches.All(static match => match.IsPlayed));
        if (played % weeks.Count != profile.matchesPlayed % weeks.Count) return $"{profile.matchesPlayed} matches were paid for, but {played} weeks are played";
        var table = StandingsUpdater.LoadTable();
        return played > 0 && Report.CountFaults(table, played) > 0 ? "the table doesn't add up" : null;
    }
}
