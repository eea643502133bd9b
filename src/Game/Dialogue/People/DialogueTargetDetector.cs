using System.Numerics;
using Whistlemark.Match;

namespace Whistlemark.Dialogue;

/// <summary>
/// Finds out whom the referee would talk to: whoever calls out to him nearby, else the one who is marked on the screen and
/// nobody in his place, else whom he faces. It sticks to one as long as nobody else is clearly meant.
/// </summary>
[RunOrder(MatchOrder.TargetSelection)]
public sealed class DialogueTargetDetector : Component
{
    /// <summary>Real seconds.</summary>
    private const double RefreshInterval = 0.15;

    private const float DistanceWeight = 0.35f, ViewDepth = 10f;

    private DialogueActor? lockedTarget, target;
    private (DialogueActor Actor, double Until, float Reach)? priority;
    private double nextRefreshTime;

    public required SceneObject referee { get; init; }

    /// <summary>Where he looks; the view over his shoulder does, one from the stand doesn't.</summary>
    public CameraSwitcher? cameraSwitcher;

    /// <summary>Metres within which somebody new can be meant.</summary>
    public float interactionDistance = 5f;

    /// <summary>So much further off one is still meant, or heard.</summary>
    public float targetReleaseExtraDistance = 1.5f;

    /// <summary>Degrees of the whole cone.</summary>
    public float viewConeAngle = 65f;

    /// <summary>By so much another must be the better choice.</summary>
    public float switchScoreAdvantage = 0.2f;

    /// <summary>Who is marked on the screen as the one that cards would go to.</summary>
    public Func<SceneObject?>? Marked { get; set; }

    /// <summary>While this is true whoever is meant stays meant.</summary>
    public Func<bool>? IsHeld { get; set; }

    public DialogueActor? CurrentTarget => target.OrNone();

    /// <summary>On the grass before his eyes: who is near it can be seen.</summary>
    public Vector3 PlaceInView => referee.Transform.Position + LookDirection() * ViewDepth;

    private float Reach => interactionDistance + targetReleaseExtraDistance;

    public void LockTo(DialogueActor actor) => lockedTarget = target = actor;

    public void ReleaseLock()
    {
        lockedTarget = target = null;
        Refresh();
    }

    /// <summary>For some real seconds he is meant before all others, as long as he stays within reach.</summary>
    public void SetPriorityTarget(DialogueActor? actor, float duration, float maximumDistance)
    {
        priority = actor is null ? null : (actor, GameTime.PlayNow + MathF.Max(duration, 0f), MathF.Max(maximumDistance, interactionDistance));
        target = actor ?? target;
    }

    /// <summary>Without a name, whoever it is.</summary>
    public void ClearPriorityTarget(DialogueActor? actor)
    {
        if (actor is null || priority?.Actor == actor) priority = null;
    }

    protected override void OnUpdate()
    {
        if (GameTime.PlayNow < nextRefreshTime || (CurrentTarget is { CanInteract: true } && IsHeld?.Invoke() == true)) return;
        nextRefreshTime = GameTime.PlayNow + RefreshInterval;
        Refresh();
    }

    private void Refresh()
    {
        if (priority is { } one && !(one.Actor.IsAlive() && one.Actor.CanInteract && GameTime.PlayNow < one.Until && DistanceTo(one.Actor) <= one.Reach))
            priority = null;
        var look = LookDirection();
        // Behind every coach sit substitutes, who don't talk.
        var marked = Marked?.Invoke()?.Get<DialogueActor>()?.Owner;
        DialogueActor? speaking = null, meant = null, ahead = null, nearest = null;
        float speakingAt = Reach, bestScore = float.MinValue, nearestAt = interactionDistance;
        foreach (var actor in DialogueActor.All)
        {
            if (!actor.CanInteract) continue;
            float distance = DistanceTo(actor);
            if (actor.IsActivelySpeaking && distance <= speakingAt) (speaking, speakingAt) = (actor, distance);
            if (actor.Owner == marked && distance <= (actor == target ? Reach : interactionDistance)) meant = actor;
            if (distance > interactionDistance) continue;
            if (distance <= nearestAt) (nearest, nearestAt) = (actor, distance);
            if (IsInView(actor, look) && Score(actor, look) is var score && score > bestScore) (ahead, bestScore) = (actor, score);
        }

        if (lockedTarget.OrNone() is { CanInteract: true }) target = lockedTarget;
        else if (priority is not null) target = priority.Value.Actor;
        else if (speaking is not null) target = speaking;
        else if (marked is not null) target = meant;
        else if (ahead is null && nearest is not null) Choose(nearest, Score(nearest, look), look);
        else Choose(ahead, bestScore, look);
    }

    private void Choose(DialogueActor? best, float score, Vector3 look)
    {
        bool keeps = target.OrNone() is { CanInteract: true } && DistanceTo(target!) <= Reach;
        if (!keeps || (best is not null && best != target && score >= Score(target!, look) + switchScoreAdvantage)) target = best;
    }

    /// <summary>0..1: near counts, but it counts more to be looked at.</summary>
    private float Score(DialogueActor actor, Vector3 look)
    {
        float near = 1f - Scalars.Clamp01(DistanceTo(actor) / interactionDistance);
        float faced = Scalars.Clamp01((Vector3.Dot(look, WayTo(actor)) + 1f) / 2f);
        return near * DistanceWeight + faced * (1f - DistanceWeight);
    }

    private bool IsInView(DialogueActor actor, Vector3 look) => Vector3.Dot(look, WayTo(actor)) >= MathF.Cos(viewConeAngle / 2f * Rotations.ToRadians);

    private float DistanceTo(DialogueActor actor) => Vector3.Distance(actor.Transform.Position, referee.Transform.Position);

    private Vector3 WayTo(DialogueActor actor) => (actor.Transform.Position - referee.Transform.Position).Flat().NormalizedOrZero();

    private Vector3 LookDirection()
    {
        var eyes = cameraSwitcher.OrNone() is { CurrentMode: not CameraMode.BroadcastTV } cameras ? cameras.CurrentCameraTransform : null;
        return (eyes ?? referee.Transform).Forward.Flat().NormalizedOrZero();
    }
}
