using System.Numerics;
using Whistlemark.Engine.UI;

namespace Whistlemark.Engine.Rendering;

/// <summary>Words on the flat screen, said or written: those that float in the world leave their place free.</summary>
public sealed class FlatWords : Component
{
    private static readonly List<FlatWords> shown = [];

    public static IReadOnlyList<FlatWords> Shown => shown;

    /// <summary>The middle of its lower edge and its size, as shares of the picture's height from the picture's middle.</summary>
    internal (Vector2 Foot, Vector2 Size) Place
    {
        get
        {
            var rect = (RectTransform)Transform;
            var size = rect.ActualSize * ScreenSpace.Scale;
            var middle = rect.ScreenCentre - ScreenSpace.Size / 2f;
            return ((middle - new Vector2(0f, size.Y / 2f)) / ScreenSpace.Size.Y, size / ScreenSpace.Size.Y);
        }
    }

    protected internal override void OnEnable() => shown.Add(this);

    protected internal override void OnDisable() => shown.Remove(this);
}
