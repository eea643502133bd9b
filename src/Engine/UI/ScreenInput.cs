using System.Numerics;
using Whistlemark.Engine.Input;

namespace Whistlemark.Engine.UI;

/// <summary>Hands each step's input to what is on screen: first the pointers, then the keys.</summary>
internal static class ScreenInput
{
    /// <summary>Real seconds after which a held key counts again, and then each time.</summary>
    internal const float FirstRepeat = 0.35f, NextRepeat = 0.09f;

    /// <summary>How far the stick is pushed for a direction, and how much less holds the one that it has: a thumb trembles.</summary>
    private const float StickTilt = 0.5f, LessToHold = 1.5f;

    /// <summary>Real seconds and pixels within which two clicks are one double click.</summary>
    private const float DoubleClick = 0.4f, SamePlace = 8f;

    /// <summary>Real seconds after which even he who hammers a key has seen what it does now.</summary>
    private const float TimeToSee = 1f;

    private static readonly (Direction Direction, Key Arrow, PadButton Pad, Key Letter)[] moves =
    [
        (Direction.Left, Key.Left, PadButton.DpadLeft, Key.A),
        (Direction.Right, Key.Right, PadButton.DpadRight, Key.D),
        (Direction.Up, Key.Up, PadButton.DpadUp, Key.W),
        (Direction.Down, Key.Down, PadButton.DpadDown, Key.S),
    ];

    private static readonly Dictionary<int, IPointerHandler?> holders = [];
    private static (double At, Vector2 Position, FocusArea? Area)? clicked;
    private static Control? confirmed;
    private static Direction? moving;
    private static double repeatAt;
    private static FocusArea? movedIn;
    private static Direction? heldBefore;

    public static void Step()
    {
        try
        {
            TakeAll();
        }
        catch (Exception error)
        {
            // What a control has set off may fail; the game goes on.
            Log.Error($"A control failed: {error}");
        }
    }

    public static void Reset()
    {
        holders.Clear();
        clicked = null;
        confirmed = null;
        moving = heldBefore = null;
        movedIn = null;
        Focus.Reset();
    }

    private static void TakeAll()
    {
        if (Control.Live.Count == 0 && holders.Count == 0 && UserInput.PointerEvents.Count == 0) return;
        Layout.ArrangeAll();
        for (int i = 0; i < UserInput.PointerEvents.Count; i++) Take(UserInput.PointerEvents[i]);
        if (UserInput.Scroll != 0f) ScreenHit.At<ScrollView>(UserInput.PointerPosition)?.ScrollBy(UserInput.Scroll);
        KeepPressing();
        Focus.Settle();
        TakeKeys();
    }

    private static void Take(in PointerEvent pointer)
    {
        holders.TryGetValue(pointer.Id, out var holder);
        if (holder is IMortal { IsDestroyed: true }) holder = null;
        switch (pointer.Phase)
        {
            // A captured mouse is no pointer; its button still counts as "Fire1".
            case PointerPhase.Down when UserInput.MouseCaptured && pointer.Id == PointerEvent.Mouse:
                break;
            case PointerPhase.Down:
                holder = ScreenHit.At<IPointerHandler>(pointer.Position);
                holders[pointer.Id] = holder = IsMeantForPageBefore(pointer, holder) ? null : holder;
                holder?.OnPointerDown(pointer);
                break;
            case PointerPhase.Up:
                holders.Remove(pointer.Id);
                holder?.OnPointerUp(pointer);
                break;
            case PointerPhase.Move when holder is not null:
                holder.OnPointerDrag(pointer);
                break;
            case PointerPhase.Move when !holders.ContainsKey(pointer.Id):
                Hover(pointer.Position);
                break;
        }
    }

    /// <summary>The second half of a double click, when the first has opened or closed a page: it must not choose something there.</summary>
    private static bool IsMeantForPageBefore(in PointerEvent pointer, IPointerHandler? holder)
    {
        var area = holder is Control control ? Focus.AreaOf(control) : null;
        if (clicked is { } first && GameTime.RealNow - first.At < DoubleClick && Vector2.Distance(pointer.Position, first.Position) < SamePlace)
            return area != first.Area;
        clicked = (GameTime.RealNow, pointer.Position, area);
        return false;
    }

    private static void Hover(Vector2 position)
    {
        var under = ScreenHit.At<IPointerHandler>(position) as Control;
        Control.Hover(under);
        // Who writes goes on writing, wherever his mouse passes.
        if (Focus.Current is TextInput { IsEditing: true }) return;
        if (under is { Focusable: true }) Focus.Set(under);
        else if (Focus.Current is { } now && Focus.AreaOf(now) != Focus.Area) Focus.Set(null);
    }

