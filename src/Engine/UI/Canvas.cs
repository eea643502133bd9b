namespace Whistlemark.Engine.UI;

/// <summary>The root of a screen. What hangs below it is drawn over the scene, in hierarchy order.</summary>
public sealed class Canvas : Component
{
    private static readonly List<Canvas> shown = [];

    /// <summary>Canvases of a higher order lie on top.</summary>
    public int Order { get; set; }

    /// <summary>
    /// For menus: keeps the finished picture and paints it again only when something changed. What is shown
    /// during play is cheaper without, because most of its window is empty.
    /// </summary>
    public bool KeepsPicture { get; set; }

    internal CanvasPicture Picture { get; } = new();

    /// <summary>The canvases on screen, from back to front.</summary>
    internal static IReadOnlyList<Canvas> Shown
    {
        get
        {
            Sort();
            return shown;
        }
    }

    /// <summary>A canvas over the whole window, in an object of its own.</summary>
    public static Canvas Create(string name, int order = 0, bool keepsPicture = false) =>
        new SceneObject(name, null, new RectTransform().Stretch()).Add(new Canvas { Order = order, KeepsPicture = keepsPicture });

    /// <summary>
    /// A 1280 by 720 rectangle in the middle of the window: menus hang their drawing here, and only backdrops
    /// reach further.
    /// </summary>
    public RectTransform AddFrame(string name = "Frame") =>
        Transform.AddRect(name, 0, 0, ScreenSpace.DesignWidth, ScreenSpace.DesignHeight, Corner.Centre);

    protected internal override void OnEnable() => shown.Add(this);

    protected internal override void OnDisable()
    {
        shown.Remove(this);
        Picture.Unload();
    }

    // Few and nearly always in order already, so a plain insertion sort, which also keeps equals as they are.
    private static void Sort()
    {
        for (int i = 1; i < shown.Count; i++)
        {
            var canvas = shown[i];
            int place = i;
            for (; place > 0 && Later(shown[place - 1], canvas); place--) shown[place] = shown[place - 1];
            shown[place] = canvas;
        }
    }

    private static bool Later(Canvas a, Canvas b) => a.Order != b.Order ? a.Order > b.Order : a.Serial > b.Serial;
}
