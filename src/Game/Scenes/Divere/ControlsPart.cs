using Whistlemark.Aiming;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Key = Whistlemark.Engine.Input.Key;

namespace Whistlemark.Scenes.Divere;

/// <summary>The way from the player's hands to the referee, and from the referee's look to whom he means.</summary>
internal static class ControlsPart
{
    public static Controls Build(SceneObject referee, CameraSwitcher cameras, MatchHud hud)
    {
        var kick = referee.GetInChildren<DivereKick>()!;
        var router = new SceneObject("Input").Add(new CameraModeInputRouter
        {
            joyStick = hud.Stick, touchField = hud.LookField, cameraSwitcher = cameras, autoFindCameraSwitcher = false,
        });
        router.Owner.Add(new MouseCapture { Router = router, Kick = kick, Hint = hud.PointerHint });
        referee.Add(new MobileInputNew { inputRouter = router, animator = referee.GetInChildren<Animator>() });
        referee.Add(new SprintKey { Referee = referee.Get<DivereFPSController>()! });
        referee.Add(new ShotButton { Router = router, Kick = kick });

        ShotPart.Build(referee.Get<DivereComponents>()!, hud);

        var targeting = new SceneObject("Targeting");
        var selector = targeting.Add(new RefereeTargetSelector
        {
            cameraSwitcher = cameras, refereeTransform = referee.Transform, settings = DivereValues.Aiming,
        });
        selector.IsHeld = () => hud.Menu.IsShown;
        var outlines = targeting.Add(new NearestPlayerOutlineManager { targetSelector = selector, color = Colour.White });
        targeting.Add(new TargetRing { Selector = selector, Highlight = outlines });

        var keys = hud.Canvas.Transform;
        AddKey(keys, "CameraButton", Key.C, PadButton.DpadUp).Wire(cameras.UI_SwitchCamera);
        AddKey(keys, "HighlightButton", Key.H, PadButton.DpadDown).Wire(outlines.ToggleHighlight);
        return new Controls(cameras, router, selector);
    }

    /// <summary>A button without a picture, for what has a key of its own.</summary>
    private static WiredEvent AddKey(Transform keys, string name, Key key, PadButton pad) =>
        keys.AddRect(name, 0f, 0f, 0f, 0f).Add(new Button { Shortcut = key, PadShortcut = pad, Focusable = false }).Click;
}
