using Whistlemark.Art.Kits;
using Whistlemark.Engine.Rendering;
using Whistlemark.Match;

namespace Whistlemark.Presentation;

/// <summary>Dresses the two people of the kit check in what the teams will wear.</summary>
public sealed class PrematchKitPreviewApplier : Component
{
    private readonly List<Material> cloth = [];

    public SceneObject? homePreviewRoot;
    public SceneObject? awayPreviewRoot;
    public string[] uniformParts = Uniforms.Parts;
    public string uniformFolder = KitPictures.Folder;

    public void ApplyPreviewKits()
    {
        if (string.IsNullOrEmpty(MatchDataTransfer.HomeTeam) || string.IsNullOrEmpty(MatchDataTransfer.AwayTeam))
        {
            Log.Warn("MatchDataTransfer.HomeTeam veya AwayTeam boş geldi!", this);
            return;
        }

        Dress(homePreviewRoot, MatchDataTransfer.HomeTeam, "Home");
        Dress(awayPreviewRoot, MatchDataTransfer.AwayTeam, "Away");
    }

    protected override void OnCreate() => ApplyPreviewKits();

    protected override void OnDestroy()
    {
        foreach (var material in cloth) material.Destroy();
    }

    private void Dress(SceneObject? person, string team, string side)
    {
        if (LoadUniformTexture(team) is not { } kit) Log.Error($"{side} texture bulunamadı: {team}", this);
        else if (person.IsAlive()) ApplyTextureToPlayer(person, kit, side.ToUpperInvariant());
    }

    private Texture? LoadUniformTexture(string teamName)
    {
        var (safe, plain) = Uniforms.PathsOf(teamName, uniformFolder);
        var kit = Gallery.Texture(safe) ?? Gallery.Texture(plain);
        if (kit is null) Log.Error($"Preview forma texture bulunamadı. Takım: {teamName} | Denenen: {safe} | {plain}", this);
        return kit;
    }

    private void ApplyTextureToPlayer(SceneObject person, Texture kit, string label)
    {
        foreach (string part in uniformParts)
        {
            if (Uniforms.PartOf(person, part) is { } renderer) cloth.Add(Uniforms.PutOn(renderer, kit));
            else Log.Warn($"{label} preview -> Renderer bulunamadı: {part}", this);
        }
    }
}
