using System.Reflection;

namespace Whistlemark.Engine.Scenes;

/// <summary>Components of a lower order run earlier in every phase of a frame; without it, 0.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class RunOrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}

/// <summary>Which hooks a component type overrides, found out once per type.</summary>
internal sealed class HookSet
{
    private static readonly Dictionary<Type, HookSet> known = [];

    public required int Order { get; init; }
    public required bool FirstFrame { get; init; }
    public required bool Update { get; init; }
    public required bool AfterFrame { get; init; }
    public required bool PhysicsStep { get; init; }
    public required bool Contacts { get; init; }

    public static HookSet Of(Type type)
    {
        if (known.TryGetValue(type, out var hooks)) return hooks;
        hooks = new HookSet
        {
            Order = type.GetCustomAttribute<RunOrderAttribute>(inherit: true)?.Order ?? 0,
            FirstFrame = Overrides(type, nameof(Component.OnFirstFrame)),
            Update = Overrides(type, nameof(Component.OnUpdate)),
            AfterFrame = Overrides(type, nameof(Component.OnAfterFrame)),
            PhysicsStep = Overrides(type, nameof(Component.OnPhysicsStep)),
            Contacts = Overrides(type, nameof(Component.OnTriggerEnter)) || Overrides(type, nameof(Component.OnTriggerStay))
                || Overrides(type, nameof(Component.OnTriggerExit)) || Overrides(type, nameof(Component.OnCollisionEnter))
                || Overrides(type, nameof(Component.OnCollisionStay)) || Overrides(type, nameof(Component.OnCollisionExit)),
        };
        known[type] = hooks;
        return hooks;
    }

    private static bool Overrides(Type type, string method) =>
        type.GetMethod(method, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public)!
            .DeclaringType != typeof(Component);
}
