using System.Numerics;

namespace Whistlemark.TeamAI;

/// <summary>How teams take a goal or a decision. Metres and seconds; places are x and z.</summary>
public sealed record ReactionValues
{
    public string celebrateTriggerParam { get; init; } = "celebrate";
    public float celebrationDuration { get; init; } = 2.5f;
    public float celebrationCrossFadeDuration { get; init; } = 0.08f;
    public int goalCelebrationMinPlayers { get; init; } = 2;
    public int goalCelebrationMaxPlayers { get; init; } = 4;
    public float goalCelebrationArriveDistance { get; init; } = 0.85f;
    public float goalCelebrationMoveTimeout { get; init; } = 8f;
    public float goalCelebrationAnimationTimeout { get; init; } = 25f;
    public float goalCelebrationPlayerSpacing { get; init; } = 1.9f;
    public float goalCelebrationInwardSpread { get; init; } = 1.35f;
    public Vector2 homeCelebrationLeftXZ { get; init; } = new(-30f, 1f);
    public Vector2 homeCelebrationRightXZ { get; init; } = new(31f, 1f);
    public Vector2 awayCelebrationLeftXZ { get; init; } = new(-30f, -98f);
    public Vector2 awayCelebrationRightXZ { get; init; } = new(31f, -98f);

    public IReadOnlyList<string> celebrationStateNames { get; init; } =
    [
        "Hip Hop Dancing", "Hip Hop Dancing New", "Baseball Strike", "Cartwheel", "Fishing Cast", "Gangnam Style", "Gunplay", "Looking", "Mma Kick",
        "Samba Dancing",
    ];

    public float opponentCelebrationDuration { get; init; } = 2.5f;
    public float opponentCelebrationAnimationTimeout { get; init; } = 10f;
    public IReadOnlyList<string> opponentCelebrationStateNames { get; init; } = ["Disappointed", "Sad Walk", "Wiping Sweat"];

    /// <summary>How likely a decision is protested against.</summary>
    public float protestChance { get; init; } = 0.3f;
    public ProtestValues foulProtest { get; init; } = new() { Duration = 5f, MinPlayers = 2, MaxPlayers = 4 };
    public ProtestValues goalProtest { get; init; } = new() { Duration = 10f, MinPlayers = 3, MaxPlayers = 5 };
    public float foulProtestRetargetInterval { get; init; } = 0.2f;
    public float foulProtestAnimationChangeInterval { get; init; } = 1.35f;
    public float foulProtestCrossFadeDuration { get; init; } = 0.32f;

    public IReadOnlyList<string> foulProtestStateNames { get; init; } =
    [
        "Angry Gesture", "Blocking", "Closing", "Dismissing Gesture", "Dwarf Idle", "Male Standing Pose", "Pointing Forward", "Restrain", "Shake Fist",
        "Shoulder Rubbing", "Standing Arguing", "Talking", "Waving", "Yelling",
    ];

    // The referee waves somebody off; in real seconds, since he may do so while the game is slowed.
    public string refereeDismissProtestStateName { get; init; } = "Shake Fist";
    public float refereeDismissProtestDuration { get; init; } = 1.45f;
    public float refereeDismissProtestButtonCooldown { get; init; } = 0.25f;
}

/// <summary>How many protest, for how long, and how they stand about the referee.</summary>
public sealed record ProtestValues
{
    public float Duration { get; init; }
    public int MinPlayers { get; init; }
    public int MaxPlayers { get; init; }
    public float Radius { get; init; } = 3.1f;
    public float Spacing { get; init; } = 1.05f;
}
