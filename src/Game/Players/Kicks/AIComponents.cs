using Whistlemark.Engine.Animation;

namespace Whistlemark.Players;

/// <summary>What belongs to a player whom the computer leads.</summary>
public sealed class AIComponents : Component
{
    public SceneObject? player;
    public Animator? divereAnimator;

    protected override void OnCreate()
    {
        player ??= Owner;
        divereAnimator ??= Owner.GetInChildren<Animator>(includeInactive: true);
    }
}
