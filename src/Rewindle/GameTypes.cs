using System.Reflection;

namespace Rewindle;

/// <summary>All types of the replay engine and of whoever builds on it, to find those that carry a mark.</summary>
internal static class GameTypes
{
    public static IEnumerable<Type> All { get; } = [.. Find()];

    private static IEnumerable<Type> Find()
    {
        var engine = typeof(GameTypes).Assembly;
        return AppDomain.CurrentDomain.GetAssemblies()
            .Where(assembly => assembly == engine || assembly.GetReferencedAssemblies().Any(name => name.FullName == engine.FullName))
            .SelectMany(TypesOf);
    }

    private static Type[] TypesOf(Assembly assembly)
    {
        try
        {
            return assembly.GetTypes();
        }
        catch (ReflectionTypeLoadException error)
        {
            Log.Warn($"Could not load types for assembly '{assembly.FullName}'. Types from this assembly using replay attributes may not work correctly!");
            Log.Error(error.Message);
            return [];
        }
    }
}
