using System.Numerics;
using Whistlemark.Engine.UI;

namespace Whistlemark.Match;

/// <summary>Somebody whom the player walks over the pitch.</summary>
public interface IAvatar : IMortal
{
    /// <summary>x to the right, y ahead; no longer than 1.</summary>
    Vector2 RunAxis { get; set; }

    /// <summary>Pixels of drag in this frame.</summary>
    Vector2 LookAxis { get; set; }

    /// <summary>Filmed from outside he walks as the picture shows it. Without a camera the last one counts.</summary>
    void SetBroadcastMode(bool enabled, Transform? movementReferenceCamera);
}

internal static class AvatarInput
{
    /// <summary>A push of the stick as a way on the ground, the way a camera sees it.</summary>
    public static Vector3 IntoPicture(this Transform camera, Vector2 axis) =>
        camera.Forward.Flat().NormalizedOrZero() * axis.Y + camera.Right.Flat().NormalizedOrZero() * axis.X;

    /// <summary>Hands on what the router made of the player's input or, without a router, the controls as they are.</summary>
    public static void Feed(this IAvatar avatar, CameraModeInputRouter? router, JoyStick? stick, FixedTouchField? lookField)
    {
        if (router.IsAlive())
        {
            (avatar.RunAxis, avatar.LookAxis) = (router.RunAxis, router.LookAxis);
            avatar.SetBroadcastMode(router.IsBroadcastMode, router.ActiveCameraTransform);
            return;
        }

        var run = stick.OrNone()?.InputDirection ?? Vector3.Zero;
        (avatar.RunAxis, avatar.LookAxis) = (new Vector2(run.X, run.Y), lookField.OrNone()?.TouchDist ?? Vector2.Zero);
        avatar.SetBroadcastMode(false, null);
    }
}
