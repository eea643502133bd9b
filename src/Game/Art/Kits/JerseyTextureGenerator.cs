using System.Globalization;
using System.Text;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Kits;

/// <summary>
/// Prints a player's name and numbers on his team's kit. Each picture is made once and kept until the cache is
/// cleared: callers hold references only and never destroy them.
/// </summary>
public sealed class JerseyTextureGenerator : Component
{
    private readonly Dictionary<(string Team, int Kit, string Name, int Number, int Style), Texture> cache = [];

    /// <summary>Used when a call brings no style of its own.</summary>
    public JerseyTextStyle DefaultStyle { get; set; } = new();

    /// <summary>The scene's generator; without one a new object carries it.</summary>
    public static JerseyTextureGenerator GetOrCreate() =>
        SceneManager.Find<JerseyTextureGenerator>(includeInactive: true) ?? new SceneObject("JerseyTextureGenerator").Add<JerseyTextureGenerator>();

    /// <summary>The kit with name and numbers on it; none when it could not be made, and the plain kit has to do.</summary>
    public Texture? Generate(Texture? baseTexture, string? playerName, int playerNumber, JerseyTextStyle? style, string? teamName = null)
    {
        if (!baseTexture.IsAlive())
        {
            Log.Warn("[JerseyTexture] Generate iptal edildi: baseTexture null.", this);
            return null;
        }

        style ??= DefaultStyle;
        string printed = style.FormatPlayerName(playerName, teamName);
        string team = string.IsNullOrWhiteSpace(teamName) ? "" : teamName.Trim();
        var key = (team, baseTexture.Id, printed, playerNumber, style.GetStableHash(teamName));
        if (cache.TryGetValue(key, out var known) && known.IsAlive()) return known;

        try
        {
            string name = $"Jersey_{(team.Length == 0 ? "Team" : Sanitize(team))}_{Sanitize(printed)}_{playerNumber}";
            return cache[key] = new PrintedKit(name, baseTexture, style.GetTextureSize(),
                (canvas, size) => JerseyPrint.Paint(canvas, size, printed, Math.Max(0, playerNumber), style, teamName)) { HasMipmaps = false };
        }
        catch (Exception error)
        {
            Log.Warn($"[JerseyTexture] Generate basarisiz: {playerName} #{playerNumber}. {error.Message}", this);
            return null;
        }
    }

    /// <summary>The same on the next frame, for callers that spread the work.</summary>
    public IEnumerator<Wait> GenerateAsync(Texture? baseTexture, string? playerName, int playerNumber, JerseyTextStyle? style, string? teamName,
        Action<Texture?>? onComplete)
    {
        yield return Wait.Frame;
        var texture = Generate(baseTexture, playerName, playerNumber, style, teamName);
        onComplete?.Invoke(texture);
    }

    public void ClearCache()
    {
        foreach (var texture in cache.Values) texture.Destroy();
        cache.Clear();
    }

    /// <summary>The file name under which a team's kit is found: Kadıköy SK becomes kadikoy_sk.</summary>
    public static string ToSafeUniformFileName(string? teamName)
    {
        if (string.IsNullOrWhiteSpace(teamName)) return "";
        // The dotless i is a letter of its own and would otherwise be lost with the marks.
        string plain = teamName.Trim().Replace('ı', 'i').Normalize(NormalizationForm.FormD);
        var name = new StringBuilder();
        foreach (char letter in plain)
        {
            if (CharUnicodeInfo.GetUnicodeCategory(letter) == UnicodeCategory.NonSpacingMark) continue;
            char small = char.ToLowerInvariant(letter);
            if (small == '&') name.Append("and");
            else if (small is ' ' or '-' or '/' or '\\' or '_') name.Append('_');
            else if (char.IsAsciiLetterOrDigit(small)) name.Append(small);
        }

        return string.Join('_', name.ToString().Split('_', StringSplitOptions.RemoveEmptyEntries));
    }

    protected override void OnDestroy() => ClearCache();

    private static string Sanitize(string value) => string.Concat(value.Select(static letter => char.IsLetterOrDigit(letter) ? letter : '_'));
}
