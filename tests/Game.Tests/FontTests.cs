/*
 * Collects the letters of all text files and language names, and lays out each one by itself to
 * see whether a font has it.
 */
using System.Text;
using Topten.RichTextKit;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Storage;
using Whistlemark.Engine.Text;

namespace Whistlemark.Tests;

/// <summary>Every letter that the game writes, in every language, has a shape.</summary>
public sealed class FontTests
{
    [Theory]
    [InlineData(Face.Body)]
    [InlineData(Face.Heading)]
    public void No_letter_is_missing(Face face)
    {
        var letters = new StringBuilder("Chính tả ệữ 옐로카드 황 裁判黄牌 裁判員ヴ").Append(string.Concat(Texts.Locales.Select(static locale => locale.Name)));
        foreach (string file in Directory.EnumerateFiles(Path.Combine(Resources.Root, "Texts"), "*.txt", SearchOption.AllDirectories))
            letters.Append(File.ReadAllText(file));

        // Has to come before the first block is laid out, as that finds its font by the family's
        // name.
        Fonts.Install();
        // Runes keep a letter of two chars whole; line breaks and other control characters need no
        // shape.
        var missing = letters.ToString().EnumerateRunes().Distinct().Where(rune => !Rune.IsControl(rune) && IsMissing(rune, face));
        Assert.Equal("", string.Join(' ', missing));
    }

    [Fact]
    public void A_family_that_is_not_installed_is_replaced_by_one_with_letters()
    {
        using var font = SystemFaces.Find(900, family: "No such family").ToFont();
        Assert.True(font.ContainsGlyph('A'));
    }

    private static bool IsMissing(Rune rune, Face face)
    {
        var block = new TextBlock();
        block.AddText(rune.ToString(), new Style { FontFamily = face.ToString() });
        // Glyph 0 is what a font gives for a letter that it doesn't have.
        return block.FontRuns.Any(static run => run.Glyphs.ToArray().Contains((ushort)0));
    }
}
