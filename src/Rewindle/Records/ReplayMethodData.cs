using System.Reflection;

namespace Rewindle.Records;

/// <summary>A call that was made while recording, and is made again in the replay.</summary>
public readonly record struct ReplayMethodData(
    [property: ReplayTokenSerialize("ID")] ReplayIdentity BehaviourIdentity,
    MethodInfo TargetMethod,
    [property: ReplayTokenSerialize("Arguments")] object?[] MethodArguments) : IReplayTokenSerialize
{
    private const byte SerializeMethodID = 56;

    [ReplayTokenSerialize("Hash")]
    public int MethodHash => ReplayMethods.GetReplayMethodHash(TargetMethod);

    /// <summary>Whether a call can be recorded; if not, the log says why.</summary>
    public static bool CanRecord(MethodInfo method, object?[] arguments)
    {
        if (!method.IsDefined(typeof(ReplayMethodAttribute)))
            return Refuse($"The method '{method}' cannot be recorded because it does not have the 'ReplayMethod' attribute");
        if (!method.DeclaringType!.IsSubclassOf(typeof(ReplayBehaviour)))
            return Refuse($"The method '{method}' cannot be recorded because it is not declared in a type that inherits from 'ReplayBehaviour'");
        if (ReplayMethods.GetReplayMethodHash(method) == 0) return Refuse($"The method '{method}' cannot be recorded because it is not public");

        var parameters = method.GetParameters();
        if (parameters.Length != arguments.Length)
            return Refuse($"The method '{method}' cannot be recorded with {arguments.Length} arguments");
        foreach (var parameter in parameters)
        {
            if (!ReplayState.IsTypeSerializable(parameter.ParameterType))
                return Refuse($"The replay method '{method}' cannot be recorded because the parameter type '{parameter.ParameterType}' is not serializable");
            if (arguments[parameter.Position] is null) return Refuse($"The method '{method}' cannot be recorded with nothing for '{parameter.Name}'");
        }

        return true;

        static bool Refuse(string reason)
        {
            Log.Error(reason);
            return false;
        }
    }

    /// <summary>
    /// Raises a <see cref="FormatException"/> for a method that this version of the game doesn't know: without its
    /// parameters nobody can tell where the call ends.
    /// </summary>
    public static ReplayMethodData Read(ReplayState state)
    {
        var identity = ReplayIdentity.ReadFromState(state);
        if (state.ReadByte() != SerializeMethodID || ReplayMethods.GetReplayMethod(state.ReadInt32()) is not { } method)
            throw new FormatException("The recording holds a call of an unknown method");

        var parameters = method.GetParameters();
        if (state.ReadInt16() != parameters.Length) throw new FormatException($"The recording holds a call of '{method}' with other parameters");
        return new ReplayMethodData(identity, method, Array.ConvertAll(parameters, parameter => (object?)ReplayState.GetDeserializeMethod(parameter.ParameterType)!(state)));
    }

    public void OnReplaySerialize(ReplayState state)
    {
        BehaviourIdentity.WriteToState(state);
        state.Write(SerializeMethodID);
        state.Write(MethodHash);
        var parameters = TargetMethod.GetParameters();
        state.Write((short)parameters.Length);
        for (int i = 0; i < parameters.Length; i++)
        {
            var type = parameters[i].ParameterType;
            object value = type.IsInstanceOfType(MethodArguments[i]) ? MethodArguments[i]! : Convert.ChangeType(MethodArguments[i], type)!;
            ReplayState.GetSerializeMethod(type)!(state, value);
        }
    }
}
