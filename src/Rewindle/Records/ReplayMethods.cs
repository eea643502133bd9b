using System.Reflection;

namespace Rewindle.Records;

/// <summary>Marks a public method of a replay behaviour whose calls can be recorded.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ReplayMethodAttribute : Attribute;

/// <summary>Knows every method whose calls can be recorded, by a number that stays the same from run to run.</summary>
public static partial class ReplayMethods
{
    private static readonly Dictionary<int, MethodInfo> replayMethods = [];
    private static readonly Dictionary<MethodInfo, int> replayMethodHashes = [];

    static ReplayMethods()
    {
        foreach (var type in GameTypes.All)
            if (type.IsSubclassOf(typeof(ReplayBehaviour))) Register(type);
    }

    /// <summary>0 for a method that can't be recorded.</summary>
    public static int GetReplayMethodHash(MethodInfo method) => replayMethodHashes.GetValueOrDefault(method);

    public static MethodInfo? GetReplayMethod(int hash) => replayMethods.GetValueOrDefault(hash);

    /// <summary>One number for a method's class, name, result and parameters.</summary>
    public static int CalculateReplayMethodSignatureHash(MethodInfo method)
    {
        unchecked
        {
            int declaring = CalculateFixedStringHash(FullName(method.DeclaringType!));
            int hash = CalculateFixedStringHash(method.Name);
            int result = CalculateFixedStringHash(FullName(method.ReturnType));
            hash += declaring * 175984216 + 175984216;
            hash += result & hash;
            var parameters = method.GetParameters();
            for (int i = 0; i < parameters.Length; i++)
                hash += (hash - CalculateFixedStringHash(FullName(parameters[i].ParameterType))) << (i % 32);
            return hash;
        }
    }

    /// <summary>Like the hash of a text, but the same in every run. The text ends at a character 0.</summary>
    public static int CalculateFixedStringHash(string text)
    {
        unchecked
        {
            int even = 5381, odd = 5381;
            for (int i = 0; i < text.Length && text[i] != '\0'; i += 2)
            {
                even = (even * 33) ^ text[i];
                if (i + 1 == text.Length || text[i + 1] == '\0') break;
                odd = (odd * 33) ^ text[i + 1];
            }

            return even + odd * 1566083941;
        }
    }

    private static void Register(Type type)
    {
        foreach (var method in type.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly))
        {
            if (!method.IsDefined(typeof(ReplayMethodAttribute))) continue;
            int hash = CalculateReplayMethodSignatureHash(method);
            if (replayMethods.TryAdd(hash, method)) replayMethodHashes[method] = hash;
            else Log.Warn($"The method '{method}' cannot be recorded because '{replayMethods[hash]}' looks the same in a recording");
        }
    }

    /// <summary>With the module, but without its version, which changes with every release.</summary>
    private static string FullName(Type type) => $"{type.FullName}, {type.Assembly.GetName().Name}";
}
