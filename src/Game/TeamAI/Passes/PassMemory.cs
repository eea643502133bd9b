using Whistlemark.Players;

namespace Whistlemark.TeamAI;

/// <summary>A team remembers its last pass: against passing straight back, and for a third man to run on it.</summary>
internal sealed class PassMemory
{
    private bool isUsed;

    public LastPass? Last { get; private set; }

    /// <summary>The same, as long as nobody has made a run of it.</summary>
    public LastPass? Unused => isUsed ? null : Last;

    // Game times from which the team may play such a pass again.
    public double NextSpacePass { get; set; }

    public double NextAerialPass { get; set; }

    public double NextSwitchPlay { get; set; }

    public double NextCross { get; set; }

    public void Remember(AIPlayerController passer, AIPlayerController receiver, float forwardProgress)
    {
        Last = new LastPass(passer, receiver, GameTime.Now, forwardProgress);
        isUsed = false;
    }

    public void Use() => isUsed = true;

    public void Forget() => Last = null;

    /// <param name="Passer">Who played it.</param>
    /// <param name="Receiver">To whom.</param>
    /// <param name="Time">Game seconds.</param>
    /// <param name="ForwardProgress">Metres won towards the other goal.</param>
    internal readonly record struct LastPass(AIPlayerController Passer, AIPlayerController Receiver, double Time, float ForwardProgress);
}
