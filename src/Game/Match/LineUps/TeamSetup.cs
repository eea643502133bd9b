using Whistlemark.Art.Bodies;
using Whistlemark.Art.Kits;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Rendering;
using Whistlemark.Widgets;

namespace Whistlemark.Match;

/// <summary>Dresses the scene's fixed cast for the match: names, numbers, kits, and who stands for whom.</summary>
public sealed partial class TeamSetup : Component
{
    public const string LabelName = "soccerName";
    private const int StarterCount = 11;
    private const int SubstituteCount = 5;

    /// <summary>
    /// The teams change ends at half time by changing objects: while this is set, the home-side players of the
    /// scene carry the away team and the other way round. Benches and coaches never swap.
    /// </summary>
    public static ref bool isSecondHalf => ref MatchMemory.Current.IsSecondHalf;

    private readonly ShirtNumbers numbers = new();

    /// <summary>Substitutes and coaches have come along.</summary>
    public bool hasBenches = true;

    protected override void OnFirstFrame()
    {
        if (PlayerDataLoader.Teams.Count == 0)
        {
            Log.Error("playerData.json dosyası Resources klasöründe bulunamadı! Yolu kontrol edin.", this);
            return;
        }

        if (enableJerseyNameNumbers) jerseyTextureGenerator ??= JerseyTextureGenerator.GetOrCreate();
        if (GetTeamDataByName(MatchDataTransfer.HomeTeam, "Home") is not { } home || GetTeamDataByName(MatchDataTransfer.AwayTeam, "Away") is not { } away)
            return;

        // Benches first: a substitute keeps his number even if a starter was given the same one.
        if (hasBenches)
        {
            SetCoachName("coachHome", home.coach, MatchDialogueLogicalTeam.Home);
            SetCoachName("coachAway", away.coach, MatchDialogueLogicalTeam.Away);
            SetUp("benchHomePlayer", home, MatchDialogueRosterSource.Bench);
            SetUp("benchAwayPlayer", away, MatchDialogueRosterSource.Bench);
        }

        SetUp("homePlayer", isSecondHalf ? away : home, MatchDialogueRosterSource.Starting);
        SetUp("awayPlayer", isSecondHalf ? home : away, MatchDialogueRosterSource.Starting);
    }

    protected override void OnDestroy() => DestroyGeneratedJerseyMaterials();

    private TeamData? GetTeamDataByName(string? teamName, string side)
    {
        var found = PlayerDataLoader.Teams.FirstOrDefault(team => team.teamName == teamName);
        if (found is null) Log.Error($"{side} takım datası bulunamadı: {teamName}", this);
        return found;
    }

    private void SetCoachName(string coachObjectName, string coachName, MatchDialogueLogicalTeam logicalTeam)
    {
        if (FindPerson(coachObjectName) is not { } coach) return;
        ConfigureDialogueRosterSlot(coach, logicalTeam, DialogueActorRole.HeadCoach, MatchDialogueRosterSource.None, -1);
        GiveName(coach, coachName, "");
    }

    /// <summary>All starters of a side, or everybody on a bench.</summary>
    private void SetUp(string prefix, TeamData team, MatchDialogueRosterSource source)
    {
        bool isBench = source == MatchDialogueRosterSource.Bench;
        if (LoadUniformTexture(team.teamName) is not { } kit) return;
        var side = ResolveLogicalTeam(team.teamName);
        for (int i = 1; i <= (isBench ? SubstituteCount : StarterCount); i++)
        {
            if (FindPerson($"{prefix}{i}") is not { } person) continue;
            string name = ResolvePlayerName(isBench ? team.benchPlayers : team.startingPlayers, i, person.Name);
            int number = numbers.Give(team, i, isBench, name);
            GiveName(person, name, team.teamName, number);
            ConfigureDialogueRosterSlot(person, side, DialogueActorRole.FieldPlayer, source, i - 1);
            // The first starter keeps goal, in clothes of his own.
            if (isBench || i > 1) ApplyUniformToPlayer(person, kit, team.teamName, name, number);
        }
    }

    /// <summary>Also whoever was replaced in an earlier half, and is off by now.</summary>
    private SceneObject? FindPerson(string name)
    {
        var found = SceneManager.FindByName(name, includeInactive: true);
        if (found is null) Log.Warn($"{name} objesi bulunamadı!", this);
        return found;
    }

    private string ResolvePlayerName(string[] playerNames, int index, string objectName)
    {
        if (index <= playerNames.Length) return playerNames[index - 1];
        Log.Warn($"{objectName} için oyuncu adı bulunamadı. Index: {index}", this);
        return objectName;
    }

    /// <summary>The name above his head, and the looks that go with it.</summary>
    private void GiveName(SceneObject person, string name, string team, int? number = null)
    {
        var club = Clubs.Find(team);
        if (person.GetInChildren<Body>(includeInactive: true) is { } body) body.Person = Person.Named(name, club?.People ?? "");
        if (person.Child(LabelName)?.Get<WorldLabel>() is not { } label)
        {
            Log.Warn($"{person.Name} -> {LabelName} objesi bulunamadı!", this);
            return;
        }

        label.Text = name;
        label.Plate = new LabelPlate(Look.InkPanel, Look.Chalk)
        {
            Figures = number?.ToString() ?? "", Flag = club is null ? null : (club.Kit.Shirt, club.Kit.Second),
        };
    }

    private static MatchDialogueLogicalTeam ResolveLogicalTeam(string teamName)
    {
        if (string.IsNullOrWhiteSpace(teamName)) return MatchDialogueLogicalTeam.None;
        if (Is(MatchDataTransfer.HomeTeam)) return MatchDialogueLogicalTeam.Home;
        return Is(MatchDataTransfer.AwayTeam) ? MatchDialogueLogicalTeam.Away : MatchDialogueLogicalTeam.None;

        bool Is(string? team) => teamName.Trim().Equals(team?.Trim(), StringComparison.OrdinalIgnoreCase);
    }

    private static void ConfigureDialogueRosterSlot(SceneObject person, MatchDialogueLogicalTeam side, DialogueActorRole role,
        MatchDialogueRosterSource source, int index)
    {
        if (side == MatchDialogueLogicalTeam.None) return;
        (person.Get<MatchDialogueNpcRosterSlot>() ?? person.Add<MatchDialogueNpcRosterSlot>()).Configure(side, role, source, index);
    }
}
