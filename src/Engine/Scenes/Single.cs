namespace Whistlemark.Engine.Scenes;

/// <summary>For components of which there is only one: the first stays, and whoever comes later goes with his object.</summary>
public static class Single<T> where T : Component
{
    private static T? first;

    /// <summary>None before it is made and after it is destroyed.</summary>
    public static T? Existing => first.IsAlive() ? first : first = null;

    /// <summary>For the creation call. False means that there is one already, and that this one is being destroyed.</summary>
    public static bool Claim(T component)
    {
        if (Existing is { } other && other != component)
        {
            component.Owner.Destroy();
            return false;
        }

        first = component;
        return true;
    }
}
