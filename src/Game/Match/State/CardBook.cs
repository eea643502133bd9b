namespace Whistlemark.Match;

/// <summary>
/// The referee's notebook: who has which cards in this match. People stand in it by club and shirt, so that a namesake
/// is never taken for another.
/// </summary>
public static class CardBook
{
    public enum Dismissal
    {
        None = 0,
        SecondYellow = 1,
        Red = 2,
    }

    public static IReadOnlyCollection<Entry> Entries => Book.Values;

    /// <summary>What stands there about somebody; a clean entry for most.</summary>
    public static Entry Of(Component? person) => person.IsAlive() ? Book.GetValueOrDefault(KeyOf(person), Entry.Clean) : Entry.Clean;

    public static void Caution(Component person, string name)
    {
        Book[KeyOf(person)] = Of(person) with { Name = name, IsBooked = true };
        FirstHalfData.YellowCards.Add(name);
    }

    public static void SendOff(Component person, string name, Dismissal dismissal)
    {
        Book[KeyOf(person)] = Of(person) with { Name = name, Dismissal = dismissal };
        FirstHalfData.RedCards.Add(name);
    }

    public static void TakeBackCaution(Component person)
    {
        var entry = Of(person);
        Book[KeyOf(person)] = entry with { IsBooked = false };
        FirstHalfData.YellowCards.Remove(entry.Name);
    }

    public static void TakeBackDismissal(Component person)
    {
        var entry = Of(person);
        Book[KeyOf(person)] = entry with { Dismissal = Dismissal.None };
        FirstHalfData.RedCards.Remove(entry.Name);
    }

    private static Dictionary<string, Entry> Book => MatchMemory.Current.Cards;

    private static string KeyOf(Component person) =>
        MatchDataTransfer.TrySnapshotEventActor(person, null, out var actor) ? actor.Identity : person.Name;

    public sealed record Entry(string Name, bool IsBooked, Dismissal Dismissal)
    {
        public static readonly Entry Clean = new("", false, Dismissal.None);

        public bool IsSentOff => Dismissal != Dismissal.None;
    }
}
