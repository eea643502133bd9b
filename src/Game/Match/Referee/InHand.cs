using Rewindle.Preparation;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Match;

/// <summary>Lies on what somebody holds, and takes it out of the picture with him: a card doesn't fly past the referee's own eyes.</summary>
[ReplayPreparerIgnore]
public sealed class InHand : Component
{
    private Renderer? thing;
    private SkinnedRenderer? body;

    public required Animator Holder { get; init; }

    protected override void OnCreate() => (thing, body) = (Get<Renderer>(), Holder.Owner.GetInChildren<SkinnedRenderer>());

    protected override void OnEnable() => Follow();

    protected override void OnAfterFrame() => Follow();

    private void Follow() => thing!.ForcedOff = body is { ForcedOff: true };
}
