/*
 * Turns the referee's card buttons into bookings, dismissals and their withdrawal for the current
 * target. Showing a card passes the allowance, the target and the card book in that order, and
 * only then spends a card, changes the label's colour, tells a keeper, and records the event for
 * match data and dialogue. Taking back reverses these steps, but a dismissal is withdrawn only
 * once the person could be called back.
 */
using Whistlemark.Aiming;
using Whistlemark.Dialogue;
using Whistlemark.Match;
using Whistlemark.Players;
using Dismissal = Whistlemark.Match.CardBook.Dismissal;

namespace Whistlemark.Refereeing;

/// <summary>
/// Cautions and sends off whomever the referee means: players, substitutes and coaches. They see it by the colour of
/// their names and react by themselves.
/// </summary>
public sealed class CardDecisions : Component
{
    public required RefereeTargetSelector targetSelector { get; init; }

    public required CardAllowance allowance { get; init; }

    public CardGesture? gesture;
    public CardLimitPopup? popup;
    public CardShownPage? page;

    public void UI_GiveYellowCard()
    {
        if (!MayShow(CardType.Yellow) || Target("yellow card") is not { } target) return;
        var (person, name, entry) = Read(target);
        if (entry.IsSentOff)
        {
            Log.Warn($"⚠️ {name} zaten kırmızı kartlı. Sarı verilmiyor.", this);
            return;
        }

        // Spent only after the last refusal, so a press that is turned down costs no card.
        allowance.Use(CardType.Yellow);
        // An earlier booking turns this yellow into a dismissal. It is still paid from the yellow
        // cards: two yellows for one player use two yellow and no red, and the red limit is not
        // asked.
        if (entry.IsBooked) SendOff(target, Dismissal.SecondYellow, "İkinci sarı sonrası kırmızı");
        else
        {
            CardBook.Caution(person, name);
            target.SoccerNameLabel.Colour = AIPlayerController.kYellowLabel;
            KeeperOf(target)?.ReactToYellowCard(SceneManager.FindByTag("Referee"));
            MatchDataTransfer.RecordSuccessfulCard(MatchEventType.YellowCard, person, name, secondYellow: false);
            Record(MatchDialogueEventType.YellowCardGiven, person);
            Log.Debug($"🟨 Sarı kart: {name}", this);
        }

        // Reached from both branches, so a second yellow is also shown as a yellow card, although
        // it is recorded as a dismissal.
        gesture.OrNone()?.Show(CardType.Yellow);
        page.OrNone()?.Show(target, CardType.Yellow);
    }

    public void UI_GiveRedCard()
    {
        // The allowance comes first: with no red left, the popup opens even when nobody is
        // targeted.
        if (!MayShow(CardType.Red) || Target("red card") is not { } target) return;
        var (_, name, entry) = Read(target);
        if (entry.IsSentOff)
        {
            Log.Warn($"⚠️ {name} zaten kırmızı kartlı.", this);
            return;
        }

        allowance.Use(CardType.Red);
        SendOff(target, Dismissal.Red, "Kırmızı kart");
        gesture.OrNone()?.Show(CardType.Red);
        page.OrNone()?.Show(target, CardType.Red);
    }

    public void UI_UndoYellowCard()
    {
        if (Target("undo yellow card") is { } target) TakeBackYellow(target);
    }

    public void UI_UndoRedCard()
    {
        if (Target("undo red card") is { } target) TakeBackRed(target);
    }

    /// <summary>Whether whoever is meant has such a card, and so could lose it.</summary>
    public bool CanTakeBack(CardType card) => targetSelector.CurrentTarget is { IsActiveAndValid: true } target
        && Read(target).Entry is var entry && (card == CardType.Red ? entry.IsSentOff : entry.IsBooked && !entry.IsSentOff);

    /// <summary>Takes back what was shown to somebody last.</summary>
    public void TakeBack(RefereeTarget target)
    {
        // The dismissal has to go first, because TakeBackYellow refuses anyone who is still sent
        // off. Somebody sent off for a second yellow therefore takes two calls to clear: the first
        // leaves him booked, the second removes the booking.
        if (CardBook.Of(Read(target).Person).IsSentOff) TakeBackRed(target);
        else TakeBackYellow(target);
    }

    /// <summary>
    /// Changes nothing unless the person is booked and not sent off; the warning tells which of the
    /// two conditions failed.
    /// </summary>
    private void TakeBackYellow(RefereeTarget target)
    {
        var (person, name, entry) = Read(target);
        if (!entry.IsBooked || entry.IsSentOff)
        {
            Log.Warn(entry.IsBooked
                ? $"⚠️ {name} şu anda kırmızı kartlı. Önce Undo Red Card kullanılmalı."
                : $"⚠️ {name} için geri alınacak sarı kart yok.", this);
            return;
        }

        CardBook.TakeBackCaution(person);
        allowance.GiveBack(CardType.Yellow);
        target.SoccerNameLabel.Colour = Colour.White;
        MatchDataTransfer.RecordSuccessfulCard(MatchEventType.YellowCardWithdrawn, person, name, secondYellow: false);
        Withdraw(MatchDialogueEventType.YellowCardGiven, person);
        Log.Debug($"↩️🟨 Sarı kart geri alındı: {name}", this);
    }

