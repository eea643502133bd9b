using System.Numerics;

namespace Whistlemark.Engine.UI;

/// <summary>The one highlight on the screen, moved by mouse, keys and gamepad alike.</summary>
public static class Focus
{
    // How much a step aside counts against a step ahead when the next control is looked for.
    private const float AsideWeight = 2.5f;
    private static readonly List<FocusArea> areas = [];
    private static Control? current;

    /// <summary>The focused control, or none.</summary>
    public static Control? Current => current.IsAlive() && current.IsActiveAndEnabled ? current : null;

    /// <summary>Where the highlight came from, and when (real time), so that it can travel.</summary>
    public static Control? Previous { get; private set; }

    public static double ChangedAt { get; private set; } = -100;

    /// <summary>Real time at which a control that can have the focus was last pressed, by whatever means. Its page may have gone with it.</summary>
    public static double PressedAt { get; internal set; } = -100;

    /// <summary>Real time at which the focus had to move on, because its control had gone.</summary>
    internal static double LostAt { get; private set; } = -100;

    /// <summary>The panel that the keys belong to.</summary>
    public static FocusArea? Area => areas.Count > 0 ? areas[^1] : null;

    public static void Set(Control? control)
    {
        if (control == current) return;
        Previous = Current;
        current = control;
        ChangedAt = GameTime.RealNow;
        if (control is null) return;
        if (AreaOf(control) is { } area) area.Remembered = control;
        control.Owner.GetInParents<ScrollView>()?.Reveal(control.Rect);
    }

    /// <summary>Moves to the nearest control in a direction; false when there is none.</summary>
    public static bool Move(Direction direction)
    {
        var from = Current;
        if (from is null) return false;
        if (from.CanUse && from.OnMove(direction)) return true;
        var area = Area;
        if (area?.Steers?.Invoke(direction) == true) return true;
        var start = Box.Of(from.Rect);
        Control? best = null;
        float least = float.MaxValue;
        foreach (var control in Control.Live)
        {
            if (control == from || !CanFocus(control, area)) continue;
            float cost = Cost(start, Box.Of(control.Rect), direction);
            if (cost >= least) continue;
            (best, least) = (control, cost);
        }

        if (best is null) return false;
        Set(best);
        return true;
    }

    internal static void Enter(FocusArea area)
    {
        areas.Remove(area);
        // What opens in the very step in which play is stopped stands, too: it must not take the keys from the page that stops it.
        // Nor does what comes up in play take them from a dialog that covers it, or from what the player has opened.
        int above = area.StopsPlay ? -1
            : areas.FindIndex(open => open.StopsPlay || (area.InPlay && (open.Modal || (open.KeepsKeys && !area.KeepsKeys))));
        areas.Insert(above < 0 ? areas.Count : above, area);
        if (Area == area) Set(null);
    }

    internal static void Leave(FocusArea area)
    {
        bool hadFocus = Area == area;
        areas.Remove(area);
        if (!hadFocus) return;
        Set(null);
        LostAt = GameTime.RealNow;
    }

    /// <summary>Gives an open panel whose focus is nowhere its remembered, its first or any control.</summary>
    internal static void Settle()
    {
        if (Area is not { } area || (Current is { } now && AreaOf(now) == area)) return;
        // The mouse may rest on something outside a panel that isn't modal.
        if (!area.Modal && Current is not null) return;
        if (current is not null && Current is null) LostAt = GameTime.RealNow;
        if (area.Remembered.IsAlive() && CanFocus(area.Remembered, area)) Set(area.Remembered);
        else if (area.First.IsAlive() && CanFocus(area.First, area)) Set(area.First.IsOpen ? area.First : FirstOf(area, isOpen: true) ?? area.First);
        else Set(FirstOf(area));
    }

    internal static void Reset()
    {
        areas.Clear();
        current = Previous = null;
        ChangedAt = LostAt = PressedAt = -100;
    }

    internal static FocusArea? AreaOf(Control control) => control.Owner.GetInParents<FocusArea>();

    private static Control? FirstOf(FocusArea area, bool isOpen = false)
    {
        // A page that has just opened may not have its places yet.
        Layout.ArrangeAll();
        Control? first = null;
        var place = default(Vector2);
        foreach (var control in Control.Live)
        {
            if (!CanFocus(control, area) || (isOpen && !control.IsOpen)) continue;
            var centre = control.Rect.ScreenCentre;
            bool later = ScreenSpace.RightToLeft ? centre.X <= place.X : centre.X >= place.X;
            if (first is not null && (centre.Y < place.Y - 1f || (centre.Y < place.Y + 1f && later))) continue;
            (first, place) = (control, centre);
        }

        return first;
    }

    // Disabled controls can be focused too: they say why they are disabled.
    private static bool CanFocus(Control control, FocusArea? area) =>
        control.IsActiveAndEnabled && control.Focusable && CanvasGroup.Allows(control.Transform) && AreaOf(control) == area;

    private static float Cost(in Box from, in Box to, Direction direction)
    {
        var way = to.Centre - from.Centre;
        var gap = Vector2.Max(Vector2.Abs(way) - (from.Half + to.Half), Vector2.Zero);
        bool level = direction is Direction.Left or Direction.Right;
        float ahead = direction switch
        {
            Direction.Left => -way.X,
            Direction.Right => way.X,
            Direction.Up => way.Y,
            _ => -way.Y,
        };
        // Something that overlaps this control in the direction asked for isn't ahead of it.
        if (ahead <= 1f || (level ? gap.X : gap.Y) <= 0f && (level ? gap.Y : gap.X) > 0f) return float.MaxValue;
        float aside = level ? gap.Y : gap.X;
        float drift = MathF.Abs(level ? way.Y : way.X);
        return (level ? gap.X : gap.Y) + aside * AsideWeight + drift * 0.1f + ahead * 0.01f;
    }

    private readonly record struct Box(Vector2 Centre, Vector2 Half)
    {
        public static Box Of(RectTransform rect) => new(rect.ScreenCentre, rect.ActualSize * (0.5f * ScreenSpace.Scale));
    }
}
