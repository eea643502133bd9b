/*
 * Each frame, ahead of the controller's own update, fills its axes and camera mode through Feed,
 * then tells the animator from the resulting RunAxis whether he moves.
 */
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.UI;

namespace Whistlemark.Match;

/// <summary>Hands the player's input to the referee on the pitch.</summary>
[RunOrder(MatchOrder.Avatar - 10)]
public sealed class MobileInputNew : Component
{
    private const float Standing = 0.1f;

    private DivereFPSController? fps;
    private bool hasRunningBoolParam;

    /// <summary>Read directly where there is no router.</summary>
    public JoyStick? joyStick;

    public FixedTouchField? TouchField;
    public CameraModeInputRouter? inputRouter;
    public Animator? animator;
    public string runningBoolParam = "IsRunning";

    protected override void OnCreate()
    {
        fps = Get<DivereFPSController>();
        inputRouter ??= Get<CameraModeInputRouter>();
        // Checked once, here: an animator or a name set later doesn't change the answer.
        hasRunningBoolParam = animator.IsAlive() && animator.HasParameter(runningBoolParam, ParameterType.Bool);
    }

    protected override void OnUpdate()
    {
        if (!fps.IsAlive()) return;
        fps.Feed(inputRouter, joyStick, TouchField);
        // A push of 0.08 passes the router's dead zone of 0.05, yet counts as standing here.
        if (hasRunningBoolParam) animator.OrNone()?.SetBool(runningBoolParam, fps.RunAxis.Length() > Standing);
    }
}
