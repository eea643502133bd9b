namespace Whistlemark.Engine.UI;

/// <summary>Short ways to put flat objects into a scene.</summary>
public static class RectBuilding
{
    /// <summary>A new object with a rectangle, placed as in <see cref="RectTransform.Place"/>.</summary>
    public static RectTransform AddRect(this Transform parent, string name, float x, float y, float width, float height, Corner corner = Corner.TopLeft)
    {
        var rect = new RectTransform().Place(x, y, width, height, corner);
        _ = new SceneObject(name, parent, rect);
        return rect;
    }

    /// <summary>A new object that fills its parent, less a margin.</summary>
    public static RectTransform AddStretched(this Transform parent, string name, float margin = 0f)
    {
        var rect = new RectTransform().Stretch(margin);
        _ = new SceneObject(name, parent, rect);
        return rect;
    }

    public static T Add<T>(this RectTransform rect, T component) where T : Component => rect.Owner.Add(component);

    public static T Add<T>(this RectTransform rect) where T : Component, new() => rect.Owner.Add(new T());
}
