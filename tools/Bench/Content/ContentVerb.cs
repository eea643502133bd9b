using Whistlemark.Career;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Storage;
using Whistlemark.Profile;

namespace Whistlemark.Bench.Content;

/// <summary>Writes the career's data anew from the catalogue of clubs.</summary>
internal static class ContentVerb
{
    public static int Run(Arguments arguments)
    {
        string root = FindRepository();
        Resources.Root = Path.Combine(root, "src/Game/Resources");
        foreach (var (name, text) in Make())
        {
            string path = Path.Combine(Resources.Root, name + ".json");
            File.WriteAllText(path, text);
            Console.WriteLine($"{Path.GetRelativePath(root, path)}  {(text.Length + 1023) / 1024} kB");
        }

        return 0;
    }

    /// <summary>Every resource that follows from the catalogue, with its text.</summary>
    public static IEnumerable<(string Name, string Text)> Make()
    {
        var people = new People(File.ReadAllText(Path.Combine(FindRepository(), "tools/Bench/Content/people.txt")));
        yield return ("playerData", Json.Write(Rosters.Make(Clubs.All, people)));
        yield return ("refereeData", Json.Write(FirstProfile()));
        foreach (var league in Leagues.All)
        {
            Club[] clubs = [.. Clubs.Of(league.Index)];
            if (league.Index == Leagues.WorldCupIndex)
            {
                yield return (league.ScheduleResource, Json.Write(WorldCup.MakeSchedule(clubs)));
                yield return (league.TeamsResource, Json.Write(WorldCup.MakeTeams(clubs)));
            }
            else
            {
                yield return (league.ScheduleResource, Json.Write(Calendar.Make(league, clubs)));
                yield return (league.TeamsResource,
                    Json.Write(new TeamsFile { teams = Array.ConvertAll(clubs, static club => new Team { name = club.Name }) }));
            }
        }
    }

    /// <summary>How every career begins.</summary>
    private static RefereeData FirstProfile() => new()
    {
        refereeName = "Robin Tollan",
        refereeClass = "District",
        cash = 500,
        dialogueStatsInitialized = true,
        upgrades = new Upgrades { speedLevel = 1, visionLevel = 1, energyLevel = 1, incomePerMatchLevel = 1, bribeChanceLevel = 1, authorityLevel = 1 },
    };

    private static string FindRepository()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            if (File.Exists(Path.Combine(folder.FullName, "Whistlemark.slnx"))) return folder.FullName;
        }

        throw new DirectoryNotFoundException("The bench must run from inside the repository.");
    }
}
