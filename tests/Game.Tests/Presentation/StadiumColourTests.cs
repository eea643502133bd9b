/*
 * Tests the rules that colour a stadium: which role a material has by its name, which colour
 * family a crowd belongs to, and which palette is drawn for the next match. The first three tests
 * only compare inputs with results, and the last one starts the runtime with a fixed seed and
 * draws many times.
 */
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Running;
using Whistlemark.Presentation;

namespace Whistlemark.Tests.Presentation;

public sealed class StadiumColourTests
{
    /// <summary>
    /// The material's name comes first: vent_2 is a Detail even on a renderer called seat. Glass
    /// says nothing, so there the renderer's name decides, and if that doesn't help either the role
    /// is Unknown.
    /// </summary>
    [Theory]
    [InlineData("New Material 12", "", StadiumMaterialRole.Seats)]
    [InlineData("Seats (Instance)", "", StadiumMaterialRole.Seats)]
    [InlineData("New Material 7", "", StadiumMaterialRole.Accent)]
    [InlineData("WHITE_trim", "", StadiumMaterialRole.Neutral)]
    [InlineData("New Seat Material", "", StadiumMaterialRole.Seats)]
    [InlineData("Glass", "East_Stand_03", StadiumMaterialRole.Bowl)]
    [InlineData("Glass", "SignBoard", StadiumMaterialRole.Accent)]
    [InlineData("Glass", "Roof", StadiumMaterialRole.Unknown)]
    [InlineData("vent_2", "seat", StadiumMaterialRole.Detail)]
    public void A_material_says_what_it_is_for(string material, string renderer, StadiumMaterialRole expected) =>
        Assert.Equal(expected, StadiumMaterialRoles.Of(renderer, material));

    /// <summary>A crowd wears the family of its club's seats or, failing that, of the second colour.</summary>
    [Theory]
    [InlineData(0, MatchFanColorFamily.White)]
    [InlineData(1, MatchFanColorFamily.Red)]
    [InlineData(5, MatchFanColorFamily.Yellow)]
    [InlineData(7, MatchFanColorFamily.White)]
    [InlineData(8, MatchFanColorFamily.Purple)]
    [InlineData(11, MatchFanColorFamily.Blue)]
    [InlineData(16, MatchFanColorFamily.Brown)]
    [InlineData(18, MatchFanColorFamily.Purple)]
    [InlineData(20, MatchFanColorFamily.Brown)]
    [InlineData(22, MatchFanColorFamily.White)]
    [InlineData(25, MatchFanColorFamily.Unknown)]
    [InlineData(26, MatchFanColorFamily.Purple)]
    public void Crowds_dress_like_their_ground(int palette, MatchFanColorFamily expected)
    {
        var colours = StadiumPalette.BuiltIn[palette];
        var family = MatchFanColorFamilies.Of(colours.seatColor);
        // Palette 25 ends as Unknown because neither its seats nor its accent belong to a family.
        Assert.Equal(expected, family != MatchFanColorFamily.Unknown ? family : MatchFanColorFamilies.Of(colours.accentColor));
    }

    [Fact]
    public void Colours_sort_into_families_at_their_borders()
    {
        // Grey has no hue to sort by.
        Assert.Equal(MatchFanColorFamily.Unknown, MatchFanColorFamilies.Of(new Colour(0.5f, 0.5f, 0.5f)));
        Assert.Equal(MatchFanColorFamily.Brown, MatchFanColorFamilies.Of(new Colour(0.5f, 0.475f, 0.25f)));
        // The brown above times 1.6, so hue and saturation are the same and brightness alone makes
        // it yellow.
        Assert.Equal(MatchFanColorFamily.Yellow, MatchFanColorFamilies.Of(new Colour(0.8f, 0.76f, 0.4f)));
        // A name with two colours in it goes to blue here, not to red.
        Assert.Equal(MatchFanColorFamily.Blue, MatchFanColorFamilies.Of("Fans_BlueRed"));
    }

    [Fact]
    public void No_two_matches_in_a_row_have_the_same_colours()
    {
        Runtime.Start(seed: 5);
        var drawn = new HashSet<int>();
        for (int i = 0; i < 600; i++)
        {
            int next = StadiumSelector.PickPaletteIndex(7);
            Assert.NotEqual(7, next);
            drawn.Add(next);
        }

        // Leaving out palette 7 must not cost another one its turn: all the rest have to turn up
        // within the 600 draws.
        Assert.Equal(StadiumPalette.BuiltIn.Length - 1, drawn.Count);
        // Before the first match there is none; the ground is then painted in any case.
        for (int i = 0; i < 200; i++) Assert.NotEqual(0, StadiumSelector.PickPaletteIndex(-1));
    }
}
