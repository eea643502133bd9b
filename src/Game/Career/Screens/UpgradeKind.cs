using Whistlemark.Widgets;

namespace Whistlemark.Career.Screens;

/// <summary>One of the things that a referee can get better at, as the screens show it.</summary>
public sealed record UpgradeKind(string Type, Icon Icon)
{
    public static readonly IReadOnlyList<UpgradeKind> All =
    [
        new("speed", Icon.Speed), new("vision", Icon.Vision), new("energy", Icon.Energy),
        new("income", Icon.Coin), new("bribe", Icon.Envelope), new("authority", Icon.Authority),
    ];

    public string NameKey { get; } = "upgrade_" + Type;

    /// <summary>What the next level is good for.</summary>
    public string UseKey { get; } = $"upgrade_{Type}_use";
}
