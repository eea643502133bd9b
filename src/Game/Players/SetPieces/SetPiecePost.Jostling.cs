using System.Numerics;
using Whistlemark.Engine.Navigation;

namespace Whistlemark.Players;

// The small moves about the post.
internal sealed partial class SetPiecePost
{
    private const float Standing = 0.05f;
    private const float BlockedAfter = 0.7f;
    private const float Grace = 0.8f;

    private readonly NavigationPath way = new();
    private Vector3 offset, offsetTarget;
    private double nextStepAt, graceUntil, lastBlockedAt = double.NegativeInfinity;
    private int step, recoveryStep;
    private float blockedFor;
    private bool isStuck, needsNewWay;

    private float Amplitude => MathF.Max(slot.microMovementAmplitude, 0f);

    /// <summary>0 to 1, the same for the same corner, player and count on every machine.</summary>
    internal static float StableSetPiece01(int sessionToken, int id, int count)
    {
        unchecked
        {
            uint mixed = (uint)sessionToken * 374761393u ^ (uint)id * 668265263u ^ (uint)count * 2246822519u;
            mixed = (mixed ^ mixed >> 13) * 1274126177u;
            return (mixed >> 16 ^ mixed & 0xFFFFFF) / 16777215f;
        }
    }

    private float Draw(int count) => StableSetPiece01(slot.sessionToken, Seed, count);

    private float Interval(int count)
    {
        float shortest = MathF.Max(slot.minimumMicroInterval, 0.5f);
        return Scalars.Blend(shortest, MathF.Max(slot.maximumMicroInterval, shortest), Draw(count + 101));
    }

    private void StopJostling()
    {
        offset = offsetTarget = Vector3.Zero;
        nextStepAt = graceUntil = 0;
        lastBlockedAt = double.NegativeInfinity;
        (step, recoveryStep, blockedFor) = (0, 0, 0f);
        isStuck = needsNewWay = false;
    }

    private void GiveGrace()
    {
        blockedFor = 0f;
        graceUntil = GameTime.Now + Grace;
    }

    private void Jostle()
    {
        if (GameTime.Now >= nextStepAt)
        {
            step++;
            var wanted = Along(2f * Draw(step) - 1f, 2f * Draw(step + 701) - 1f);
            if (slot.microMovementAnchorRadius <= 0f) offsetTarget = wanted;
            else if (TryPlace(PlaceFor(wanted), orAnchor: true, out var place)) offsetTarget = WithinProfile(place - slot.anchorPosition);
            nextStepAt = GameTime.Now + Interval(step);
            isStuck = false;
            blockedFor = 0f;
        }

        offset = Vector3.Lerp(offset, offsetTarget, 1f - MathF.Exp(-1.4f * GameTime.Delta));
    }

    /// <summary>An offset from shares of the two axes about which he moves.</summary>
    private Vector3 Along(float across, float deep) => WithinProfile(
        Axis(slot.microMovementAxis) * (Amplitude * across) + Axis(slot.microMovementDepthAxis) * (MathF.Max(slot.microMovementDepthAmplitude, 0f) * deep));

    private static Vector3 Axis(Vector3 axis) => axis.Flat().LengthSquared() > 0.0001f ? axis.Flat().NormalizedOrZero() : Vector3.Zero;

    /// <summary>An ellipse about the anchor, and never further out than its radius.</summary>
    private Vector3 WithinProfile(Vector3 wanted)
    {
        wanted = wanted.Flat();
        var (across, deep) = (Axis(slot.microMovementAxis), Axis(slot.microMovementDepthAxis));
        if (slot.microMovementDepthAmplitude > 0.001f && across != Vector3.Zero && deep != Vector3.Zero)
        {
            float p = Vector3.Dot(wanted, across), q = Vector3.Dot(wanted, deep);
            float size = new Vector2(p / MathF.Max(Amplitude, 0.001f), q / slot.microMovementDepthAmplitude).Length();
            wanted = (across * p + deep * q) / MathF.Max(size, 1f);
        }

        return slot.microMovementAnchorRadius > 0f ? Vectors.ClampLength(wanted, slot.microMovementAnchorRadius) : wanted;
    }

    /// <summary>The anchor and the offset or, with a man to mark, between him and the goal, but not too far from the anchor.</summary>
    private Vector3 PlaceFor(Vector3 jostle)
    {
        var man = slot.markTarget.OrNone();
        var toGoal = man is null || slot.goalSideOffset <= 0f ? Vector3.Zero : (slot.goalSideReference - man.Position).Flat().NormalizedOrZero();
        if (toGoal == Vector3.Zero) return slot.anchorPosition + jostle;
        var guard = man!.Position + toGoal * slot.goalSideOffset - slot.anchorPosition;
        return slot.anchorPosition + Vectors.ClampLength(guard.Flat() + jostle * 0.35f, MathF.Max(slot.followRadius, 0f));
    }

    private Vector3 KeepNearAnchor(Vector3 place) => slot.microMovementAnchorRadius <= 0f ? place
        : (slot.anchorPosition + Vectors.ClampLength((place - slot.anchorPosition).Flat(), slot.microMovementAnchorRadius)).WithY(place.Y);

    private bool TryPlace(Vector3 wanted, bool orAnchor, out Vector3 place)
    {
        wanted = KeepNearAnchor(wanted);
        if (player.TryFindGround(wanted, 0.75f, out place) && IsNearAnchor(place)) return true;
        if (orAnchor && slot.microMovementAnchorRadius > 0f && player.TryFindGround(slot.anchorPosition, 0.35f, out place) && IsNearAnchor(place)) return true;
        place = wanted;
        return false;
    }

    private bool IsNearAnchor(Vector3 place) =>
        slot.microMovementAnchorRadius <= 0f || Vectors.FlatDistance(place, slot.anchorPosition) <= slot.microMovementAnchorRadius + 0.01f;

    /// <summary>Notices that he gets nowhere and tries another spot, or gives up for a while. True while he still wants to move.</summary>
    private bool GetRoundOthers(float speed)
    {
        if (GameTime.Now < graceUntil || speed > Standing)
        {
            blockedFor = 0f;
            return true;
        }

        blockedFor += GameTime.Delta;
        if (blockedFor < BlockedAfter) return true;
        GiveGrace();
        recoveryStep++;
        lastBlockedAt = GameTime.Now;
        if (TryFindOtherSpot(out var otherOffset, out var place))
        {
            offset = offsetTarget = otherOffset;
            Target = place;
            needsNewWay = true;
            nextStepAt = Math.Max(nextStepAt, graceUntil);
            return Vectors.FlatDistance(player.Position, place) > ArriveRadius;
        }

        offset = offsetTarget = Vector3.Zero;
        isStuck = true;
        nextStepAt = GameTime.Now + Interval(step + recoveryStep);
        player.Halt();
        return false;
    }

    private bool TryFindOtherSpot(out Vector3 otherOffset, out Vector3 place)
    {
        float far = 0.5f + 0.25f * Draw(recoveryStep + 400);
        float across = Draw(recoveryStep + 500) < 0.5f ? -far : far, deep = Draw(recoveryStep + 600) < 0.5f ? -far : far;
        foreach (float mirror in (ReadOnlySpan<float>)[1f, -1f])
        {
            if (!TryPlace(PlaceFor(Along(across * mirror, deep * mirror)), orAnchor: false, out place) || !player.agent!.CalculatePath(place, way)) continue;
            otherOffset = WithinProfile(place - slot.anchorPosition);
            return true;
        }

        (otherOffset, place) = (Vector3.Zero, player.Position);
        return false;
    }
}
