/*
 * Covers the look at the kits before a match: when PreMatchCanvasSwitcher opens it, how it holds
 * back the start button, and whether players wear the pictures of their own team. The constructor
 * starts the runtime and registers the demo scenes before a test loads one. The first test builds
 * the switcher by hand from bare objects, while the other two load a scene, run a step and search
 * it by object name.
 */
using Whistlemark.Bench.Scenes;
using System.Numerics;
using Whistlemark.Art.Bodies;
using Whistlemark.Art.Kits;
using Whistlemark.Bench;
using Whistlemark.Bench.Season;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Presentation;
using Phase = Whistlemark.Match.MatchDataTransfer.KnockoutMatchPhase;

namespace Whistlemark.Tests.Presentation;

public sealed class KitCheckTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each case, so no two cases share this folder.
    /// </summary>
    private readonly CareerFolder folder = new();

    public KitCheckTests()
    {
        Runtime.Start(seed: 1);
        DemoScenes.Register();
    }

    public void Dispose() => folder.Dispose();

    /// <summary>
    /// A second half or a later knockout phase skips the look. The last case carries an extra-time
    /// phase without the knockout flag and still looks, so the phases count only in a knockout
    /// match.
    /// </summary>
    [Theory]
    [InlineData(false, false, Phase.None, Phase.None, true)]
    [InlineData(true, false, Phase.None, Phase.None, false)]
    [InlineData(false, true, Phase.RegulationFirstHalf, Phase.None, true)]
    [InlineData(false, true, Phase.ExtraTimeFirstHalf, Phase.None, false)]
    [InlineData(false, true, Phase.RegulationSecondHalf, Phase.ExtraTimeFirstHalf, false)]
    [InlineData(false, false, Phase.ExtraTimeFirstHalf, Phase.None, true)]
    public void Kits_are_looked_at_once_before_the_match(bool secondHalf, bool knockout, Phase now, Phase next, bool looked)
    {
        (TeamSetup.isSecondHalf, MatchDataTransfer.IsWorldCupKnockoutMatch) = (secondHalf, knockout);
        (MatchDataTransfer.CurrentKnockoutPhase, MatchDataTransfer.PendingKnockoutPhase) = (now, next);
        SceneObject page = new("Page"), match = new("Match"), people = new("People");
        var camera = people.Add(new Camera());
        // No Runtime.Step follows, so the switcher has to decide while it is being added. That is
        // why the static match state is set first.
        var check = new SceneObject("Check").Add(new PreMatchCanvasSwitcher
        {
            kitCheckCanvas = page, normalUICanvas = match, kitPreviewRoot = people, previewBehavioursToToggle = [camera],
        });
        Assert.Equal((looked, looked, looked, !looked), (page.ActiveSelf, people.ActiveSelf, camera.Enabled, match.ActiveSelf));
        // Pressed in the cases without a look as well: there it must leave the match page as it
        // is.
        check.OnContinuePressed();
        Assert.Equal((false, false, false, true), (page.ActiveSelf, people.ActiveSelf, camera.Enabled, match.ActiveSelf));
    }

    [Fact]
    public void The_match_waits_behind_the_kits_of_its_two_teams()
    {
        MatchDay.Prepare(new Arguments(["--home", "Kadıköy SK", "--away", "Uluçınar"]));
        SceneManager.Load("Divere");
        Runtime.Step();
        Assert.Null(SceneManager.FindByName("StartMatchButton"));
        Assert.Equal(KitPictures.Of(Clubs.Find("Kadıköy SK")!), ShirtOf("Home kit"));
        Assert.Equal(KitPictures.Of(Clubs.Find("Uluçınar")!), ShirtOf("Away kit"));

        Assert.True(SceneManager.FindByName("KitsCheckedButton")!.Get<Button>()!.Press());
        Runtime.Step();
        Assert.True(SceneManager.FindByName("StartMatchButton")!.Get<Button>()!.CanUse);

        static Texture? ShirtOf(string person) => Uniforms.PartOf(SceneManager.FindByName(person)!, "Kit_Shirt")!.SharedMaterial!.MainTexture;
    }

    [Fact]
    public void The_gallery_shows_every_team_in_its_own_kit()
    {
        SceneManager.Load("UniformGallery");
        Runtime.Step();
        var players = SceneManager.FindByName("Gallery")!.Transform.Children;
        Assert.Equal(PlayerDataLoader.Teams.Count, players.Count);
        Assert.Equal(new Vector3(3f, 0f, -7f), players[17].LocalPosition);
        // Zip pairs by position and stops at the shorter list, so this needs the equal counts
        // checked above and players in the order of Teams.
        Assert.All(players.Zip(PlayerDataLoader.Teams), static shown =>
        {
            var (player, team) = (shown.First.Owner, shown.Second.teamName);
            Assert.Equal(team, player.Child(TeamSetup.LabelName)!.Get<ITextLabel>()!.Text);
            foreach (string part in Uniforms.Parts) Assert.Equal(team, Uniforms.PartOf(player, part)!.SharedMaterial!.MainTexture!.Name);
            Assert.NotNull(player.GetInChildren<Body>());
        });
    }
}
