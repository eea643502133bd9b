using System.Numerics;

namespace Whistlemark.Engine.UI;

/// <summary>Finds what lies under a point of the screen, looking from the top down.</summary>
internal static class ScreenHit
{
    public static T? At<T>(Vector2 point) where T : class
    {
        var canvases = Canvas.Shown;
        var modal = Focus.Area is { Modal: true } area ? area.Transform : null;
        for (int i = canvases.Count - 1; i >= 0; i--)
        {
            if (canvases[i].Transform is not RectTransform root) continue;
            if (Search<T>(root, RectFrame.Window, point, out var found)) return Within(found, modal);
        }

        return null;
    }

    private static T? Within<T>(T? found, Transform? modal) where T : class =>
        modal is null || (found is Component component && component.Transform.IsBelow(modal)) ? found : null;

    /// <summary>True when something is there: the thing looked for, or a panel that hides what lies behind.</summary>
    private static bool Search<T>(RectTransform rect, in RectFrame parent, Vector2 point, out T? found) where T : class
    {
        found = null;
        var owner = rect.Owner;
        if (!owner.ActiveInHierarchy || owner.Get<CanvasGroup>() is { Enabled: true, BlocksPointer: false }) return false;
        var frame = rect.FrameIn(parent);
        bool inside = frame.Contains(point);
        if (!inside && owner.Get<ScrollView>() is { Enabled: true }) return false;
        for (int i = rect.Children.Count - 1; i >= 0; i--)
        {
            if (rect.Children[i] is not RectTransform child || !Search(child, frame, point, out found)) continue;
            // A panel inside hides what lies behind, but belongs to whatever holds it.
            found ??= owner.Get<T>();
            return true;
        }

        if (!inside) return false;
        bool blocked = false;
        foreach (var component in owner.Components)
        {
            if (component is T match && component.IsActiveAndEnabled) found = match;
            blocked |= component is Graphic { BlocksPointer: true, IsActiveAndEnabled: true };
        }

        return found is not null || blocked;
    }
}
