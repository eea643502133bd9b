/*
 * Checks the way from a team, a name and a number to a printed kit: the folded file name, the name
 * as printed, the hash of a style, the reuse of finished pictures and the place of the print in
 * the pixels. The picture tests share the generator that GetOrCreate hands out, and print on a
 * white kit or on an empty one so that ink can be told from cloth. xUnit makes a new instance for
 * each case, so the constructor starts the runtime anew before each of them.
 */
using Whistlemark.Art.Kits;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;

namespace Whistlemark.Tests.Art;

public sealed class JerseyTests
{
    /// <summary>
    /// White and opaque, with four bytes to a pixel, so a dark pixel in a result can only be ink.
    /// </summary>
    private readonly Texture kit = new("Kit", 64, 64, Enumerable.Repeat((byte)255, 64 * 64 * 4).ToArray());

    public JerseyTests() => Runtime.Start(seed: 1);

    /// <summary>
    /// Spaces become underscores and "&amp;" becomes "and", while dots, slashes and apostrophes
    /// vanish without leaving a gap: "F.C." gives "fc". Hyphens at the ends are dropped, and a name
    /// of spaces alone gives an empty one.
    /// </summary>
    [Theory]
    [InlineData("Kadıköy SK", "kadikoy_sk")]
    [InlineData("Brézé Órma F.C.", "breze_orma_fc")]
    [InlineData("A & B", "a_and_b")]
    [InlineData("--X--", "x")]
    [InlineData("İnciraltı/Şahin’s", "inciralti_sahins")]
    [InlineData("  ", "")]
    public void A_teams_kit_is_found_under_its_folded_name(string team, string file) => Assert.Equal(file, JerseyTextureGenerator.ToSafeUniformFileName(team));

    [Theory]
    [InlineData(null, 14, null, "PLAYER")]
    [InlineData("  iğde çınar ", 14, null, "IĞDE ÇINAR")]
    [InlineData("  iğde çınar ", 14, "Sarıyaka Gençlik", "İĞDE ÇINAR")]
    [InlineData("Wolfeschlegelstein", 14, null, "WOLFESCHLEGELS")]
    [InlineData("Wolfeschlegelstein", 0, null, "WOLFESCHLEGELSTEIN")]
    public void Names_are_printed_trimmed_in_capitals_and_not_too_long(string? name, int longest, string? team, string printed) =>
        Assert.Equal(printed, new JerseyTextStyle { MaxNameLength = longest }.FormatPlayerName(name, team));

    [Fact]
    public void The_styles_number_changes_with_what_shows()
    {
        // Widths of 0.0801 and 0.0804 count as the same and 0.081 as another, as if rounded to
        // thousandths. Blues and Greens have no colours of their own and share a number; REDS
        // finds the entry for Reds in spite of its capitals.
        var style = new JerseyTextStyle { OutlineWidth = 0.0801f, TeamTextColors = [new("Reds") { NameColor = Colour.Black }] };

        Assert.Equal(style.GetStableHash("Blues"), (style with { OutlineWidth = 0.0804f }).GetStableHash("Greens"));
        Assert.NotEqual(style.GetStableHash("Blues"), (style with { OutlineWidth = 0.081f }).GetStableHash("Blues"));
        Assert.NotEqual(style.GetStableHash("Blues"), style.GetStableHash("REDS"));
    }

    [Fact]
    public void One_picture_for_one_player_until_it_is_destroyed()
    {
        var generator = JerseyTextureGenerator.GetOrCreate();
        Assert.Same(generator, JerseyTextureGenerator.GetOrCreate());

        var first = generator.Generate(kit, "Marlow", 9, null, "Reds")!;
        // Spaces and small letters make no difference to the printed name, so the finished picture
        // is handed out again.
        Assert.Same(first, generator.Generate(kit, " marlow ", 9, null, "Reds"));
        Assert.NotSame(first, generator.Generate(kit, "Marlow", 10, null, "Reds"));

        // The generator still knows the destroyed picture under the same name and number, but has
        // to print a new one instead of returning it.
        first.Destroy();
        Assert.True(generator.Generate(kit, "Marlow", 9, null, "Reds").IsAlive());
        Assert.Null(generator.Generate(null, "Marlow", 9, null));
    }

    /// <summary>The 7 is heavy at its top: printed upside down, or not at all, it would show here.</summary>
    [Fact]
    public void The_number_stands_upright_in_the_middle_of_the_back()
    {
        // Only the number on the back is dark: the name is white on white, the outline has no
        // width and the shorts stay blank.
        var style = new JerseyTextStyle { NumberColor = Colour.Black, OutlineWidth = 0f, EnableShortsNumber = false, NameColor = Colour.White };
        var printed = JerseyTextureGenerator.GetOrCreate().Generate(kit, "x", 7, style)!;

        // The upper band holds the bar of the 7 and needs 1.3 times the ink of the band below it.
        // With no ink at all both sides are 0 and the check fails.
        Assert.True(Ink(0.40f, 0.48f) > Ink(0.48f, 0.56f) * 1.3f);
        Assert.Equal(0, Ink(0.7f, 0.9f));

        // Counts pixels whose first colour byte is below 128, in the middle quarter of the width
        // only.
        int Ink(float fromTop, float toTop)
        {
            int dark = 0;
            for (int y = (int)(fromTop * printed.Height); y < toTop * printed.Height; y++)
                for (int x = printed.Width * 3 / 8; x < printed.Width * 5 / 8; x++)
                    if (printed.Pixels[(y * printed.Width + x) * 4] < 128) dark++;
            return dark;
        }
    }

    /// <summary>Bodies lay the print over two pieces of the kit: what doesn't fit on these would be cut off.</summary>
    [Theory]
    [InlineData("Wğşwwmmwwşğwwj", 88)]
    [InlineData("Åĵ", 1)]
    public void A_body_shows_the_whole_of_name_and_numbers(string name, int number)
    {
        // The kit is a single pixel of zeros, so a byte other than zero in the result comes from
        // the print.
        var bare = new Texture("Nothing", 1, 1, new byte[4]);
        var printed = (PrintedKit)JerseyTextureGenerator.GetOrCreate().Generate(bare, name, number, JerseyStyles.ForMatch())!;
        byte[] whole = printed.Pixels;
        // The print holds the pieces side by side; left is the column where the current one
        // begins, and grows by the width of each finished piece.
        int left = 0;
        foreach (var piece in new[] { KitLayout.PrintedBack, KitLayout.PrintedShorts })
        {
            for (int y = 0; y < piece.Height; y++)
            {
                // A row on the kit must equal the same row in the print, and is then cleared. What
                // is left in whole at the end lies outside both pieces.
                var onKit = whole.AsSpan(((piece.Top + y) * printed.Width + piece.Left) * 4, piece.Width * 4);
                Assert.True(onKit.SequenceEqual(printed.Print.Pixels.AsSpan((y * KitLayout.PrintSize + left) * 4, piece.Width * 4)));
                onKit.Clear();
            }

            left += piece.Width;
        }

        Assert.All(whole, static rest => Assert.Equal(0, rest));
    }
}
