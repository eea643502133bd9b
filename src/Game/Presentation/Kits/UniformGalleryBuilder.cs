using System.Numerics;
using Whistlemark.Art.Kits;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Storage;
using Whistlemark.Engine.UI;

namespace Whistlemark.Presentation;

/// <summary>Lines up one player of every team in its kit, so that all can be looked over and a missing one stands out.</summary>
public sealed class UniformGalleryBuilder : Component
{
    private readonly List<Material> cloth = [];

    public string resourcesPlayerDataPath = "playerData";

    /// <summary>Whom to copy for each team.</summary>
    public SceneObject? playerTemplate;

    public string uniformsFolder = "UniformTextures";

    /// <summary>Players in a row; 0 for all in one.</summary>
    public int columns = 8;

    public float spacingX = 3f;
    public float spacingZ = 3.5f;
    public Vector3 startPosition;
    public bool clearOldOnPlay = true;
    public string[] uniformParts = Uniforms.Parts;
    public string diverePrefix = "Divere/";
    public string soccerNameChild = "soccerName";
    public bool logFoundUniforms;

    /// <summary>Also looks for a kit under the name as the team writes it.</summary>
    public bool tryLegacyTeamNamePath = true;

    protected override void OnFirstFrame()
    {
        if (!playerTemplate.IsAlive())
        {
            Log.Error("[UniformGallery] playerTemplate atanmamış!", this);
            return;
        }

        var teams = LoadTeams(resourcesPlayerDataPath);
        if (teams.Count == 0)
        {
            Log.Error("[UniformGallery] playerData boş ya da okunamadı.", this);
            return;
        }

        if (clearOldOnPlay)
            for (int i = Transform.Children.Count - 1; i >= 0; i--) Transform.Children[i].Owner.Destroy();
        BuildGallery(teams, playerTemplate);
    }

    protected override void OnDestroy()
    {
        foreach (var material in cloth) material.Destroy();
    }

    private List<TeamData?> LoadTeams(string path)
    {
        if (Resources.Text(path) is not { } text)
        {
            Log.Error($"[UniformGallery] Resources/{path}.json bulunamadı.", this);
            return [];
        }

        try
        {
            return Json.Read<List<TeamData?>>(text) ?? [];
        }
        catch (Exception error)
        {
            Log.Error($"[UniformGallery] JSON parse hatası: {error.Message}", this);
            return [];
        }
    }

    private void BuildGallery(List<TeamData?> teams, SceneObject template)
    {
        for (int i = 0; i < teams.Count; i++)
        {
            if (teams[i]?.teamName is not { } team || string.IsNullOrWhiteSpace(team))
            {
                Log.Warn($"[UniformGallery] Geçersiz takım datası. Index: {i}", this);
                continue;
            }

            var (row, column) = columns == 0 ? (0, i) : (i / columns, i % columns);
            var player = template.Copy(Transform);
            player.Name = "TeamPreview_" + team;
            player.Transform.SetPose(startPosition + new Vector3(spacingX * column, 0f, -spacingZ * row), Quaternion.Identity);
            player.SetActive(true);
            SetSoccerName(player, team);
            ApplyUniform(player, team);
        }
    }

    private void SetSoccerName(SceneObject player, string team)
    {
        var label = player.Child(soccerNameChild)?.Get<ITextLabel>() ?? FindByName<ITextLabel>(player, soccerNameChild);
        if (label is not null) label.Text = team;
        else Log.Warn($"[UniformGallery] '{PathOf(player.Transform)}' içinde '{soccerNameChild}' Txt_Text bulunamadı.", this);
    }

    private void ApplyUniform(SceneObject player, string team)
    {
        if (LoadUniformTexture(team) is not { } kit) return;
        foreach (string part in uniformParts)
        {
            var renderer = (player.Child(diverePrefix + part) ?? player.Child(part))?.Get<Renderer>() ?? FindByName<Renderer>(player, part);
            if (renderer is not null) cloth.Add(Uniforms.PutOn(renderer, kit));
            else Log.Warn($"[UniformGallery] Renderer bulunamadı. Takım: {team}, Parça: {part}", this);
        }
    }

    private Texture? LoadUniformTexture(string team)
    {
        var (safe, plain) = Uniforms.PathsOf(team, uniformsFolder + "/");
        if (Find(safe, "") is { } kit) return kit;
        if (tryLegacyTeamNamePath && Find(plain, " legacy path") is { } legacy) return legacy;
        Log.Warn($"[UniformGallery] Forma bulunamadı. Takım: {team} | Denenen: {safe}", this);
        return null;

        Texture? Find(string path, string how)
        {
            var found = Gallery.Texture(path);
            if (found is not null && logFoundUniforms) Log.Debug($"[UniformGallery] Forma bulundu{how}: {path}", this);
            return found;
        }
    }

    /// <summary>The first such part at any depth on an object of that name, in whatever case it is written.</summary>
    private static T? FindByName<T>(SceneObject place, string name) where T : class
    {
        if (place.Name.Equals(name, StringComparison.OrdinalIgnoreCase) && place.Get<T>() is { } own) return own;
        foreach (var child in place.Transform.Children)
            if (FindByName<T>(child.Owner, name) is { } found) return found;
        return null;
    }

    private static string PathOf(Transform place) => place.Parent is { } above ? $"{PathOf(above)}/{place.Owner.Name}" : place.Owner.Name;
}
