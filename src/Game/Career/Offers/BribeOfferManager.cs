using Whistlemark.Catalogue;
using Whistlemark.Engine.Storage;
using Whistlemark.Profile;

namespace Whistlemark.Career;

/// <summary>
/// Sees to it that offers wait when the referee comes to the hub. They name any team of the competition; only
/// the coming match shows whether such an offer could ever be met.
/// </summary>
public sealed class BribeOfferManager : Component
{
    private static readonly string[] types = [BribeOffer.WinMatch, BribeOffer.GiveRedCard, BribeOffer.GiveYellowCard];

    public static string RandomType => Chance.Pick(types);

    public static void TryGenerateBribesIfNeeded()
    {
        var profile = RefereeData.Load();
        bool knockout = profile.currentLeagueIndex == Leagues.WorldCupIndex && WorldCupBracketResolver.IsGroupStageFinished();
        HashSet<string> playing = knockout ? GetActiveWorldCupKnockoutTeams() : [];
        if (KeepsOffers(profile, knockout ? playing : null)) return;

        var names = TeamLoader.LoadTeams(Leagues.Of(profile.currentLeagueIndex)).Select(static team => team.name);
        string[] teams = [.. names.Where(name => !knockout || playing.Contains(name)).Distinct()];
        if (teams.Length == 0)
        {
            Log.Warn(knockout ? "[BribeOfferManager] Dünya Kupası eleme turunda şike teklifi üretilecek aktif maç takımı yok." : "Takım verisi yok.");
            return;
        }

        int level = profile.upgrades.bribeChanceLevel;
        int least = (int)MathF.Floor(MathF.Sqrt(level) * 30f) + 20, most = least + 50;
        profile.activeBribes =
        [
            .. teams.OrderBy(static _ => Chance.Value).Take(Math.Clamp(level, 1, 6)).Select(team => new BribeOffer
            {
                type = RandomType,
                targetTeam = team,
                reward = Chance.Range(least, most + 1),
            }),
        ];
        // Nobody offers anything to a referee whose book is full.
        if (!SafeFile.Try(profile.Save)) return;
        Log.Debug($"[BribeOfferManager] {profile.activeBribes.Count} teklif üretildi. Ödül aralığı: {least}-{most} ₺");
    }

    /// <summary>Accepts an offer as it was shown. Nothing is paid before the match has gone as wished.</summary>
    public static void Accept(BribeOffer shown)
    {
        shown.accepted = true;
        var profile = RefereeData.Load();
        var offer = profile.activeBribes.Find(other => !other.accepted && other.targetTeam == shown.targetTeam && other.type == shown.type
            && other.reward == shown.reward);
        if (offer is null) return;
        offer.accepted = true;
        profile.Save();
    }

    protected override void OnFirstFrame() => TryGenerateBribesIfNeeded();

    /// <summary>Offers stay until a match settles them, except for teams that the knockout has sent home.</summary>
    private static bool KeepsOffers(RefereeData profile, HashSet<string>? stillPlaying)
    {
        int before = profile.activeBribes.Count;
        if (before == 0) return false;
        if (stillPlaying is not null && profile.activeBribes.RemoveAll(offer => !stillPlaying.Contains(offer.targetTeam)) > 0)
        {
            SafeFile.Try(profile.Save);
            Log.Debug($"[BribeOfferManager] Dünya Kupası eleme turunda maçı olmayan takımların teklifleri temizlendi. {before} -> {profile.activeBribes.Count}");
        }

        return profile.activeBribes.Count > 0;
    }

    private static HashSet<string> GetActiveWorldCupKnockoutTeams()
    {
        if (!WorldCupBracketResolver.TryGetActiveKnockoutStage(out var stage, out string error))
        {
            Log.Warn($"[BribeOfferManager] Aktif Dünya Kupası eleme turu okunamadı: {error}");
            return [];
        }

        var open = stage!.Matches.Where(static match => match.Score.Length == 0);
        return new(open.SelectMany(static match => new[] { match.HomeTeam, match.AwayTeam }).Where(static name => name.Length > 0),
            StringComparer.OrdinalIgnoreCase);
    }
}
