using Whistlemark.Career;
using Whistlemark.Engine.Storage;

namespace Whistlemark.Bench.Content;

/// <summary>Writes the career's data anew from the catalogue of clubs.</summary>
internal static class ContentVerb
{
    public static int Run(Arguments arguments)
    {
        string root = FindRepository();
        string resources = Path.Combine(root, "src/Game/Resources");
        Resources.Root = resources;

        var people = new People(File.ReadAllText(Path.Combine(root, "tools/Bench/Content/people.txt")));
        Write("playerData", Rosters.Make(Clubs.All, people));
        Write("refereeData", FirstProfile());
        foreach (var league in Leagues.All)
        {
            Club[] clubs = [.. Clubs.Of(league.Index)];
            if (league.Index == Leagues.WorldCupIndex)
            {
                Write(league.ScheduleResource, WorldCup.MakeSchedule(clubs));
                Write(league.TeamsResource, WorldCup.MakeTeams(clubs));
            }
            else
            {
                Write(league.ScheduleResource, Calendar.Make(league, clubs));
                Write(league.TeamsResource, new TeamsFile { teams = Array.ConvertAll(clubs, static club => new Team { name = club.Name }) });
            }
        }

        return 0;

        void Write<T>(string name, T content)
        {
            string path = Path.Combine(resources, name + ".json");
            File.WriteAllText(path, Json.Write(content) + "\n");
            Console.WriteLine($"{Path.GetRelativePath(root, path)}  {new FileInfo(path).Length / 1024} kB");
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
