using System.Numerics;
using Rewindle;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Navigation;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Presentation;

namespace Whistlemark.Scenes.Divere;

/// <summary>
/// The match asks for people, places and parts by their names, and goes on quietly without those that it doesn't
/// find. This tells which ones the loaded scene lacks, and says so when a half begins.
/// </summary>
public sealed class MatchSceneCheck : Component
{
    private static readonly string[] places =
    [
        "goalTeamA", "goalTeamB", "goalACenter", "goalBCenter", "centerSpot", "homePenaltySpot", "awayPenaltySpot", "exitGatePoint", "outSidePoint",
        "VAR", "Scoreboard", "Main Camera 4", "Main Camera 5", "Medic_Left", "Medic_Right", "Fourth Official",
        "FoulPosBall", "WallSpreyQuad",
    ];

    private static readonly string[] tags = ["Ball", "Referee", "OutSidePoint", "exitGate", "MainCamera"];

    private static readonly string[] playerParts = ["Divere Kick", "Divere/Kit_Shirt", "Divere/Kit_Shorts", "Divere/Kit_Socks", "Divere/Kit_Body"];

    private static readonly string[] stadiumParts =
        ["TeamFlag/choreographyflag", "TeamTribunFlag/homeTeamFlag", "TeamTribunFlag/awayTeamFlag", "Fans/MatchColorFans", "Boards", "Floodlights"];

    /// <summary>What is shown over the match, with the parts that have something to do.</summary>
    private static readonly (string Name, string[] Parts)[] screens =
    [
        ("ThrowDecisionPanel", ["HomeThrowButton", "AwayThrowButton"]), ("CornerDecisionPanel", ["CornerButton", "GoalKickButton"]),
        ("GoalDecisionPanel", ["GoalButton", "NoGoalButton"]), ("FoulDecisionPanel", []), ("StartFoulPanel", []), ("CornerKickPanel", []),
        ("WallVerifyPanel", []), ("ThrowDelayButton", []), ("GoalKickDelayButton", []), ("FourthOfficialPanel", []), ("FourthOfficialBenchPanel", []),
        ("CheckTimePanel", []),
        ("VarCanvas", ["btnApproveGoal", "btnCancelGoal", "btnExitVAR", "SeekSlider", "cam1btn", "cam2btn", "cam3btn", "cam4btn", "cam5btn"]),
        ("SecretVARRequestPanel", ["Pay500CoinsAndCallVARButton", "WatchAdAndCallVARButton", "CloseButton"]),
    ];

    /// <summary>Where somebody must be able to walk to: throw-ins, corners, waiting substitutes, the monitor and the ways out.</summary>
    private static readonly Vector2[] reached =
    [
        new(-38f, -48f), new(38f, -80f), new(38f, -20f), new(-36f, -104.5f), new(36f, -104.5f), new(-36f, 7.5f), new(36f, 7.5f),
        new(36f, -51f), new(36f, -46f), new(0f, -101.5f), new(0f, 5f),
    ];

    private static readonly string[] reachedByName = ["exitGatePoint", "outSidePoint", "Monitor point"];

    public static IEnumerable<string> Missing() =>
        [.. MissingNames(), .. MissingScreens(), .. MissingParts(), .. MissingColours(), .. UnreachablePlaces()];

    protected override void OnFirstFrame()
    {
        foreach (string missing in Missing()) Log.Warn($"The match scene has no {missing}.", this);
    }

    private static IEnumerable<string> MissingNames()
    {
        foreach (string name in places)
            if (SceneManager.FindByName(name, includeInactive: true) is null) yield return $"object '{name}'";
        foreach (string tag in tags)
            if (SceneManager.FindByTag(tag) is null) yield return $"tag '{tag}'";
        foreach (string layer in (string[])[MatchLayers.GrassName, MatchLayers.NetsName, MatchLayers.WoodworkName, "Ignore Raycast"])
            if (Layers.Find(layer) < 0) yield return $"layer '{layer}'";
    }

    private static IEnumerable<string> MissingScreens()
    {
        foreach (var (name, parts) in screens)
        {
            var screen = SceneManager.FindByName(name, includeInactive: true);
            if (screen is null) yield return $"screen '{name}'";
            else foreach (string part in parts)
                if (screen.Descendant(part) is null) yield return $"'{part}' of '{name}'";
        }
    }

    private static IEnumerable<string> MissingParts()
    {
        foreach (string side in (string[])["home", "away"])
        {
            for (int i = 1; i <= 11; i++)
                foreach (string missing in PartsOf($"{side}Player{i}", playerParts)) yield return missing;
            string bench = side == "home" ? "Home" : "Away";
            for (int i = 1; i <= 5; i++)
                foreach (string missing in PartsOf($"bench{bench}Player{i}", [])) yield return missing;
            foreach (string missing in PartsOf("coach" + bench, [])) yield return missing;
        }
    }

    private static IEnumerable<string> PartsOf(string name, string[] parts)
    {
        if (SceneManager.FindByName(name, includeInactive: true) is not { } person)
        {
            yield return $"person '{name}'";
            yield break;
        }

        if (person.Get<ReplayObject>() is null) yield return $"recording of '{name}'";
        if (person.Child(TeamSetup.LabelName)?.Get<ITextLabel>() is null) yield return $"name of '{name}'";
        foreach (string part in parts)
            if (person.Child(part) is null) yield return $"'{part}' of '{name}'";
    }

    /// <summary>Both stadiums need their great flags and crowds, and something to paint in each colour of a palette.</summary>
    private static IEnumerable<string> MissingColours()
    {
        foreach (var stadium in new[] { StadiumModel.Town.Name, StadiumModel.Arena.Name })
        {
            if (SceneManager.FindByName(stadium, includeInactive: true) is not { } root)
            {
                yield return $"stadium '{stadium}'";
                continue;
            }

            foreach (string part in stadiumParts)
                if (root.Child(part) is null) yield return $"'{part}' of '{stadium}'";

            var roles = root.GetAllInChildren<Renderer>(includeInactive: true)
                .SelectMany(static renderer => renderer.SharedMaterials.Select(material => StadiumMaterialRoles.Of(renderer.Name, material.Name))).ToHashSet();
            for (var role = StadiumMaterialRole.Seats; role <= StadiumMaterialRole.Detail; role++)
                if (!roles.Contains(role)) yield return $"anything of the colour {role} in '{stadium}'";
        }
    }

    private static IEnumerable<string> UnreachablePlaces()
    {
        Vector3[] targets =
        [
            .. reached.Select(static place => new Vector3(place.X, Pitch.GroundHeight, place.Y)),
            .. reachedByName.Select(static name => SceneManager.FindByName(name)?.Transform.Position ?? Vector3.Zero),
        ];
        var path = new NavigationPath();
        foreach (var target in targets)
            if (!NavigationWorld.FindPath(Pitch.Centre, target, path) || path.Status != PathStatus.Complete
                || Vectors.FlatDistance(path.Corners[^1], target) > 0.3f)
                yield return $"a way to {target}";
    }
}
