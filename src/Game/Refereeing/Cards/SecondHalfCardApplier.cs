using Whistlemark.Benches;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.TeamAI;

namespace Whistlemark.Refereeing;

/// <summary>Brings the cards of the match so far into a new half: who was sent off is missing, who was booked shows it.</summary>
public sealed class SecondHalfCardApplier : Component
{
    private bool isApplied;

    public required TeamAIManager teamAIManager { get; init; }

    /// <summary>Doesn't wait for the line-ups: for whoever has changed the cards or the people himself.</summary>
    public void ForceApplyNow()
    {
        isApplied = true;
        if (CardBook.Entries.Count == 0) return;
        int removed = 0, booked = 0;
        // Whoever has come on has a place on the bench as well.
        IEnumerable<Component> people = [.. SceneManager.FindAll<BenchPlayerExit>(), .. SceneManager.FindAll<CoachBehavior>(),
            .. SceneManager.FindAll<AIPlayerController>().Where(static player => player.Get<BenchPlayerExit>() is null)];
        foreach (var person in people)
        {
            var entry = CardBook.Of(person);
            if (entry.IsSentOff) person.Owner.SetActive(false);
            else if (entry.IsBooked && person.Owner.Child(TeamSetup.LabelName)?.Get<Engine.UI.ITextLabel>() is { } label)
            {
                label.Colour = AIPlayerController.kYellowLabel;
                person.Get<AIPlayerController>()?.RememberBooking();
                person.Get<CoachBehavior>()?.RememberBooking();
            }

            removed += entry.IsSentOff ? 1 : 0;
            booked += entry is { IsSentOff: false, IsBooked: true } ? 1 : 0;
        }

        teamAIManager.ReplaceSentOffGoalkeepers();
        Log.Debug($"[SecondHalfCardApplier] Uygulandı → RedRemoved:{removed}  YellowColored:{booked}", this);
    }

    protected override void OnFirstFrame() => StartSequence(ApplyOnce());

    private IEnumerator<Wait> ApplyOnce()
    {
        // The line-ups say first who stands for whom.
        yield return Wait.Frame;
        yield return Wait.Frame;
        if (!isApplied) ForceApplyNow();
    }
}
