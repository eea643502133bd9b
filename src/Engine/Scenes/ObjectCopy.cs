using System.Collections;
using System.Reflection;
using Whistlemark.Engine.UI;

namespace Whistlemark.Engine.Scenes;

/// <summary>
/// Copies an object with everything below it: the scene values of its components, not what they have lived
/// through. References to parts of the original point to the same parts of the copy.
/// </summary>
internal static class ObjectCopy
{
    public static SceneObject Make(SceneObject original, Transform? parent)
    {
        var twins = new Dictionary<object, object>(ReferenceEqualityComparer.Instance);
        var copy = CopyObjects(original, parent, twins);
        foreach (var twin in twins.Where(static pair => pair.Key is Component).ToArray())
            CopyValues((Component)twin.Key, (Component)twin.Value, twins);
        copy.SetActive(original.ActiveSelf);
        return copy;
    }

    private static SceneObject CopyObjects(SceneObject original, Transform? parent, Dictionary<object, object> twins)
    {
        var place = (Transform)Activator.CreateInstance(original.Transform.GetType())!;
        var copy = new SceneObject(original.Name, parent, place) { Tag = original.Tag, Layer = original.Layer };
        // Nothing wakes before all is in place.
        if (twins.Count == 0) copy.SetActive(false);
        CopyMembers(original.Transform, place, typeof(object), twins, static member => member.Name is not (nameof(Transform.Owner)
            or nameof(Transform.Position) or nameof(Transform.Rotation) or nameof(Transform.EulerAngles) or nameof(Transform.LocalEulerAngles)));
        twins[original] = copy;
        twins[original.Transform] = place;
        foreach (var component in original.Components)
            if (!component.IsDestroyed) twins[component] = copy.Add((Component)Activator.CreateInstance(component.GetType())!);
        foreach (var child in original.Transform.Children.ToArray())
        {
            var below = CopyObjects(child.Owner, place, twins);
            below.SetActive(child.Owner.ActiveSelf);
        }

        return copy;
    }

    private static void CopyValues(Component original, Component copy, Dictionary<object, object> twins)
    {
        CopyMembers(original, copy, typeof(Component), twins, static _ => true);
        copy.Enabled = original.Enabled;
    }

    private static void CopyMembers(object original, object copy, Type upTo, Dictionary<object, object> twins, Func<MemberInfo, bool> takes)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly;
        for (var type = original.GetType(); type is not null && type != upTo; type = type.BaseType)
        {
            foreach (var field in type.GetFields(own))
            {
                if (!field.IsInitOnly) field.SetValue(copy, Twin(field.GetValue(original), twins));
                else Fill(field.GetValue(original), field.GetValue(copy), twins);
            }

            foreach (var property in type.GetProperties(own))
            {
                if (property.GetIndexParameters().Length > 0 || !property.CanRead || !takes(property)) continue;
                if (property.SetMethod is { IsPublic: true }) property.SetValue(copy, Twin(property.GetValue(original), twins));
                else if (property.PropertyType == typeof(WiredEvent)) Fill(property.GetValue(original), property.GetValue(copy), twins);
            }
        }
    }

    private static object? Twin(object? value, Dictionary<object, object> twins)
    {
        if (value is null) return null;
        if (twins.TryGetValue(value, out object? twin)) return twin;
        if (value is IList and not Array && value.GetType().IsGenericType)
        {
            object list = Activator.CreateInstance(value.GetType())!;
            Fill(value, list, twins);
            return list;
        }

        return value;
    }

    private static void Fill(object? from, object? to, Dictionary<object, object> twins)
    {
        if (ReferenceEquals(from, to)) return;
        if (from is WiredEvent press && to is WiredEvent copied)
        {
            foreach (var call in press.Wired)
                copied.Wire(call.Target is { } target && twins.TryGetValue(target, out object? twin) ? call.Method.CreateDelegate<Action>(twin) : call);
        }
        else if (from is IList source && to is IList { IsFixedSize: false } list)
        {
            foreach (object? item in source) list.Add(Twin(item, twins));
        }
    }
}
