using System.Numerics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Profile;

namespace Whistlemark.Veterans;

// Cards. He has only so many for a half, more of them the more authority he has, and shows them to whoever stands nearest.
public sealed partial class Referee
{
    private const string CardLayer = "Card Show Upper Body", CardState = "Picking Up Object Upper Body";

    public int yellowCardLimit, redCardLimit, yellowCardUsed, redCardUsed;

    /// <summary>The card in his hand, there only while he shows it.</summary>
    public required SceneObject RefCard { get; init; }

    public required Material YellowCardMaterial { get; init; }

    public required Material RedCardMaterial { get; init; }

    /// <summary>The name of whoever is shown a card now, or none.</summary>
    public ITextLabel? ShownTo { get; private set; }

    public bool CanShowYellowCard => yellowCardUsed < yellowCardLimit;

    public bool CanShowRedCard => redCardUsed < redCardLimit;

    public int GetYellowCardsRemaining() => yellowCardLimit - yellowCardUsed;

    public int GetRedCardsRemaining() => redCardLimit - redCardUsed;

    /// <summary>To whom he would show a card now.</summary>
    public SoccerPlayer? FindClosestSoccerPlayer() => SoccerPlayer.All.MinBy(player => Vector3.DistanceSquared(player.Transform.Position, Transform.Position));

    public void ShowYellowCard()
    {
        if (!CanShowYellowCard)
        {
            Log.Debug("⛔ Sarı kart limiti aşıldı.", this);
            return;
        }

        yellowCardUsed++;
        Raise(YellowCardMaterial);
        if (FindClosestSoccerPlayer() is not { NameLabel: { } label } player) return;
        if (player.IsRed) Log.Debug($"⚠️ {label.Text} zaten kırmızı kartlı. Sarı verilmeyecek.", this);
        else if (Stands(FirstHalfData.YellowCards, label.Text)) Log.Warn($"⚠️ {label.Text} zaten sarı kart görmüş.", this);
        else
        {
            CardBook.Caution(player, label.Text.Trim());
            MatchDataTransfer.RecordSuccessfulCard(MatchEventType.YellowCard, player, label.Text, secondYellow: false);
            label.Colour = SoccerPlayer.YellowName;
        }
    }

    public void ShowRedCard()
    {
        if (!CanShowRedCard)
        {
            Log.Debug("⛔ Kırmızı kart limiti aşıldı.", this);
            return;
        }

        redCardUsed++;
        Raise(RedCardMaterial);
        if (FindClosestSoccerPlayer() is not { NameLabel: { } label } player) return;
        if (Stands(FirstHalfData.RedCards, label.Text)) Log.Warn($"⚠️ {label.Text} zaten kırmızı kart görmüş.", this);
        else
        {
            CardBook.SendOff(player, label.Text.Trim(), CardBook.Dismissal.Red);
            MatchDataTransfer.RecordSuccessfulCard(MatchEventType.RedCard, player, label.Text, secondYellow: false);
            label.Colour = SoccerPlayer.RedName;
        }
    }

    /// <summary>How many cards a referee of that authority takes along.</summary>
    public static (int Yellow, int Red) CardsFor(int authorityLevel) => authorityLevel switch
    {
        <= 10 => (3, 1),
        <= 30 => (5, 2),
        <= 50 => (7, 3),
        <= 80 => (10, 4),
        _ => (12, 5),
    };

    private static bool Stands(List<string> names, string name) =>
        names.Exists(other => other.Trim().Equals(name.Trim(), StringComparison.OrdinalIgnoreCase));

    private void TakeCards()
    {
        (yellowCardLimit, redCardLimit) = CardsFor(RefereeData.Load().upgrades.authorityLevel);
        Animator.SetLayerWeight(Animator.LayerIndex(CardLayer), 1f);
    }

    private void Raise(Material card)
    {
        RefCard.Get<MeshRenderer>()!.SharedMaterial = card;
        RefCard.SetActive(true);
        ShownTo = FindClosestSoccerPlayer()?.NameLabel;
        Animator.SetBool("IsShowCard", true);
        StartSequence(ResetCardAnimation());
    }

    /// <summary>Lowers the card when the arm has been up.</summary>
    private IEnumerator<Wait> ResetCardAnimation()
    {
        int layer = Animator.LayerIndex(CardLayer);
        // Until the arm begins to move, its state still tells of what it did before.
        while (!Animator.CurrentState(layer).Is(CardState)) yield return Wait.Frame;
        while (Animator.CurrentState(layer) is { NormalizedTime: < 1f }) yield return Wait.Frame;
        Animator.SetBool("IsShowCard", false);
        RefCard.SetActive(false);
        ShownTo = null;
    }
}
