/*
 * Turns a method call into bytes and back. A call is a marker byte, the method's hash, the number
 * of arguments and the arguments in parameter order. Writing begins with CheckMethodRecordable, so
 * that a call which can't be recorded leaves no bytes behind. Reading finds the method by its hash
 * first, because only its parameter types tell how to read the arguments.
 */
using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace Rewindle.Records;

public static partial class ReplayMethods
{
    /// <summary>
    /// Opens a recorded call and is checked on reading; with another number, calls recorded earlier
    /// are no longer recognised.
    /// </summary>
    private const byte SerializeMethodID = 56;

    /// <summary>Whether a call can be recorded; if not, the log says why.</summary>
    public static bool CheckMethodRecordable(MethodInfo method, object?[] arguments)
    {
        if (!method.IsDefined(typeof(ReplayMethodAttribute)))
            return Refuse($"The method '{method}' cannot be recorded because it does not have the 'ReplayMethod' attribute");
        if (!method.DeclaringType!.IsSubclassOf(typeof(ReplayBehaviour)))
            return Refuse($"The method '{method}' cannot be recorded because it is not declared in a type that inherits from 'ReplayBehaviour'");
        // The hash is 0 for methods that Register did not take in: it looks only at public
        // instance methods, and passes over one whose hash another method already has.
        if (GetReplayMethodHash(method) == 0) return Refuse($"The method '{method}' cannot be recorded because it is not public");

        var parameters = method.GetParameters();
        // Has to precede the loop, which uses the parameter positions as indexes into the
        // arguments.
        if (parameters.Length != arguments.Length)
            return Refuse($"The method '{method}' cannot be recorded with {arguments.Length} arguments");
        foreach (var parameter in parameters)
        {
            if (!ReplayState.IsTypeSerializable(parameter.ParameterType))
                return Refuse($"The replay method '{method}' cannot be recorded because the parameter type '{parameter.ParameterType}' is not serializable");
            // The bytes have no mark for a missing value, so null is refused even where the
            // parameter type allows it.
            if (arguments[parameter.Position] is null) return Refuse($"The method '{method}' cannot be recorded with nothing for '{parameter.Name}'");
        }

        return true;

        // Logs and returns false in one step, so that a failed check can leave the method
        // directly.
        static bool Refuse(string reason)
        {
            Log.Error(reason);
            return false;
        }
    }

    /// <summary>Writes a call. False, and nothing written, for one that can't be recorded; the log says why.</summary>
    public static bool SerializeMethodInfo(MethodInfo method, ReplayState state, params object?[] arguments)
    {
        // Comes before the first write, as bytes of a half-written call would shift whatever is
        // read after it.
        if (!CheckMethodRecordable(method, arguments)) return false;
        state.Write(SerializeMethodID);
        state.Write(GetReplayMethodHash(method));
        return SerializeMethodArguments(method, state, arguments);
    }

    /// <summary>Writes the arguments as the method's parameters want them.</summary>
    public static bool SerializeMethodArguments(MethodInfo method, ReplayState state, params object?[] arguments)
    {
        var parameters = method.GetParameters();
        if (arguments.Length != parameters.Length) return false;
        // The number lets the reader notice that a method's parameters don't fit before it reads
        // an argument.
        state.Write((short)parameters.Length);
        for (int i = 0; i < parameters.Length; i++)
        {
            var type = parameters[i].ParameterType;
            // An argument of another type is converted to the parameter's: an int 5 for a float
            // parameter is written as 5f. Where no conversion exists, ChangeType throws.
            object value = type.IsInstanceOfType(arguments[i]) ? arguments[i]! : Convert.ChangeType(arguments[i], type)!;
            // Relies on the parameter type being serializable, which CheckMethodRecordable has
            // tested; whoever calls this method directly has to see to it.
            ReplayState.GetSerializeMethod(type)!(state, value);
        }

        return true;
    }

    /// <summary>False for a call that this version of the game can't make; where it ends is then unknown.</summary>
    public static bool DeserializeMethodInfo(ReplayState state, [NotNullWhen(true)] out MethodInfo? method, [NotNullWhen(true)] out object?[]? arguments)
    {
        // The hash is read only after the right marker, so on a wrong one just a single byte is
        // consumed.
        method = state.ReadByte() == SerializeMethodID ? GetReplayMethod(state.ReadInt32()) : null;
        arguments = method is null ? null : DeserializeMethodArguments(method, state);
        // A method without parameters yields an empty array and not null, so it counts as success.
        return arguments is not null;
    }

    /// <summary>None when they are others than the method takes.</summary>
    public static object?[]? DeserializeMethodArguments(MethodInfo method, ReplayState state)
    {
        var parameters = method.GetParameters();
        // ConvertAll goes through the parameters from first to last, the order in which the
        // arguments were written. If the number differs, only the number has been read.
        return state.ReadInt16() == parameters.Length
            ? Array.ConvertAll(parameters, parameter => (object?)ReplayState.GetDeserializeMethod(parameter.ParameterType)!(state))
            : null;
    }
}