    private void TakeBackRed(RefereeTarget target)
    {
        var (person, name, entry) = Read(target);
        if (!entry.IsSentOff)
        {
            Log.Warn($"⚠️ {name} için geri alınacak kırmızı kart yok.", this);
            return;
        }

        // His colour first: it would send him off again.
        target.SoccerNameLabel.Colour = entry.IsBooked ? AIPlayerController.kYellowLabel : Colour.White;
        // Asked before book, allowance and records are touched, so when the person can't be
        // brought back only the colour has to be returned to red and the dismissal stands as it
        // was.
        if (!TryCallBack(target))
        {
            target.SoccerNameLabel.Colour = AIPlayerController.RedCard;
            Log.Warn($"⚠️ {name} kırmızı kartı geri alınamadı. Oyuncu sahadan tamamen çıkmış olabilir.", this);
            return;
        }

        CardBook.TakeBackDismissal(person);
        // A second yellow was taken from the yellow ones.
        allowance.GiveBack(entry.Dismissal == Dismissal.SecondYellow ? CardType.Yellow : CardType.Red);
        MatchDataTransfer.RecordSuccessfulCard(MatchEventType.RedCardWithdrawn, person, name, secondYellow: false);
        Withdraw(MatchDialogueEventType.RedCardGiven, person);
        Log.Debug($"↩️🟥 Kırmızı kart geri alındı: {name}", this);
    }

    /// <summary>
    /// Only asks and spends nothing; the callers use the card later. With a limit of 4, the fourth
    /// yellow passes because 3 is below 4, and the fifth opens the popup.
    /// </summary>
    private bool MayShow(CardType card)
    {
        if (allowance.HasLeft(card)) return true;
        string colour = card == CardType.Yellow ? "Sarı" : "Kırmızı";
        Log.Warn($"{colour} kart limiti doldu ({allowance.UsedOf(card)}/{allowance.LimitOf(card)}).", this);
        popup.OrNone()?.Open(card);
        return false;
    }

    /// <summary>
    /// Gives null, with a warning naming the operation, when there is no target or it is no longer
    /// active and valid. Callers then stop without any change.
    /// </summary>
    private RefereeTarget? Target(string operation)
    {
        if (targetSelector.CurrentTarget is { IsActiveAndValid: true } target) return target;
        Log.Warn($"[Cards] No valid CurrentTarget for operation '{operation}'.", this);
        return null;
    }

    /// <summary>
    /// Coach goes before substitute and substitute before player. The person found here is the key
    /// to the card book, so showing and taking back must both find him this way. A target needs at
    /// least one of the three.
    /// </summary>
    private static (Component Person, string Name, CardBook.Entry Entry) Read(RefereeTarget target)
    {
        var person = target.Coach ?? target.BenchPlayer ?? (Component)target.AIPlayer!;
        return (person, target.DisplayName, CardBook.Of(person));
    }

    /// <summary>
    /// Shared by the straight red and the second yellow. It leaves the allowance to the caller,
    /// since the two are paid from different colours; the kind of dismissal is kept in the book so
    /// that TakeBackRed can return the right card.
    /// </summary>
    private void SendOff(RefereeTarget target, Dismissal dismissal, string what)
    {
        var (person, name, _) = Read(target);
        CardBook.SendOff(person, name, dismissal);
        target.SoccerNameLabel.Colour = AIPlayerController.RedCard;
        KeeperOf(target)?.ReactToRedCard(SceneManager.FindByTag("Referee"));
        MatchDataTransfer.RecordSuccessfulCard(MatchEventType.RedCard, person, name, secondYellow: dismissal == Dismissal.SecondYellow);
        Record(MatchDialogueEventType.RedCardGiven, person);
        Log.Debug($"🟥 {what}: {name}", this);
    }

    /// <summary>Keepers have no eye for the colour of their names: they are told.</summary>
    private static AIGoalkeeperController? KeeperOf(RefereeTarget target) => target.RootObject.Get<AIGoalkeeperController>();

    /// <summary>
    /// The first kind that fits decides, and its refusal is final: no later branch is tried. A
    /// substitute whose component is switched off is passed over, a keeper is asked before the
    /// player controller, and a target that fits none gives false.
    /// </summary>
    private static bool TryCallBack(RefereeTarget target) =>
        target.BenchPlayer is { Enabled: true } bench ? bench.UndoRedCardAndResumeBench()
        : target.Coach is { } coach ? coach.UndoRedCardAndResumeCoach()
        : KeeperOf(target) is { } keeper ? keeper.CancelCardSendOffAndResume()
        : target.AIPlayer is { } player && player.CancelSendOffAndResume(AIPlayerController.AIRole.Defender);

    /// <summary>
    /// The carded person's team goes in as the second team and its opponent as the first, with the
    /// person himself as the primary actor.
    /// </summary>
    private static void Record(MatchDialogueEventType type, Component person)
    {
        MatchDialogueNpcIdentityResolver.TryResolveBoundIdentity(person, out var identity);
        var team = identity.LogicalTeam;
        MatchDialogueEventContextStore.RecordEvent(type, MatchDialogueNpcIdentityResolver.OppositeTeam(team), team, primaryActor: identity);
    }

    /// <summary>
    /// Takes the type under which the card was given, not a withdrawal type, so that the store can
    /// match the earlier event. Without a resolved identity the store is left alone.
    /// </summary>
    private static void Withdraw(MatchDialogueEventType type, Component person)
    {
        if (MatchDialogueNpcIdentityResolver.TryResolveBoundIdentity(person, out var identity)) MatchDialogueEventContextStore.WithdrawCard(type, identity);
    }
}
