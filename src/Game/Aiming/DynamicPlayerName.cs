using System.Numerics;
using Whistlemark.Dialogue;
using Whistlemark.Engine.Rendering;
using Whistlemark.Players;

namespace Whistlemark.Aiming;

/// <summary>
/// Keeps the name above a head out of the way: it shows only while its owner has the ball or the referee means him.
/// Text and colour stay as they are, because the colour is his card.
/// </summary>
public sealed class DynamicPlayerName : Component
{
    private const float FadeInSeconds = 0.2f;
    private const float FadeOutSeconds = 0.7f;

    /// <summary>So long a name that gave way to another stays away: of two who run side by side it would flicker.</summary>
    private const double AwaySeconds = 0.6;

    /// <summary>Of a long name, as shares of the picture.</summary>
    private const float NameWidth = 0.15f, NameHeight = 0.055f;

    /// <summary>Metres from his feet to his chest. Who stands, runs or lies has less.</summary>
    private const float SeatDistance = 1f;

    private WorldLabel? label;
    private RefereeTargetSelector? selector;
    private RefereeTarget? target;
    private VisibilityReason reasons;
    private float alpha;
    private double awayUntil;

    /// <summary>None for coaches, and for substitutes until they come on.</summary>
    public AIPlayerController? player;

    [Flags]
    private enum VisibilityReason
    {
        None = 0,
        BallOwner = 1,
        RefereeLookTarget = 2,
    }

    public void Bind(RefereeTargetSelector source, RefereeTarget character)
    {
        selector = source;
        target = character;
        player = character.RootObject.Get<AIPlayerController>();
    }

    /// <summary>For a substitute who is got ready: from now on he can have the ball.</summary>
    public void RefreshPlayerReference(AIPlayerController controller)
    {
        player = controller;
        target?.AIPlayer = controller;
    }

    protected override void OnEnable()
    {
        label ??= Get<WorldLabel>();
        Hide();
    }

    protected override void OnDisable() => Hide();

    protected override void OnAfterFrame()
    {
        reasons = FindReasons();
        if ((alpha > 0f || reasons != VisibilityReason.None) && CoversMeantName())
        {
            Hide();
            awayUntil = GameTime.RealNow + AwaySeconds;
            return;
        }

        bool isAway = GameTime.RealNow < awayUntil && !reasons.HasFlag(VisibilityReason.RefereeLookTarget);
        bool shows = reasons != VisibilityReason.None && !isAway && IsInCameraView();
        // Real time: names come and go at the same speed while the match is slowed.
        float step = GameTime.RealDelta / (shows ? FadeInSeconds : FadeOutSeconds);
        alpha = Scalars.MoveTowards(alpha, shows ? 1f : 0f, step);
        if (!label.IsAlive()) return;
        label.Alpha = alpha;
        if (alpha > 0f) FollowToSeat(label.Transform);
    }

    /// <summary>Who sits on the bench sits well behind the place where he will stand: his name would hang over his neighbour.</summary>
    private void FollowToSeat(Transform name)
    {
        if (target is not { RootObject.IsDestroyed: false }) return;
        Vector3 feet = target.RootObject.Transform.Position, body = target.GetAimPosition(0f);
        var place = Vectors.FlatDistance(feet, body) > SeatDistance ? body : feet;
        name.Position = place.WithY(name.Position.Y);
    }

    private void Hide()
    {
        reasons = VisibilityReason.None;
        alpha = 0f;
        if (label.IsAlive()) label.Alpha = 0f;
    }

    private VisibilityReason FindReasons()
    {
        if (selector is not { IsActiveAndEnabled: true } || target is not { IsActiveAndValid: true }) return VisibilityReason.None;
        var found = VisibilityReason.None;
        if (selector.CurrentTarget is { IsActiveAndValid: true } meant && meant.RootObject == target.RootObject) found |= VisibilityReason.RefereeLookTarget;
        if (player is { IsActiveAndEnabled: true, IsSendOffLocked: false } && !target.Coach.IsAlive()
            && target.BenchPlayer is not { Enabled: true, IsDestroyed: false }
            && player.divereKick.OrNone() is { HasBallPossession: true }) found |= VisibilityReason.BallOwner;
        // While he speaks, his name stands over what he says.
        bool speaks = found != VisibilityReason.None && target.RootObject.Get<DialogueActor>() is { IsActivelySpeaking: true };
        return speaks ? VisibilityReason.None : found;
    }

    /// <summary>Two names on top of each other tell nobody anything: that of whom the referee means stays.</summary>
    private bool CoversMeantName()
    {
        if (selector.OrNone() is not { CurrentTarget: { IsActiveAndValid: true } meant, ActiveTargetCamera: { IsActiveAndEnabled: true } camera }
            || target is not { IsActiveAndValid: true } || meant.RootObject == target.RootObject) return false;
        var apart = camera.WorldToViewport(meant.GetAimPosition(selector!.FallbackTargetHeight))
            - camera.WorldToViewport(target.GetAimPosition(selector!.FallbackTargetHeight));
        return MathF.Abs(apart.X) < NameWidth && MathF.Abs(apart.Y) < NameHeight;
    }

    private bool IsInCameraView()
    {
        if (selector.OrNone()?.ActiveTargetCamera is not { IsActiveAndEnabled: true } camera || target is null) return false;
        var seen = camera.WorldToViewport(target.GetAimPosition(selector!.FallbackTargetHeight));
        return seen.Z >= camera.Near && seen.Z <= camera.Far && seen.X is >= 0f and <= 1f && seen.Y is >= 0f and <= 1f;
    }
}
