using System.Numerics;

namespace Whistlemark.Players;

/// <summary>
/// From eleven metres nobody sees in time where the ball goes. A keeper makes up his mind before the kick: one of the
/// corners or, now and then, to wait and see, which is too late for all but the middle.
/// </summary>
internal sealed class PenaltyGuess
{
    /// <summary>Metres from the middle up to which a ball is neither right nor left of him.</summary>
    private const float Middle = 0.7f;

    private readonly int side;
    private readonly Vector3 corner;

    public PenaltyGuess(DiveValues values)
    {
        side = Chance.Happens(values.WaitsAtPenalty) ? 0 : Chance.Happens(0.5f) ? 1 : -1;
        corner = new Vector3(side * Chance.Range(2.5f, 3.2f), Chance.Range(0.2f, 1.4f), 0f);
        ReactionSeconds = side == 0 ? values.WaitingReaction : 0f;
    }

    public float ReactionSeconds { get; }

    /// <summary>He didn't wait.</summary>
    public bool ChoseCorner => side != 0;

    /// <summary>Where he goes for the ball: after it, if it comes to the side that he has chosen.</summary>
    public BallArrival See(BallArrival ball)
    {
        int there = MathF.Abs(ball.Aside) < Middle ? 0 : MathF.Sign(ball.Aside);
        return side == 0 || side == there ? ball : ball with { Place = corner with { Z = ball.Place.Z } };
    }
}
