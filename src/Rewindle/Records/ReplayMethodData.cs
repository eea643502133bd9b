using System.Reflection;

namespace Rewindle.Records;

/// <summary>A call that was made while recording, and is made again in the replay.</summary>
public readonly record struct ReplayMethodData(
    [property: ReplayTokenSerialize("ID")] ReplayIdentity BehaviourIdentity,
    MethodInfo TargetMethod,
    object?[] MethodArguments) : IReplayTokenSerialize
{
    [ReplayTokenSerialize("Hash")]
    public int MethodHash => ReplayMethods.GetReplayMethodHash(TargetMethod);

    [ReplayTokenSerialize("Arguments")]
    public object?[] MethodArguments { get; } = MethodArguments;

    /// <summary>
    /// Raises a <see cref="FormatException"/> for a method that this version of the game doesn't know: without its
    /// parameters nobody can tell where the call ends.
    /// </summary>
    public static ReplayMethodData Read(ReplayState state)
    {
        var identity = ReplayIdentity.ReadFromState(state);
        return ReplayMethods.DeserializeMethodInfo(state, out var method, out object?[]? arguments)
            ? new ReplayMethodData(identity, method, arguments)
            : throw new FormatException("The recording holds a call of an unknown method, or one with other parameters");
    }

    public void OnReplaySerialize(ReplayState state)
    {
        BehaviourIdentity.WriteToState(state);
        ReplayMethods.SerializeMethodInfo(TargetMethod, state, MethodArguments);
    }
}
