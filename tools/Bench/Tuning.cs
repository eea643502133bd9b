/*
 * Changes fields of live components by reflection, following orders parted by semicolons. Apply
 * splits each into a dotted path and a value, Field finds every step of the path, and Read turns
 * the text into the type of the last field.
 */
using System.Globalization;
using System.Numerics;
using System.Reflection;

namespace Whistlemark.Bench;

/// <summary>
/// Changes tuning values of a loaded scene by name: "VARFlowManager.callChance=1; TeamAIManager.shapeValues.attackingWidth=60;
/// AIPlayerController.tackleValues.DiveChance=0.1,0.2".
/// </summary>
internal static class Tuning
{
    public static void Apply(string orders)
    {
        foreach (string order in orders.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            string[] sides = order.Split('='), path = sides[0].Split('.');
            // The bare class name must match exactly. All components of that type are changed,
            // inactive ones too.
            foreach (var component in SceneManager.FindAll<Component>(includeInactive: true).Where(component => component.GetType().Name == path[0]))
            {
                object holder = component;
                // Walks the names between the first and the last, such as tackleValues, to reach
                // the object that holds the value.
                foreach (string step in path[1..^1]) holder = Field(holder, step).GetValue(holder)!;
                var field = Field(holder, path[^1]);
                field.SetValue(holder, Read(sides[1], field.FieldType));
            }
        }
    }

    /// <summary>A value of a record is a property, which keeps it in a field of its own.</summary>
    private static FieldInfo Field(object holder, string name) =>
        holder.GetType().GetField(name) ?? holder.GetType().GetField($"<{name}>k__BackingField", BindingFlags.Instance | BindingFlags.NonPublic)
        ?? throw new ArgumentException($"{holder.GetType().Name} has no value {name}.");

    private static object Read(string text, Type type)
    {
        // A comma means two floats, "0.1,0.2", given as a Vector2 or a pair according to the
        // field.
        if (!text.Contains(',', StringComparison.Ordinal)) return Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
        float[] parts = [.. text.Split(',').Select(static part => float.Parse(part, CultureInfo.InvariantCulture))];
        return type == typeof(Vector2) ? new Vector2(parts[0], parts[1]) : (parts[0], parts[1]);
    }
}
