using System.Numerics;
using Whistlemark.Aiming;
using Whistlemark.Players;

namespace Whistlemark.Scenes.Divere;

/// <summary>Values of the match scene that differ from what the components start with.</summary>
internal static class DivereValues
{
    /// <summary>Game seconds of two regular halves.</summary>
    public const float MatchSeconds = 5400f;

    public const float PlayerSpeed = 4.8f;
    public const float KeeperSpeed = 4.5f;

    /// <summary>Metres a second. At a sprint he keeps up with an attack, or he would decide from forty metres away.</summary>
    public const float RefereeWalk = 3f, RefereeSprint = 6.3f;

    /// <summary>Metres a second of a pass over the usual distance.</summary>
    public const float PassSpeed = 15f;

    /// <summary>A ball faster than this is a pass on its way: the team that played it keeps attacking.</summary>
    public const float PassInFlight = 5f;

    /// <summary>Degrees for each pixel of a drag.</summary>
    public const float LookSpeed = 0.1f;

    /// <summary>Who stands before the referee is meant, though his chest is low in the picture and others are in its middle behind him.</summary>
    public static readonly TargetingSettings Aiming = new() { worldDistanceWeight = 0.75f, refereeForwardWeight = 1.5f, targetSwitchThreshold = 0.04f };

    /// <summary>Beyond this share of the way to the other goal a player's place makes him a forward.</summary>
    public const float MidfieldDepth = 0.40f;

    /// <summary>From the middle of the field to where a throw-in is taken: a step behind the line.</summary>
    public const float ThrowInFromMiddle = 35.3f;

    public static readonly DribblingValues Dribbling = new()
    {
        WingFrom = 16f, shootRange = 27f, ShotChance = 1f, shootCooldown = 1.5f, DecisionInterval = 0.35f,
        PassChance = 0.32f, PassChanceWithRoom = 0.07f, PassChancePressed = 0.65f,
    };

    /// <summary>To a teammate nearby, not over his head.</summary>
    public static readonly ThrowInValues ThrowIns = new() { throwPower = 13f };

    /// <summary>Hardly any foul happens so near the goal that a free kick would usually be shot.</summary>
    public static readonly SetPieceValues SetPieces = new() { freeKickDirectShotMaxDist = 32f };

    /// <summary>Only who comes fast slides; the others stay on their feet.</summary>
    public static readonly TackleValues Tackles = new()
    {
        Kinds =
        [
            new("Soccer Tackle", new(0.75f, 1.65f), new(2f, 8f), 0.25f, 1.9f, 0.38f, 1f, FromBehind: false),
            new("Foul Sliding 1", new(1.05f, 2.35f), new(4f, 10f), 0.2f, 2.5f, 0.5f, 0.9f, FromBehind: false),
            new("Foul Tackle 1", new(0.65f, 1.6f), new(1.8f, 7f), 0.26f, 1.5f, 0.38f, 0.85f, FromBehind: false),
            new("Foul Tackle 2", new(0.55f, 1.45f), new(1f, 6.5f), 0.28f, 1.25f, 0.32f, 0.5f, FromBehind: true),
        ],
        minimumFallClosingSpeed = 7f, TargetedTackleFallbackFallChance = 0.1f, DiveChance = new Vector2(0.5f, 0.9f),
    };
}
