/*
 * Looks for kits that could be mixed up on the pitch: two clubs of one league, a keeper and a
 * team, two keepers, or a keeper or referee and the second colour of a shirt. Clubs are compared
 * by small samples of their pictures, which Shrink takes and Difference averages; keepers and
 * referees by Outfit.Distance between single colours. The first two tests gather what they find
 * before they fail, so one run names all the pairs to change.
 */
using Whistlemark.Art.Bodies;
using Whistlemark.Art.Kits;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Tests.Art;

public class KitTests
{
    /// <summary>A viewer tells two teams apart by colours and patterns, not by details: compare shrunken pictures.</summary>
    [Fact]
    public void No_two_clubs_of_a_competition_look_alike()
    {
        var alike = new List<string>();
        foreach (var league in Clubs.All.GroupBy(static club => club.LeagueIndex))
        {
            var kits = league.Select(static club => (club.Name, Looks: Shrink(KitPictures.Of(club)))).ToArray();
            // Each pair is compared once. The limit of 20 is a mean over colour bytes from 0 to
            // 255: if a fifth of the samples differ by 100 and the rest not at all, the mean is 20
            // and the pair just passes.
            for (int i = 0; i < kits.Length; i++)
                for (int j = i + 1; j < kits.Length; j++)
                    if (Difference(kits[i].Looks, kits[j].Looks) is < 20 and var difference)
                        alike.Add($"{league.Key}: {kits[i].Name} and {kits[j].Name} ({difference:F0})");
        }

        Assert.True(alike.Count == 0, string.Join("\n", alike));
    }

    [Fact]
    public void No_keeper_wears_the_colour_of_a_team_or_of_the_other_keeper()
    {
        var alike = new List<string>();
        // Both orders of a pair are tried, since the choice of keepers may depend on who plays at
        // home.
        foreach (var league in Clubs.All.GroupBy(static club => club.LeagueIndex))
            foreach (var home in league)
                foreach (var away in league.Where(club => club != home))
                {
                    var (one, other) = Outfit.KeepersBeside(home.Name, away.Name);
                    Colour[] shirts = [one.Shirt, other.Shirt, home.Kit.Shirt, away.Kit.Shirt];
                    // Keepers are 0 and 1, teams 2 and 3. The teams are not compared with each
                    // other here, as this test is about keepers.
                    if (Apart(0, 1) && Apart(0, 2) && Apart(0, 3) && Apart(1, 2) && Apart(1, 3)) continue;
                    alike.Add($"{home.Name} and {away.Name}: {one.Name}, {other.Name}");

                    bool Apart(int i, int j) => Outfit.Distance(shirts[i], shirts[j]) > 0.2f;
                }

        Assert.True(alike.Count == 0, string.Join("\n", alike));
    }

    [Theory]
    [InlineData("Kadıköy SK")]
    [InlineData("Aslanlar SK")]
    [InlineData("Algeria")]
    public void Nobody_else_wears_the_second_colour_of_a_striped_or_halved_shirt(string team)
    {
        // The test above knows only the main colour of a shirt, so stripes and halves need this
        // one.
        var colour = Clubs.Find(team)!.Kit.Second;
        var (one, other) = Outfit.KeepersBeside(team, null);
        Assert.All([one, other, Outfit.RefereeBeside(team)], outfit => Assert.True(Outfit.Distance(outfit.Shirt, colour) > 0.25f, outfit.Name));
    }

    /// <summary>Front of the shirt, shorts and socks as 16 x 16 pixels each.</summary>
    private static float[] Shrink(Texture kit)
    {
        const int cells = 16;
        (float X, float Y, float Width, float Height)[] pieces = [(0.73f, 0.14f, 0.25f, 0.6f), (0.02f, 0.55f, 0.28f, 0.4f), (0.72f, 0.83f, 0.27f, 0.16f)];
        // Three pieces of 256 cells with three colours make 2304 numbers, in the same order for
        // each kit, so that Difference can compare them by position.
        var sums = new float[pieces.Length * cells * cells * 3];
        int at = 0;
        foreach (var piece in pieces)
        {
            for (int cell = 0; cell < cells * cells; cell++, at += 3)
            {
                // One pixel from the middle of a cell stands for all of it. Cell 17 is column 1 of
                // row 1: on the first piece of a kit 1000 pixels wide, x is 1000 * (0.73 + 0.25 *
                // 1.5 / 16), cut to 753.
                int x = (int)((piece.X + piece.Width * (cell % cells + 0.5f) / cells) * kit.Width),
                    y = (int)((piece.Y + piece.Height * (cell / cells + 0.5f) / cells) * kit.Height);
                // The fourth byte, opacity, is left out.
                for (int part = 0; part < 3; part++) sums[at + part] = kit.Pixels[(y * kit.Width + x) * 4 + part];
            }
        }

        return sums;
    }

    private static float Difference(float[] a, float[] b) => a.Zip(b, static (x, y) => MathF.Abs(x - y)).Average();
}
