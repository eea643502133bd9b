namespace Whistlemark.App;

/// <summary>The numbers under which the menus' scenes are loaded.</summary>
public static class SceneNumbers
{
    public const int Home = 0, Hub = 2, LeaguePicker = 4;
}
