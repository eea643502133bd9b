using System.Numerics;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Engine.UI;

/// <summary>
/// How flat things map to the window. Screens are laid out in units of a 1280 by 720 canvas that is scaled to
/// fit; a wider or taller window adds room at its edges. Points on the screen are pixels from the bottom left.
/// </summary>
public static class ScreenSpace
{
    public const float DesignWidth = 1280f;
    public const float DesignHeight = 720f;

    /// <summary>Pixels.</summary>
    public static Vector2 Size => new(GameWindow.Width, GameWindow.Height);

    /// <summary>Pixels to a canvas unit.</summary>
    public static float Scale => MathF.Min(GameWindow.Width / DesignWidth, GameWindow.Height / DesignHeight);

    /// <summary>The window in canvas units: 1280 by 720 or more.</summary>
    public static Vector2 CanvasSize => Size / Scale;

    /// <summary>
    /// True for languages that are read from right to left: every layout is then mirrored, except below a
    /// <see cref="RectTransform"/> that keeps its direction.
    /// </summary>
    public static bool RightToLeft => Texts.Selected.RightToLeft;
}
