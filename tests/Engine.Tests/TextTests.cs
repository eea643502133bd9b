/*
 * Checks the text lookup and the live texts built on it against a small set of files in a
 * temporary folder. Texts and Resources are static, so the constructor points the root at that
 * folder, reloads and selects the first language before each test, and Dispose puts the old root
 * back. The last test needs no files, as it feeds lines straight to a TextTable.
 */
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Storage;

namespace Whistlemark.Engine.Tests;

public sealed class TextTests : IDisposable
{
    private readonly string resourcesBefore = Resources.Root;
    private readonly string folder = Directory.CreateTempSubdirectory("texts").FullName;

    public TextTests()
    {
        Resources.Root = folder;
        Directory.CreateDirectory(Path.Combine(folder, "Texts/Speech"));
        // The order of these lines matters: the first language, en, is the one selected at the
        // start and the one that fills gaps in the others.
        File.WriteAllText(Path.Combine(folder, "Texts/languages.txt"), "# order\nen English\ntr Türkçe\nar العربية right-to-left\npt-BR Português (Brasil)\n");
        File.WriteAllText(Path.Combine(folder, "Texts/Speech/a.txt"), "play\n  en Play on\n  tr Devam\n\nminutes\n  en {0} of {1}\\nminutes\n");
        Texts.Reload();
        Texts.Selected = Texts.Locales[0];
    }

    public void Dispose()
    {
        // The root goes back before the reload, so that the texts are read from the earlier place
        // and no longer from the folder deleted next.
        Resources.Root = resourcesBefore;
        Texts.Reload();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Missing_words_come_from_the_first_language_and_missing_entries_are_none()
    {
        Texts.Selected = Texts.FindLocale("tr")!;
        Assert.Equal("Devam", Texts.Get("Speech", "play"));
        // The entry has no tr line, so the English one is used; its backslash and n become a line
        // break.
        Assert.Equal("2 of 3\nminutes", Texts.Get("Speech", "minutes", 2, 3));
        Assert.Null(Texts.Find("Speech", "nothing"));
        Assert.Null(Texts.Find("Nowhere", "play"));
        Assert.Equal("nothing", Texts.Get("Speech", "nothing"));
    }

    [Fact]
    public async Task An_asynchronous_look_up_says_whether_it_succeeded()
    {
        Assert.Equal("Play on", await Texts.FindAsync("Speech", "play"));
        Assert.Null(await Texts.FindAsync("Speech", "nothing"));
    }

    [Fact]
    public void A_live_text_follows_the_language_and_its_arguments_until_it_is_disposed()
    {
        var shown = new List<string>();
        int changes = 0;
        void Count(Locale _) => changes++;
        Texts.LocaleChanged += Count;
        var live = new LiveText("Speech", "play", shown.Add);
        Texts.Selected = Texts.FindLocale("tr")!;
        Texts.Selected = Texts.FindLocale("tr")!;
        live.Dispose();
        Texts.Selected = Texts.FindLocale("en")!;
        Texts.LocaleChanged -= Count;

        Assert.Equal(["Play on", "Devam"], shown);
        // Selecting tr twice raises one change and en the second. The live text shows itself once
        // on creation and misses en, being disposed by then.
        Assert.Equal(2, changes);
    }

    [Theory]
    [InlineData("TR ", "tr")]
    [InlineData("pt", "pt-BR")]
    [InlineData("en-GB", "en")]
    [InlineData("p", null)]
    [InlineData(" ", null)]
    public void A_language_is_found_by_its_code_or_its_kin(string code, string? found) =>
        Assert.Equal(found, Texts.FindLocale(code)?.Code);

    [Fact]
    public void Slips_in_a_file_are_named_and_cost_nothing_else()
    {
        var table = new TextTable();
        table.Read(["  en homeless", "a", "  en one", "  en two", "  tr", "a", "  en three"], "f");
        Assert.Equal(4, table.Faults.Count);
        // The first text given for a language stays: one survives both two and the later three.
        Assert.Equal("one", table.Find("a", "en"));
    }
}
