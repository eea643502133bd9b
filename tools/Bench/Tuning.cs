using System.Globalization;
using Whistlemark.Engine.Scenes;

namespace Whistlemark.Bench;

/// <summary>Changes tuning values of a loaded scene by name: "VARFlowManager.callChance=1; VARFlowManager.maxCheck=2".</summary>
internal static class Tuning
{
    public static void Apply(string orders)
    {
        foreach (string order in orders.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            string[] parts = order.Split('.', 2), value = parts[1].Split('=');
            foreach (var component in SceneManager.FindAll<Component>(includeInactive: true).Where(component => component.GetType().Name == parts[0]))
            {
                var field = component.GetType().GetField(value[0]) ?? throw new ArgumentException($"{parts[0]} has no value {value[0]}.");
                field.SetValue(component, Convert.ChangeType(value[1], field.FieldType, CultureInfo.InvariantCulture));
            }
        }
    }
}
