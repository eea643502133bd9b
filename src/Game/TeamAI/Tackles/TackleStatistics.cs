using System.Globalization;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.TeamAI;

/// <summary>
/// Counts what comes of tackles, for those who tune them. It listens only while one of its switches is on, and
/// nothing in the match depends on it: "TeamAIManager.tackleStatistics.showDefensiveTackleOverlay=1".
/// </summary>
public sealed class TackleStatistics
{
    private const int Kept = 20;

    private readonly TackleRecord[] results = new TackleRecord[Kept];
    private readonly int[] outcomes = new int[Enum.GetValues<DefensiveOutcome>().Length];
    private int head;

    /// <summary>Lists on the screen what every player's tackle is doing.</summary>
    public bool showDefensiveTackleDebugAllPlayers;

    /// <summary>Shows the numbers on the screen, with the last tackle that came to something and the last that didn't.</summary>
    public bool showDefensiveTackleOverlay;

    public bool logDefensiveTackleResultsToConsole;

    public bool IsOn => showDefensiveTackleDebugAllPlayers || showDefensiveTackleOverlay || logDefensiveTackleResultsToConsole;

    internal bool HasOverlay => showDefensiveTackleDebugAllPlayers || showDefensiveTackleOverlay;

    public int AttemptsStarted { get; private set; }

    public int AttemptsResolved { get; private set; }

    public int CancelledBeforeStateEntry { get; private set; }

    public int CancelledBeforeContact { get; private set; }

    public int CompletedWithoutResolution { get; private set; }

    /// <summary>Tackled players who fell because of it, and those who only acted.</summary>
    public int Falls { get; private set; }

    public int Dives { get; private set; }

    /// <summary>How many results can be read back.</summary>
    public int ResultCount { get; private set; }

    public TackleRecord? LastCancellation { get; private set; }

    public int CountOf(DefensiveOutcome outcome) => outcomes[(int)outcome];

    /// <summary>One of the latest results; 0 is the newest.</summary>
    public TackleRecord? ResultAt(int newestOffset) =>
        newestOffset >= 0 && newestOffset < ResultCount ? results[(head - 1 - newestOffset + Kept) % Kept] : null;

    public void NoteStart()
    {
        if (IsOn) AttemptsStarted++;
    }

    /// <summary>The leg was there, whatever it met.</summary>
    public void NoteResult(TackleAttempt attempt)
    {
        if (!IsOn) return;
        var record = TackleRecord.Of(attempt);
        AttemptsResolved++;
        outcomes[(int)attempt.Outcome]++;
        if (attempt.WasDive) Dives++;
        else if (attempt.CausedFall) Falls++;
        results[head] = record;
        head = (head + 1) % Kept;
        ResultCount = Math.Min(ResultCount + 1, Kept);
        if (logDefensiveTackleResultsToConsole) Log.Info($"[DefensiveTackle] {record}", attempt.Defender);
    }

    /// <summary>It ended before the leg was there.</summary>
    public void NoteCancellation(TackleAttempt attempt)
    {
        if (!IsOn) return;
        switch (attempt.Cancellation)
        {
            case DefensiveAttemptCancellationReason.StateExitedBeforeContact or DefensiveAttemptCancellationReason.AttemptHardTimeout:
                CompletedWithoutResolution++;
                break;
            case DefensiveAttemptCancellationReason.ExternalCancellationBeforeContact:
                CancelledBeforeContact++;
                break;
            case DefensiveAttemptCancellationReason.StateEntryTimeout:
                CancelledBeforeStateEntry++;
                break;
        }

        LastCancellation = TackleRecord.Of(attempt);
        if (logDefensiveTackleResultsToConsole) Log.Info($"[DefensiveTackleCancel] {LastCancellation}", attempt.Defender);
    }

    public void Reset()
    {
        AttemptsStarted = AttemptsResolved = CancelledBeforeStateEntry = CancelledBeforeContact = CompletedWithoutResolution = 0;
        Falls = Dives = ResultCount = head = 0;
        Array.Clear(outcomes);
        Array.Clear(results);
        LastCancellation = null;
    }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"""
        Defensive Tackle Debug
        started {AttemptsStarted}, resolved {AttemptsResolved}
        cancelled before the state {CancelledBeforeStateEntry}, before contact {CancelledBeforeContact}, without result {CompletedWithoutResolution}
        clean {CountOf(DefensiveOutcome.CleanBallWin)}, deflected {CountOf(DefensiveOutcome.BallDeflection)}, missed {CountOf(DefensiveOutcome.Miss)}
        player {CountOf(DefensiveOutcome.PlayerContact)}, late {CountOf(DefensiveOutcome.LateContact)}, falls {Falls}, simulations {Dives}
        Last: {ResultAt(0)?.ToString() ?? "none"}
        Last Cancel: {LastCancellation?.ToString() ?? "none"}
        """);
}
