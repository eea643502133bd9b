namespace Whistlemark.Engine.Running;

/// <summary>
/// While a page asks for it, the scene stands: nothing in it moves, waits, sounds or hears keys. The page itself goes on,
/// and so does what is kept across loads. Open one with <see cref="UI.FocusArea.StopsPlay"/>.
/// </summary>
public static class Standstill
{
    private static readonly List<SceneObject> pages = [];

    /// <summary>The same for a whole step: a page that opens or closes counts from the next one on.</summary>
    public static bool IsOn { get; private set; }

    /// <summary>A page asks for it now: from the next step on everything else stands.</summary>
    public static bool IsWanted => pages.Count > 0;

    internal static void Begin(SceneObject page) => pages.Add(page);

    internal static void End(SceneObject page) => pages.Remove(page);

    internal static void Settle()
    {
        if (IsOn == IsWanted) return;
        IsOn = !IsOn;
        Audio.AudioOutput.Mixer.Hold(IsOn);
        // Whoever captures it stands still himself and can't let it go.
        if (IsOn) Input.UserInput.MouseCaptured = false;
    }

    internal static void Reset()
    {
        pages.Clear();
        Settle();
    }

    internal static bool Holds(Component component)
    {
        if (!IsOn || component.Owner.Scene != SceneManager.Active) return false;
        foreach (var page in pages)
            if (component.Transform.IsBelow(page.Transform)) return false;
        return true;
    }
}
