using System.Numerics;
using Whistlemark.Benches;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Rendering;
using Whistlemark.Players;

namespace Whistlemark.Aiming;

public enum RefereeTargetType
{
    FieldPlayer = 0,
    BenchPlayer = 1,
    Coach = 2,
}

/// <summary>Somebody whom the referee can book, send off or talk to.</summary>
public sealed class RefereeTarget
{
    /// <summary>The object that carries his behaviour.</summary>
    public required SceneObject RootObject { get; init; }

    /// <summary>Shows his name, by which cards are booked, and in its colour the card he has.</summary>
    public required WorldLabel SoccerNameLabel { get; init; }

    public Outline? Outline { get; init; }

    /// <summary>A substitute has none before he is got ready to come on.</summary>
    public AIPlayerController? AIPlayer { get; set; }

    public BenchPlayerExit? BenchPlayer { get; init; }

    public CoachBehavior? Coach { get; init; }

    public RefereeTargetType TargetType { get; init; }

    /// <summary>Aimed at through his chest, which moves with him; without it, through <see cref="AimTransform"/>.</summary>
    public Animator? AimBody { get; init; }

    public Transform? AimTransform { get; init; }

    /// <summary>The aim lies above <see cref="AimTransform"/>.</summary>
    public bool AimTransformNeedsHeightOffset { get; init; }

    /// <summary>Metres; below 0 the one who asks decides.</summary>
    public float FallbackHeightOffset { get; init; } = -1f;

    public string DisplayName => SoccerNameLabel.IsAlive() ? SoccerNameLabel.Text.Trim() : RootObject.OrNone()?.Name ?? "(null)";

    public bool IsActiveAndValid => RootObject is { IsDestroyed: false, ActiveInHierarchy: true } && SoccerNameLabel.IsAlive()
        && (AIPlayer.IsAlive() || BenchPlayer.IsAlive() || Coach.IsAlive());

    public Vector3 GetAimPosition(float fallbackHeightOffset)
    {
        // Asked for the bone alone: an object on every chest would cost a pose of everybody in every step.
        if (AimBody.IsAlive()) return AimBody.Transform.ToWorldPoint(AimBody.BoneMatrices[(int)Bone.Chest].Translation);
        var place = AimTransform is { Owner.IsDestroyed: false } ? AimTransform : RootObject.OrNone()?.Transform;
        if (place is null) return Vector3.Zero;
        if (!AimTransformNeedsHeightOffset) return place.Position;
        return place.Position + place.Up * (FallbackHeightOffset >= 0f ? FallbackHeightOffset : fallbackHeightOffset);
    }
}
