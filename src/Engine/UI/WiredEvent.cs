namespace Whistlemark.Engine.UI;

/// <summary>
/// What happens on a press. The scene wires its entries, which stay and can be looked up; code adds and
/// removes its own. All are called in order, wired ones first.
/// </summary>
public sealed class WiredEvent
{
    // Replaced, never changed: whoever is called may add and remove others.
    private Action[] wired = [];
    private Action[] listeners = [];

    public IReadOnlyList<Action> Wired => wired;

    public bool IsHeard => wired.Length + listeners.Length > 0;

    /// <summary>An entry that belongs to the scene.</summary>
    public void Wire(Action call) => wired = [.. wired, call];

    /// <summary>True when the scene already calls this method of this target.</summary>
    public bool IsWiredTo(object target, string method) =>
        Array.Exists(wired, call => ReferenceEquals(call.Target, target) && call.Method.Name == method);

    public void Add(Action call) => listeners = [.. listeners, call];

    /// <summary>Takes a listener away once; harmless when it isn't there.</summary>
    public void Remove(Action call)
    {
        int index = Array.IndexOf(listeners, call);
        if (index >= 0) listeners = [.. listeners[..index], .. listeners[(index + 1)..]];
    }

    /// <summary>Adds a listener that must be there exactly once, however often this is called.</summary>
    public void AddOnce(Action call)
    {
        if (!listeners.Contains(call)) Add(call);
    }

    public void RemoveAll() => listeners = [];

    public void Raise()
    {
        Raise(wired);
        Raise(listeners);
    }

    private static void Raise(Action[] calls)
    {
        foreach (var call in calls)
        {
            // A destroyed component hears nothing, and one that fails doesn't silence the others.
            if (call.Target is IMortal { IsDestroyed: true }) continue;
            try
            {
                call();
            }
            catch (Exception error)
            {
                Log.Error($"{call.Method.DeclaringType?.Name}.{call.Method.Name} failed: {error}", call.Target);
            }
        }
    }
}
