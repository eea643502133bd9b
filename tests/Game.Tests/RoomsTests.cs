/*
 * Walks the source files of the game and fails when one imports a namespace whose room stands
 * later in the list than its own. The position in the list is the rule: a file at place 3 may name
 * places 0 to 3, and rooms that share a line share a place. Violations are gathered first and
 * reported together at the end.
 */
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Whistlemark.Tests;

/// <summary>Whoever opens a folder of the game knows what it may use: only what stands before it here.</summary>
public sealed class RoomsTests
{
    /// <summary>Rooms on one line belong together and may use each other.</summary>
    private static readonly string[][] rooms =
    [
        ["Ringwise"],
        ["Catalogue"],
        ["Widgets"],
        ["Profile"],
        ["Art"],
        ["App"],
        ["Match"],
        ["Presentation"],
        ["Dialogue"],
        ["Players", "TeamAI", "Benches", "Aiming"],
        ["Refereeing"],
        ["Career"],
        ["Menus"],
        ["Veterans"],
        ["Scenes"],
    ];

    [Fact]
    public void Every_room_uses_only_those_before_it()
    {
        string game = Path.Combine(Path.GetDirectoryName(Here())!, "..", "..", "src", "Game");
        var upwards = new List<string>();
        foreach (string file in Directory.EnumerateFiles(game, "*.cs", SearchOption.AllDirectories))
        {
            string path = Path.GetRelativePath(game, file).Replace('\\', '/');
            // What lies beside the rooms puts them together.
            if (!path.Contains('/') || path.StartsWith("bin/", StringComparison.Ordinal) || path.StartsWith("obj/", StringComparison.Ordinal)) continue;
            // A folder missing from the list gives -1, and the next assertion stops there, so a
            // new room has to be entered before its files can be compared.
            int own = PlaceOf(path.Split('/')[0]);
            Assert.True(own >= 0, $"{path} stands in a room that isn't in the list");
            // Plain, static and alias imports at the start of a line count, and only the part
            // after the first dot is taken: "Whistlemark.Art.Stadium" gives "Art". A name outside
            // the list, such as "Engine", gets -1 and is therefore never upwards.
            foreach (System.Text.RegularExpressions.Match used in Regex.Matches(File.ReadAllText(file),
                @"^using (?:static |\w+ = )?Whistlemark\.(\w+)", RegexOptions.Multiline))
                if (PlaceOf(used.Groups[1].Value) > own) upwards.Add($"{path} uses {used.Groups[1].Value}");
        }

        Assert.True(upwards.Count == 0, string.Join("\n", upwards));
    }

    private static int PlaceOf(string room) => Array.FindIndex(rooms, line => line.Contains(room));

    private static string Here([CallerFilePath] string file = "") => file;
}
