using System.Numerics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Storage;
using Whistlemark.Match;
using Whistlemark.Profile;

namespace Whistlemark.Presentation;

/// <summary>
/// Dresses the ground for the match: the league decides which of the two stadiums stands there, the home club its
/// colours, fans and banners, and the draw how the grass was mown. Each half loads the scene anew, and the second
/// looks like the first.
/// </summary>
public sealed partial class StadiumSelector : Component
{
    private const string LeagueKey = "currentLeagueIndex";

    private Vector3 scoreboardDefaultPos;
    private Vector3 scoreboardDefaultEuler;
    private bool scoreboardDefaultSaved;
    private int runtimeLeagueIndex;

    public SceneObject? stadiumTypeA;
    public SceneObject? stadiumTypeB;

    /// <summary>The leagues that are played in stadium A: those where a career begins.</summary>
    public List<int> stadiumAIndices = [0, 2, 5, 7, 9, 12, 14];

    public SceneObject? scoreboard;
    public Vector3 scoreboardPosForA = new(-1.15f, 15.83f, -110.45f);
    public float scoreboardYForA = 180f;
    public bool disableBothOnAwake = true;
    public bool enableDynamicColors = true;

    /// <summary>Tell the log what was chosen and what is missing in the scene.</summary>
    public bool logSelection = true;

    public bool enableHomeTeamPresentations = true;
    public List<HomeTeamPresentation?> homeTeamPresentations = [];
    public Renderer? grassRenderer;
    public Texture?[] grassNormalMaps = new Texture?[MatchDataTransfer.GrassNormalMapCount];

    /// <summary>Played instead of the career's league, when 0 or more.</summary>
    public int overrideLeagueIndex = -1;

    /// <summary>The stadium that stands there now, or none.</summary>
    public SceneObject? ActiveStadium => (stadiumAIndices.Contains(runtimeLeagueIndex) ? stadiumTypeA : stadiumTypeB).OrNone();

    protected override void OnCreate()
    {
        if (disableBothOnAwake)
            foreach (var stadium in BothStadiums()) stadium.SetActive(false);

        if (scoreboard.IsAlive())
        {
            scoreboardDefaultPos = scoreboard.Transform.Position;
            scoreboardDefaultEuler = scoreboard.Transform.EulerAngles;
            scoreboardDefaultSaved = true;
        }

        foreach (var stadium in BothStadiums())
        {
            CacheOriginalRendererMaterials(stadium);
            HideChoreography(stadium, resetPosition: true);
            HideTeamTribunFlag(stadium);
        }
    }

    protected override void OnFirstFrame()
    {
        runtimeLeagueIndex = ResolveLeagueIndex();
        ApplySelection();
    }

    protected override void OnDisable() => StopChoreographyAnimation();

    protected override void OnDestroy() => DestroyRecolouredMaterials();

    public void ApplySelection()
    {
        ApplyMatchGrassNormal();
        bool inA = stadiumAIndices.Contains(runtimeLeagueIndex);
        stadiumTypeA.OrNone()?.SetActive(inA);
        stadiumTypeB.OrNone()?.SetActive(!inA);
        var activeStadium = ActiveStadium;

        PlaceScoreboard(inA);
        if (enableDynamicColors) ApplyPaletteToStadium(activeStadium);
        ApplyMatchColorFans(activeStadium);
        ApplyHomeTeamChoreography(activeStadium);
        ApplyWorldCupTribunFlags(activeStadium);

        if (!logSelection) return;
        string palette = enableDynamicColors && resolvedPaletteIndex >= 0 ? " | Palette=" + StadiumPalette.BuiltIn[resolvedPaletteIndex].name : "";
        Log.Debug($"[StadiumSelector] league={runtimeLeagueIndex} -> Stadium={(inA ? "A" : "B")} | Scoreboard={(inA ? "A-poz" : "Default")}{palette}", this);
    }

    private int ResolveLeagueIndex()
    {
        if (overrideLeagueIndex >= 0) return overrideLeagueIndex;
        try
        {
            return RefereeData.Load() is { } career ? career.currentLeagueIndex : Settings.GetNumber(LeagueKey);
        }
        catch (Exception error)
        {
            Log.Warn($"[StadiumSelector] RefereeData.Load() okunamadı: {error.Message}. Varsayılan 0 kullanılacak.", this);
            return 0;
        }
    }

    private void PlaceScoreboard(bool inA)
    {
        if (!scoreboard.IsAlive()) return;
        if (inA)
        {
            var angles = scoreboard.Transform.EulerAngles;
            scoreboard.Transform.SetPose(scoreboardPosForA, Rotations.Euler(angles.X, scoreboardYForA, angles.Z));
        }
        else if (scoreboardDefaultSaved)
        {
            scoreboard.Transform.SetPose(scoreboardDefaultPos, Rotations.Euler(scoreboardDefaultEuler));
        }
    }

    /// <summary>Shows how the grass was mown for this match, on this renderer alone.</summary>
    private void ApplyMatchGrassNormal()
    {
        int chosen = MatchDataTransfer.SelectedGrassNormalIndex;
        string? trouble = null;
        if (!grassRenderer.IsAlive()) trouble = "Grass renderer is missing; normal map left unchanged.";
        else if (grassNormalMaps is not { Length: MatchDataTransfer.GrassNormalMapCount })
            trouble = "Grass normal maps must contain exactly six textures; normal map left unchanged.";
        else if (Array.FindIndex(grassNormalMaps, static map => !map.IsAlive()) is >= 0 and var empty)
            trouble = $"Grass normal map at index {empty} is missing; normal map left unchanged.";
        else if (chosen is < 0 or >= MatchDataTransfer.GrassNormalMapCount)
            trouble = $"No valid match Grass normal index ({chosen}); normal map left unchanged. Start a match from the match selection panel.";
        else if (grassRenderer.SharedMaterial?.Has("_BumpMap") != true)
            trouble = "Grass material has no _BumpMap property; normal map left unchanged.";

        if (trouble is null) grassRenderer!.Overrides.SetTexture("_BumpMap", grassNormalMaps[chosen]);
        else Log.Warn("[StadiumSelector] " + trouble, this);
    }

    private IEnumerable<SceneObject> BothStadiums()
    {
        if (stadiumTypeA.IsAlive()) yield return stadiumTypeA;
        if (stadiumTypeB.IsAlive()) yield return stadiumTypeB;
    }

    /// <summary>Something that the scene should hold isn't there.</summary>
    private void Miss(string what)
    {
        if (logSelection) Log.Warn("[StadiumSelector] " + what, this);
    }
}
