using System.Reflection;
using Rewindle.Formatters;
using Rewindle.Operations;
using Rewindle.Records;
using Flags = Rewindle.Formatters.ReplayObjectFormatter.ReplayObjectSerializeFlags;

namespace Rewindle;

public sealed partial class ReplayObject : IReplaySerialize
{
    private static readonly ReplayObjectFormatter formatter = new();
    private static readonly List<ReplayComponentData> waitingComponents = [];

    /// <summary>What the recorders write into, one each: whichever object has its turn uses them again.</summary>
    private static readonly List<ReplayState> drafts = [];

    private static ReplayObjectFormatter? reader = new();

    private readonly List<ReplayVariableData> waitingVariables = [];
    private readonly List<ReplayHappenings> happenings = new(4);

    /// <summary>Writes how the object stands.</summary>
    public void OnReplaySerialize(ReplayState state) => OnReplaySerialize(state, null);

    /// <summary>For a recording, also what happened on the object since that took its last snapshot.</summary>
    internal void OnReplaySerialize(ReplayState state, ReplayRecordOperation? recording)
    {
        ReplayHappenings? happened = null;
        foreach (var waiting in happenings)
            if (waiting.Recording == recording) happened = waiting;
        foreach (var behaviour in runtimeComponents) behaviour.SubmitReplayVariables();
        foreach (var recorder in observedComponents)
        {
            if (drafts.Count == waitingComponents.Count) drafts.Add(new ReplayState());
            var recorded = drafts[waitingComponents.Count];
            recorded.Clear();
            try
            {
                recorder.OnReplaySerialize(recorded);
            }
            catch (Exception error)
            {
                // Without this part the rest is still worth keeping.
                recorded.Clear();
                Log.Error($"{recorder} could not be recorded: {error}", recorder);
            }

            int formatterId = recorder.Formatter?.FormatterId ?? ReplayComponentData.NoFormatter;
            waitingComponents.Add(new ReplayComponentData(recorder.ReplayIdentity, formatterId, recorded.Share()));
        }

        var flags = When(IsPrefab, Flags.Prefab) | When(observedComponents.Count > 0, Flags.Components)
            | When(waitingVariables.Count > 0, Flags.Variables)
            | When(happened?.Events.Count > 0, Flags.Events) | When(happened?.Methods.Count > 0, Flags.Methods);
        formatter.UpdateFromObject(PrefabIdentity, waitingComponents, waitingVariables, happened?.Events ?? [], happened?.Methods ?? [], flags);
        waitingComponents.Clear();
        waitingVariables.Clear();
        happened?.Clear();
        formatter.OnReplaySerialize(state);
        formatter.Clear();

        static Flags When(bool condition, Flags flag) => condition ? flag : Flags.None;
    }

    public void OnReplayDeserialize(ReplayState state) => OnReplayDeserialize(state, simulate: false, ignoreUpdate: false);

    /// <param name="state">What was written for the object.</param>
    /// <param name="simulate">Only what happened is of interest, not how things stood.</param>
    /// <param name="ignoreUpdate">Only how things stood is of interest, not what happened.</param>
    public void OnReplayDeserialize(ReplayState state, bool simulate, bool ignoreUpdate)
    {
        // Whoever hears of something may begin another replay, while this one still has more to tell.
        var recorded = reader ?? new ReplayObjectFormatter();
        reader = null;
        try
        {
            recorded.OnReplayDeserialize(state, simulate);
            RestoreComponents(recorded);
            if (!ignoreUpdate) Repeat(recorded);
        }
        finally
        {
            reader = recorded;
        }
    }

    /// <summary>Notes the value that a variable of one of the behaviours has now.</summary>
    public void RecordReplayVariable(ReplayIdentity sender, ReplayVariable variable)
    {
        if (!sender.IsValid) return;
        try
        {
            waitingVariables.Add(ReplayVariableData.Of(sender, variable));
        }
        catch (Exception error)
        {
            Log.Error($"'{variable.Name}' of {variable.Behaviour} could not be recorded: {error.Message}", this);
        }
    }

    /// <summary>Notes that something happened to one of the behaviours.</summary>
    public void RecordReplayEvent(ReplayIdentity sender, ushort eventID, ReplayState? eventData = null)
    {
        if (!sender.IsValid || !IsRecording || !CanWrite(new ReplayEventData(sender, eventID, eventData).OnReplaySerialize)) return;
        foreach (var waiting in happenings)
            if (waiting.Recording.IsRecording) waiting.Events.Add(new ReplayEventData(sender, eventID, eventData?.Copy()));
    }

    /// <summary>Lets a method of one of the behaviours be called in the replay, and not now.</summary>
    public void Call(ReplayIdentity sender, MethodInfo method, params object?[] arguments)
    {
        if (!sender.IsValid || !IsRecording || !ReplayMethods.CheckMethodRecordable(method, arguments)
            || !CanWrite(new ReplayMethodData(sender, method, arguments).OnReplaySerialize)) return;
        foreach (var waiting in happenings)
            if (waiting.Recording.IsRecording) waiting.Methods.Add(new ReplayMethodData(sender, method, arguments));
    }

    private void RestoreComponents(ReplayObjectFormatter recorded)
    {
        foreach (var component in recorded.ComponentStates)
        {
            if (component.ComponentStateData.Size == 0 || GetReplayBehaviour(component.BehaviourIdentity) is not ReplayRecordableBehaviour recorder) continue;
            component.ComponentStateData.PrepareForRead();
            try
            {
                recorder.OnReplayDeserialize(component.ComponentStateData);
            }
            catch (Exception error)
            {
                // A damaged motion must not keep a player from his place.
                Log.Warn($"What was recorded for {recorder} can't be used: {error.Message}", recorder);
                continue;
            }

            if (recorder.IsInMoment) continue;
            // The first state of a moment: what the recorder knew before lies elsewhere in the recording, or in another.
            recorder.OnReplayReset();
            recorder.IsInMoment = true;
        }
    }

    /// <summary>Lets everything happen again that did.</summary>
    private void Repeat(ReplayObjectFormatter recorded)
    {
        foreach (var variable in recorded.VariableStates) variable.ResolveAndDeserializeVariable(this);
        foreach (var happened in recorded.EventStates)
        {
            var about = happened.EventState ?? ReplayState.Pool.GetReusable();
            about.PrepareForRead();
            Tell(happened.BehaviourIdentity, static (behaviour, it) => behaviour.SendReplayEvent(it.EventID, it.about), (happened.EventID, about));
            if (!happened.HasEventState) about.Dispose();
        }

        foreach (var call in recorded.MethodStates)
            Tell(call.BehaviourIdentity, static (behaviour, call) => call.TargetMethod.Invoke(behaviour, call.MethodArguments), call);
    }

    private void Tell<T>(ReplayIdentity identity, Action<ReplayBehaviour, T> what, T about)
    {
        if (GetReplayBehaviour(identity) is { } behaviour) ReplayBehaviour.Invoke([behaviour], what, about);
    }

    /// <summary>What is too long, or of another kind than it should be, is left out now: at the next snapshot it would end the whole recording.</summary>
    private bool CanWrite(Action<ReplayState> write)
    {
        var trial = ReplayState.Pool.GetReusable();
        try
        {
            write(trial);
            return true;
        }
        catch (Exception error)
        {
            Log.Error($"Something that happened on {this} could not be recorded: {error.Message}", this);
            return false;
        }
        finally
        {
            trial.Dispose();
        }
    }
}
