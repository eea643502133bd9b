namespace Whistlemark.App.Platform;

/// <summary>The shop that sold the game, and its wish for an opinion.</summary>
public interface IReviewService
{
    bool IsAvailable { get; }

    /// <summary>Asks the player for his opinion; answers with an error's name, or none when the shop has dealt with it.</summary>
    void Ask(Action<string?> answer);
}

/// <summary>This game comes from no shop.</summary>
public sealed class NoShop : IReviewService
{
    public bool IsAvailable => false;

    public void Ask(Action<string?> answer) => answer("no shop");
}
