namespace Whistlemark.Engine.Navigation;

/// <summary>Moves all agents along their paths.</summary>
public static class NavigationWorld
{
    internal static void Step(float seconds) { }
}
