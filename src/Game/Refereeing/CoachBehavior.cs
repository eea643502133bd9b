using Whistlemark.Engine.Animation;

namespace Whistlemark.Refereeing;

/// <summary>A coach at the touchline.</summary>
public sealed partial class CoachBehavior : Component
{
    public Animator? animator;
}
