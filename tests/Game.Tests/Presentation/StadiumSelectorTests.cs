/*
 * Dresses two small built stadiums with StadiumSelector and reads back which one stands, what its
 * parts are painted with and where its banner hangs. The constructor sets the home team and builds
 * both stadiums, and Dress then stands for the start of a match: it replaces the selector, puts
 * the plain seats back and runs one step. After that the tests look up parts by their path with
 * MaterialOf, or let time pass with Steps.
 */
using Whistlemark.Catalogue;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.Storage;
using Whistlemark.Match;
using Whistlemark.Presentation;
using Whistlemark.Tests.Career;

namespace Whistlemark.Tests.Presentation;

/// <summary>A small stadium of each kind, dressed for matches.</summary>
public sealed class StadiumSelectorTests : CareerTest
{
    /// <summary>
    /// Kept as fields so that Assert.Same can tell an untouched material from a painted copy.
    /// </summary>
    private readonly Material seats = new("Seats_Plain"), bricks = new("Old bricks"), banner = new("Banner");
    private readonly SceneObject town, arena;

    public StadiumSelectorTests()
    {
        Runtime.Start(seed: 3);
        SelectedLeague.currentLeagueIndex = 1;
        // Spaces and small letters are on purpose unlike the "Kadıköy SK" that Dress enters: the
        // selector has to match them all the same.
        MatchDataTransfer.HomeTeam = " kadıköy sk ";
        (town, arena) = (BuildStadium("A"), BuildStadium("B"));
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(3, false)]
    [InlineData(11, false)]
    public void The_league_decides_which_stadium_stands_there(int league, bool expectsTown)
    {
        Dress(league);
        Assert.Equal(expectsTown, town.ActiveInHierarchy);
        Assert.Equal(!expectsTown, arena.ActiveInHierarchy);
    }

    [Fact]
    public void The_home_club_paints_the_seats_and_nothing_else()
    {
        Dress(3);
        // The painted copy is named after its source and the palette, here number 21 from the
        // club's presentation.
        Assert.Equal("Seats_Plain_Kadikoy Navy Yellow", MaterialOf(arena, "Rows").Name);
        Assert.Equal(StadiumPalette.BuiltIn[21].seatColor, MaterialOf(arena, "Rows").Colour);
        // Two renderers with the same source share one painted material instead of getting a copy
        // each.
        Assert.Same(MaterialOf(arena, "Rows"), MaterialOf(arena, "More rows"));
        Assert.Same(bricks, MaterialOf(arena, "House"));
        // The stadium that isn't chosen keeps its plain seats.
        Assert.Same(seats, MaterialOf(town, "Rows"));
        Assert.Equal("Fans_Blue", MaterialOf(arena, "Fans/MatchColorFans/Block").Name);
    }

    [Fact]
    public void The_second_half_looks_like_the_first()
    {
        // No presentation fits this club, so its colours aren't fixed by Dress and the second half
        // has to find the first half's choice again.
        MatchDataTransfer.HomeTeam = "Nobody's club";
        Dress(3);
        string first = MaterialOf(arena, "Rows").Name, fans = MaterialOf(arena, "Fans/MatchColorFans/Block").Name;
        TeamSetup.isSecondHalf = true;
        // Reads the settings anew, so that a choice which was never stored in them shows up as a
        // difference.
        Settings.Reload();
        // More than once, because looking the choice up must not use it up.
        for (int i = 0; i < 3; i++)
        {
            Dress(3);
            Assert.Equal(first, MaterialOf(arena, "Rows").Name);
            Assert.Equal(fans, MaterialOf(arena, "Fans/MatchColorFans/Block").Name);
        }
    }

    [Fact]
    public void The_banner_rises_before_the_first_half_only()
    {
        Dress(3);
        var flag = arena.Child("TeamFlag/choreographyflag")!;
        Steps(3.6f);
        Assert.Equal(9.18f, flag.Transform.LocalPosition.Y, 3);
        // The list of choreography materials begins with a null, which has to be passed over for
        // the banner.
        Assert.Same(banner, flag.GetInChildren<Renderer>()!.SharedMaterial);
        // 9.6 seconds after dressing the show is over and the flag is switched off.
        Steps(6f);
        Assert.False(flag.ActiveSelf);

        TeamSetup.isSecondHalf = true;
        Dress(3);
        Steps(2f);
        Assert.False(flag.ActiveSelf);
    }

    [Fact]
    public void The_banner_waits_until_the_kits_were_looked_at()
    {
        // The switcher has to exist before Dress, or the banner would rise at once as in the test
        // above.
        var kits = new SceneObject("Kit check").Add(new PreMatchCanvasSwitcher { kitPreviewRoot = new SceneObject("Kits") });
        Dress(3);
        var flag = arena.Child("TeamFlag/choreographyflag")!;
        // Longer than the whole show takes without a kit check, so a banner that didn't wait would
        // be gone by now.
        Steps(12f);
        Assert.Equal(-17f, flag.Transform.LocalPosition.Y, 3);
        kits.OnContinuePressed();
        Steps(3.7f);
        Assert.Equal(9.18f, flag.Transform.LocalPosition.Y, 3);
    }

    private static Material MaterialOf(SceneObject stadium, string part) => stadium.Child(part)!.Get<Renderer>()!.SharedMaterial!;

    private static void Steps(float seconds)
    {
        // Sixty steps make a second: 6 seconds take 360.
        for (int i = 0; i < seconds * 60f; i++) Runtime.Step();
    }

    private void Dress(int league)
    {
        SceneManager.FindByName("Selector")?.Destroy();
        // An earlier Dress may have left painted seats. Without this the next selector would start
        // from those and not from Seats_Plain.
        foreach (var rows in new[] { town, arena }.SelectMany(stadium => new[] { stadium.Child("Rows"), stadium.Child("More rows") }))
            rows!.Get<Renderer>()!.SharedMaterial = seats;
        new SceneObject("Selector").Add(new StadiumSelector
        {
            stadiumTypeA = town, stadiumTypeB = arena, overrideLeagueIndex = league, logSelection = false,
            homeTeamPresentations = [new() { teamName = "Kadıköy SK", paletteIndex = 21, choreographyMaterials = [null, banner] }],
        });
        // The selector does its work in this step, so callers can read the result at once.
        Runtime.Step();
    }

    /// <summary>
    /// The object names form the paths that the tests look up, such as Fans/MatchColorFans/Block.
    /// Seats and bricks are shared by both stadiums, while fans and cloth get a material of their
    /// own in each.
    /// </summary>
    private SceneObject BuildStadium(string name)
    {
        var stadium = new SceneObject(name);
        Show(new SceneObject("Rows", stadium.Transform), seats);
        Show(new SceneObject("More rows", stadium.Transform), seats);
        Show(new SceneObject("House", stadium.Transform), bricks);
        var fans = new SceneObject("MatchColorFans", new SceneObject("Fans", stadium.Transform).Transform);
        Show(new SceneObject("Block", fans.Transform), new Material("Fans"));
        Show(new SceneObject("choreographyflag", new SceneObject("TeamFlag", stadium.Transform).Transform), new Material("Cloth"));
        return stadium;
    }

    private static void Show(SceneObject thing, Material material) => thing.Add(new MeshRenderer { SharedMaterial = material });
}
