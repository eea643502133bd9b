using Whistlemark.Engine.Animation;
using Whistlemark.Engine.UI;

namespace Whistlemark.Match;

/// <summary>Hands the player's input to the avatar of the older match, which may come and go on its object.</summary>
[RunOrder(MatchOrder.Avatar - 10)]
public sealed class MobileInput : Component
{
    private const float Standing = 0.1f;

    public JoyStick? joyStick;
    public FixedTouchField? TouchField;
    public CameraModeInputRouter? inputRouter;
    public Animator? animator;

    protected override void OnUpdate()
    {
        if (Get<IAvatar>() is not { } avatar) return;
        avatar.Feed(inputRouter, joyStick, TouchField);
        animator.OrNone()?.SetBool("IsRunning", avatar.RunAxis.Length() > Standing);
    }
}
