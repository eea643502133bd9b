namespace Whistlemark.Engine.Input;

/// <summary>Keys or buttons: which are held, and which went down or up during this step.</summary>
internal sealed class Switches(int count)
{
    private readonly bool[] held = new bool[count];
    private readonly bool[] down = new bool[count];
    private readonly bool[] up = new bool[count];
    private readonly List<int> changed = [];

    // Code 0 stands for "no key", which is never held.
    public bool IsHeld(int code) => held[code];

    public bool WentDown(int code) => down[code];

    public bool WentUp(int code) => up[code];

    public void Set(int code, bool isDown)
    {
        if (code <= 0 || code >= held.Length || held[code] == isDown) return;
        held[code] = isDown;
        (isDown ? down : up)[code] = true;
        changed.Add(code);
    }

    public void NextStep()
    {
        foreach (int code in changed) down[code] = up[code] = false;
        changed.Clear();
    }

    public void Clear()
    {
        NextStep();
        Array.Clear(held);
    }
}
