using System.Numerics;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.Players;

/// <summary>One way to tackle: when it is tried, and how far it slides. Metres, seconds, metres a second.</summary>
/// <param name="State">The animation.</param>
/// <param name="Distance">How far the target may be, from and to.</param>
/// <param name="ClosingSpeed">How fast the two may come together, from and to.</param>
/// <param name="Contact">Share of the animation at which the leg is there.</param>
/// <param name="Slide">How far it goes.</param>
/// <param name="SlideSeconds">And how long that takes.</param>
/// <param name="Weight">How often it is chosen.</param>
/// <param name="FromBehind">Whether it is tried from there too.</param>
public sealed record TackleKind(string State, Vector2 Distance, Vector2 ClosingSpeed, float Contact, float Slide, float SlideSeconds,
    float Weight, bool FromBehind);

public sealed record TackleValues
{
    public TackleKind[] Kinds { get; init; } =
    [
        new("Soccer Tackle", new(0.75f, 1.65f), new(2.5f, 8f), 0.25f, 1.9f, 0.38f, 1f, FromBehind: false),
        new("Foul Sliding 1", new(1.05f, 2.35f), new(3f, 10f), 0.36f, 2.5f, 0.5f, 0.9f, FromBehind: true),
        new("Foul Tackle 1", new(0.65f, 1.6f), new(1.8f, 7f), 0.32f, 1.5f, 0.38f, 0.85f, FromBehind: false),
        new("Foul Tackle 2", new(0.55f, 1.45f), new(1.5f, 6.5f), 0.28f, 1.25f, 0.32f, 0.8f, FromBehind: true),
    ];

    // When he may try at all.
    public float tackleImpactRadius { get; init; } = 1.2f;
    public float minApproachSpeed { get; init; } = 2.5f;
    public float tackleApproachAngleMax { get; init; } = 35f;
    public float maxBallSpeedForTackle { get; init; } = 9f;

    /// <summary>How far the leg reaches out of the slide, and seconds until it is there.</summary>
    public float LegReach { get; init; } = 1f;
    public float LegSeconds { get; init; } = 0.3f;

    /// <summary>With the ball so far from his man he lets him go.</summary>
    public float BallIsGone { get; init; } = 4f;
    public float tackleCooldown { get; init; } = 2.5f;

    /// <summary>The animation must begin within the one and reach the contact within the other.</summary>
    public float defensiveTackleStateEntryTimeout { get; init; } = 0.5f;
    public float defensiveTackleAttemptHardTimeout { get; init; } = 2.25f;

    // What a contact does. The severity is a speed, with something on top for the worse kinds.
    public float playerContactRadius { get; init; } = 0.9f;
    public float minimumFallClosingSpeed { get; init; } = 4f;
    public float rearContactFallBonus { get; init; } = 1f;
    public float lateContactFallBonus { get; init; } = 0.75f;

    /// <summary>Between two who lie on the grass after it, from middle to middle.</summary>
    public float BodyRoom { get; init; } = 0.8f;

    /// <summary>Nearer than this to the other's limbs he slides off, so fast at most.</summary>
    public float LimbRoom { get; init; } = 0.45f;
    public float SlideOffSpeed { get; init; } = 2f;

    /// <summary>How much more than for a fall it takes to hurt somebody.</summary>
    public float InjurySeverityMargin { get; init; } = 1f;

    /// <summary>Chance that a man falls although nothing felled him.</summary>
    public float TargetedTackleFallbackFallChance { get; init; } = 0.4f;

    // Whoever was missed narrowly may dive.
    public bool enableSimulationDive { get; init; } = true;
    public Vector2 DiveChance { get; init; } = new(0.03f, 0.06f);
    public Vector2 DiveDistance { get; init; } = new(0.7f, 1.5f);
    public Vector2 DivePause { get; init; } = new(25f, 45f);
}

/// <summary>What came of a tackle, for those who keep statistics.</summary>
public sealed class TackleAttempt
{
    public required AIPlayerController Defender { get; init; }
    public required AIPlayerController Target { get; init; }
    public required TackleKind Kind { get; init; }
    public required DefensiveApproachDirection Approach { get; init; }
    public required float ClosingSpeed { get; init; }

    public DefensiveOutcome Outcome { get; internal set; } = DefensiveOutcome.Miss;
    public bool CausedFall { get; internal set; }
    public bool WasDive { get; internal set; }

    /// <summary>None once the leg was there.</summary>
    public DefensiveAttemptCancellationReason Cancellation { get; internal set; }

    public double StartedAt { get; internal set; }

    /// <summary>Since it began.</summary>
    internal double Seconds => GameTime.Now - StartedAt;

    /// <summary>The animation has been seen.</summary>
    internal bool HasBegun { get; set; }

    /// <summary>How far the animation had come when it was decided.</summary>
    public float NormalizedTime { get; internal set; }

    /// <summary>From the foot at the contact.</summary>
    public float PlayerDistance { get; internal set; }
    public float BallDistance { get; internal set; }

    /// <summary>How tempting it was to dive; null where it never came to that.</summary>
    public float? DiveChance { get; internal set; }

    /// <summary>How near the two came.</summary>
    public float ClosestDistance { get; internal set; } = float.MaxValue;

    internal Vector3 Aim { get; init; }
    internal Vector3 BallAtStart { get; init; }
    internal bool TargetHadBall { get; init; }
    internal float RelativeSpeedAtStart { get; init; }
}
