/*
 * Hands clicks to the referee and copies his card counts to the buttons and the pocket every
 * frame, keeping no count itself.
 */
using Whistlemark.Engine.UI;
using Whistlemark.Match;

namespace Whistlemark.Veterans;

/// <summary>The two card buttons of the older match, usable while there are cards left.</summary>
[RunOrder(MatchOrder.Screens)]
public sealed class RefereeUI : Component
{
    public required Referee Referee { get; init; }

    public required Button YellowCardButton { get; init; }

    public required Button RedCardButton { get; init; }

    /// <summary>Shows what is left.</summary>
    public required CardPocket Pocket { get; init; }

    protected override void OnFirstFrame()
    {
        // The referee counts the card before he looks for a player, so a click can use one up
        // without a booking.
        YellowCardButton.Click.Add(Referee.ShowYellowCard);
        RedCardButton.Click.Add(Referee.ShowRedCard);
    }

    protected override void OnUpdate()
    {
        // With 3 allowed and 3 used, 3 < 3 fails and the button goes dead.
        YellowCardButton.Interactable = Referee.CanShowYellowCard;
        RedCardButton.Interactable = Referee.CanShowRedCard;
        (Pocket.YellowLimit, Pocket.YellowLeft) = (Referee.yellowCardLimit, Referee.GetYellowCardsRemaining());
        (Pocket.RedLimit, Pocket.RedLeft) = (Referee.redCardLimit, Referee.GetRedCardsRemaining());
    }
}
