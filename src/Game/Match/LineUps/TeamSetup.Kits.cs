/*
 * Puts a team's kit on its players, with name and number printed into a texture for one player
 * where that is enabled. SetUp loads the kit once for a side, then calls ApplyUniformToPlayer for
 * each person it dresses. Parts dressed for one player get a material that is listed here and
 * destroyed with the component; the others only override the texture on their renderer.
 */
using Whistlemark.Art.Kits;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Match;

// The clothes of the teams, with everybody's name and number printed on his own.
public sealed partial class TeamSetup
{
    private const string Socks = "Kit_Socks";

    private readonly List<Material> generatedJerseyMaterials = [];

    public string[] uniformParts = Uniforms.Parts;
    public bool enableJerseyNameNumbers = true;
    public JerseyTextureGenerator? jerseyTextureGenerator;
    public JerseyTextStyle jerseyTextStyle = JerseyStyles.ForMatch();

    private Texture? LoadUniformTexture(string teamName)
    {
        var (safe, raw) = Uniforms.PathsOf(teamName);
        // When neither path has a texture, SetUp returns at once, and the side gets no names or
        // numbers either.
        var kit = Gallery.Texture(safe) ?? Gallery.Texture(raw);
        if (kit is null) Log.Warn($"[JerseyTexture] Base kit texture bulunamadı: Resources/UniformTextures/{teamName} | Denenen: {safe} | {raw}", this);
        return kit;
    }

    private void ApplyUniformToPlayer(SceneObject player, Texture teamTexture, string teamName, string playerName, int playerNumber)
    {
        // Null when printing is off, no generator is alive or Generate gives nothing; the parts
        // then wear the plain kit.
        var printed = enableJerseyNameNumbers
            ? jerseyTextureGenerator.OrNone()?.Generate(teamTexture, playerName, playerNumber, jerseyTextStyle, teamName)
            : null;
        if (enableJerseyNameNumbers && printed is null)
            Log.Warn($"[JerseyTexture] Generated shirt texture oluşturulamadı, base texture uygulanacak: {playerName}", this);

        foreach (string part in uniformParts)
        {
            // Socks carry no print, so they take the shared way even with printing on.
            if (FindUniformRenderer(player, part) is not { } renderer)
                Log.Warn($"{player.Name} -> '{part}' Renderer bulunamadı. Divere/ altında da yok.", this);
            else if (enableJerseyNameNumbers && part != Socks) ApplyMainTextureToMaterialInstance(renderer, printed ?? teamTexture);
            else ApplyMainTexture(renderer, teamTexture);
        }
    }

    private static Renderer? FindUniformRenderer(SceneObject root, string partName) =>
        Uniforms.PartOf(root, partName) ?? root.Descendant(partName)?.Get<Renderer>();

    /// <summary>For what only this player wears.</summary>
    private void ApplyMainTextureToMaterialInstance(Renderer renderer, Texture texture)
    {
        var own = Uniforms.PutOn(renderer, texture);
        // One entry for each material, so that none is destroyed twice.
        if (!generatedJerseyMaterials.Contains(own)) generatedJerseyMaterials.Add(own);
    }

    /// <summary>For what the whole team wears: nobody needs a material of his own.</summary>
    private static void ApplyMainTexture(Renderer renderer, Texture texture)
    {
        // Set under both names, so that a shader reading either one shows the kit.
        renderer.Overrides.SetTexture("_MainTex", texture);
        renderer.Overrides.SetTexture("_BaseMap", texture);
    }

    private void DestroyGeneratedJerseyMaterials()
    {
        foreach (var material in generatedJerseyMaterials) material.Destroy();
        generatedJerseyMaterials.Clear();
        jerseyTextureGenerator.OrNone()?.ClearCache();
    }
}