    private static void KeepPressing()
    {
        if (confirmed is not null && (!confirmed.IsAlive() || !IsHeld(confirmed)))
        {
            if (confirmed.IsAlive() && confirmed.IsPressed) confirmed.EndPress();
            confirmed = null;
        }

        for (int i = 0; i < Control.Live.Count; i++)
            if (Control.Live[i].IsPressed) Control.Live[i].KeepPressing();

        static bool IsHeld(Control control) =>
            UserInput.Held(Bindings.Submit) || (control is Button button && (UserInput.Held(button.Shortcut) || UserInput.Held(button.PadShortcut)));
    }

    private static void TakeKeys()
    {
        var area = Focus.Area;
        // What is answered by its own keys leaves the arrows to the referee, unless a number is to be chosen with them.
        UserInput.ArrowsTaken = area is not null && (!area.LeavesMouse || Focus.Current is Slider);
        if (Focus.Current is TextInput { IsEditing: true } input)
        {
            input.TakeKeys();
            return;
        }

        if (PressShortcut()) return;
        if (area is not null && TakeAreaKeys(area)) return;
        Move(area);
        if (area is { LeavesConfirm: true } || Focus.Current is not { CanUse: true } focused || !UserInput.Pressed(Bindings.Submit)) return;
        if (area is { InPlay: true } && GameTime.RealNow - area.OpenedAt < FocusArea.Grace) return;
        if (IsMeantForAnother(focused)) return;
        confirmed = focused;
        focused.Confirm();
    }

    /// <summary>A press of a key that is hammered, when the control only came after the first one, or what that one chose has gone.</summary>
    private static bool IsMeantForAnother(Control control)
    {
        double first = UserInput.PressesBeganAt, changed = Math.Max(control.ShownAt, Focus.LostAt);
        return first < GameTime.RealNow && changed >= first && GameTime.RealNow - changed < TimeToSee;
    }

    private static bool PressShortcut()
    {
        for (int i = 0; i < Control.Live.Count; i++)
        {
            if (Control.Live[i] is not Button button || !IsAsked(button)) continue;
            // What is only a key, and nothing to look at, may turn a page on and off at once.
            if (button.Get<Graphic>() is not null && IsMeantForAnother(button)) return true;
            confirmed = button.HoldSeconds > 0f ? button : null;
            button.Confirm();
            if (confirmed is null) button.EndPress();
            return true;
        }

        return false;

        static bool IsAsked(Button button) =>
            (UserInput.Pressed(button.Shortcut) && Shortcuts.Of(button.Shortcut, PadButton.None) == button)
            || (UserInput.Pressed(button.PadShortcut) && Shortcuts.Of(Key.None, button.PadShortcut) == button);
    }

    private static bool TakeAreaKeys(FocusArea area)
    {
        if (UserInput.Pressed(Bindings.Cancel))
        {
            area.Back.Raise();
            return true;
        }

        int tab = (UserInput.Pressed(Key.E) || UserInput.Pressed(PadButton.RightShoulder) ? 1 : 0)
            - (UserInput.Pressed(Key.Q) || UserInput.Pressed(PadButton.LeftShoulder) ? 1 : 0);
        return tab != 0 && area.TurnTab(tab);
    }

    private static void Move(FocusArea? area)
    {
        bool isNew = false;
        var asked = area is null ? null : AskedDirection(area.InPlay, out isNew);
        // Who still walks when a panel opens means the pitch, until he lets go.
        if (area != movedIn) heldBefore = asked;
        else if (asked != heldBefore || isNew) heldBefore = null;
        movedIn = area;
        if (asked is null)
        {
            moving = null;
            return;
        }

        bool goesOn = asked == moving && !isNew;
        if (asked == heldBefore || (goesOn && GameTime.RealNow < repeatAt)) return;
        repeatAt = GameTime.RealNow + (goesOn ? NextRepeat : FirstRepeat);
        moving = asked;
        Focus.Move(asked.Value);
    }

    /// <summary>A key counts although it was let go again within the same step, and each new press counts as one.</summary>
    private static Direction? AskedDirection(bool inPlay, out bool isNew)
    {
        foreach (var (direction, arrow, pad, letter) in moves)
        {
            isNew = (UserInput.ArrowsTaken && UserInput.Pressed(arrow)) || UserInput.Pressed(pad) || (!inPlay && UserInput.Pressed(letter));
            if (isNew || (UserInput.ArrowsTaken && UserInput.Held(arrow)) || UserInput.Held(pad) || (!inPlay && UserInput.Held(letter))) return direction;
        }

        isNew = false;
        if (inPlay) return null;
        float x = UserInput.Axis(PadAxis.LeftX), y = UserInput.Axis(PadAxis.LeftY);
        if ((moving ?? heldBefore) is Direction.Left or Direction.Right) x *= LessToHold;
        else if ((moving ?? heldBefore) is Direction.Up or Direction.Down) y *= LessToHold;
        if (MathF.Max(MathF.Abs(x), MathF.Abs(y)) < StickTilt) return null;
        if (MathF.Abs(x) > MathF.Abs(y)) return x > 0f ? Direction.Right : Direction.Left;
        return y > 0f ? Direction.Up : Direction.Down;
    }
}
