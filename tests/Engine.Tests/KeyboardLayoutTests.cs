using Whistlemark.Engine.Input;

namespace Whistlemark.Engine.Tests;

public sealed class KeyboardLayoutTests : IDisposable
{
    private const int FirstPlace = 24;

    public void Dispose() => KeyboardLayout.Take(static (_, _) => 0);

    /// <summary>The three rows of letters, with a blank for each key between them.</summary>
    [Theory]
    [InlineData("azertyuiop    qsdfghjkl     wxcvbn,", "A W , ZQSD Esc F1")]
    [InlineData("qwertzuiop    asdfghjkl     yxcvbnm", "Q Y M WASD Esc F1")]
    [InlineData("йцукенгшщз    фывапролд     ячсмить", "Q Z M WASD Esc F1")]
    [InlineData(";ςερτυθιοπ    ασδφγηξκλ     ζχψωβνμ", "Q Z M WASD Esc F1")]
    [InlineData("ğwertyuiop    asdfghjkl     əxcvbnm", "Ğ Ə M WASD Esc F1")]
    public void A_key_is_named_by_the_latin_letter_on_it(string keys, string expected)
    {
        KeyboardLayout.Take((place, level) => SymbolOf(level == 0 ? keys[place - FirstPlace] : char.ToUpperInvariant(keys[place - FirstPlace])));
        Assert.Equal(expected, string.Join(' ', "Q Z M WASD Esc F1".Split(' ').Select(KeyboardLayout.Spell)));

        static uint SymbolOf(char sign) => sign switch { 'ğ' => 0x2BB, 'Ğ' => 0x2AB, < 'Ā' => sign, _ => 0x1000000u + sign };
    }
}
