using Rewindle.Operations;
using Rewindle.Records;

namespace Rewindle;

/// <summary>
/// A component that takes part in recordings and replays. Override the notifications that are needed; a class with
/// a creation step of its own calls that of its base.
/// </summary>
public abstract partial class ReplayBehaviour : Component
{
    private ReplayIdentityClaim identity;
    private List<ReplayVariable>? variables;
    private bool awakeCalled;

    /// <summary>The replay object that manages this behaviour: the nearest on its own object or above it.</summary>
    public ReplayObject? ReplayObject { get; private set; }

    /// <summary>Number of the behaviour in recordings.</summary>
    public ReplayIdentity ReplayIdentity
    {
        get => identity.Identity;
        set => identity.Assign(value);
    }

    /// <summary>
    /// Kept once for the whole recording. As long as that is played, it holds again what was in it when the recording ended;
    /// another state given meanwhile is for the next one.
    /// </summary>
    public ReplayState ReplayPersistentData
    {
        get
        {
            if (RecordedPersistentData is { } recorded) return recorded;
            if (LivePersistentData is null) CheckAwakeCalled();
            return LivePersistentData ??= ReplayState.Pool.GetReusable();
        }

        set => LivePersistentData = value;
    }

    public bool HasPersistentData => (RecordedPersistentData ?? LivePersistentData) is { Size: > 0 };

    public bool IsRecording => ReplayObject is { IsRecording: true };

    public bool IsRecordingPaused => ReplayObject is { IsRecordingPaused: true };

    public bool IsRecordingOrPaused => ReplayObject is { IsRecordingOrPaused: true };

    public bool IsReplaying => ReplayObject is { IsReplaying: true };

    public bool IsPlaybackPaused => ReplayObject is { IsPlaybackPaused: true };

    public bool IsReplayingOrPaused => ReplayObject is { IsReplayingOrPaused: true };

    public float PlaybackTime => Playback?.PlaybackTime ?? 0f;

    public float PlaybackTimeNormalized => Playback?.PlaybackTimeNormalized ?? 0f;

    public float PlaybackTimeScale => Playback?.PlaybackTimeScale ?? 1f;

    public PlaybackDirection PlaybackDirection => Playback?.PlaybackDirection ?? PlaybackDirection.Forward;

    /// <summary>The fields marked with <see cref="ReplayVarAttribute"/>.</summary>
    public List<ReplayVariable> Variables => variables ??= ReplayVariable.FindAll(this);

    public bool HasVariables => Variables.Count > 0;

    internal ReplayState? LivePersistentData { get; private set; }

    internal ReplayState? RecordedPersistentData { get; set; }

    private ReplayPlaybackOperation? Playback => IsReplayingOrPaused ? ReplayObject!.PlaybackOperation : null;

    public void ForceRegenerateIdentity() => identity.Regenerate();

    public ReplayVariable? GetReplayVariable(int fieldOffset)
    {
        foreach (var variable in Variables)
            if (variable.FieldOffset == fieldOffset) return variable;
        return null;
    }

    public void RecordVariable(ReplayVariable variable) => ReplayObject?.RecordReplayVariable(ReplayIdentity, variable);

    /// <summary>Notes something that happened now; the replay tells <see cref="OnReplayEvent"/> of it at the same moment.</summary>
    public void RecordEvent(ushort eventID, ReplayState? eventData = null) => ReplayObject?.RecordReplayEvent(ReplayIdentity, eventID, eventData);

    /// <summary>Calls a method marked with <see cref="ReplayMethodAttribute"/>, now and again in the replay.</summary>
    public void RecordMethodCall(Delegate method, params object?[] arguments)
    {
        ReplayObject?.Call(ReplayIdentity, method.Method, arguments);
        method.DynamicInvoke(arguments);
    }

    public void SendReplayEvent(ushort eventID, ReplayState eventData) => OnReplayEvent(eventID, eventData);

    /// <summary>The nearest replay object here or above; the behaviour's own object becomes one when there is none.</summary>
    public ReplayObject GetManagingObject() => FindManagingObject() ?? Owner.Add<ReplayObject>();

    /// <summary>Raises an error when the behaviour never woke, or hid that from its base.</summary>
    public void CheckAwakeCalled()
    {
        if (!awakeCalled) throw new InvalidOperationException($"{this} has not been created: a class with an OnCreate of its own must call base.OnCreate()");
    }

    protected override void OnCreate()
    {
        awakeCalled = true;
        GetManagingObject().RegisterRuntimeBehaviour(this);
    }

    protected override void OnDestroy()
    {
        ReplayObject?.UnregisterRuntimeBehaviour(this);
        ReleaseIdentity();
    }

    internal void BorrowIdentity(ReplayIdentity recorded) => identity.Borrow(recorded);

    internal void ReleaseIdentity() => identity.Release();

    internal ReplayObject? FindManagingObject() => Owner.GetInParents<ReplayObject>(includeInactive: true);

    internal void JoinReplayObject(ReplayObject managing)
    {
        ReplayObject = managing;
        if (managing.ShouldAssignNewID || !ReplayIdentity.IsValid) identity.Keep();
    }

    internal void SubmitReplayVariables()
    {
        foreach (var variable in Variables) RecordVariable(variable);
    }

    internal void UpdateReplayVariables()
    {
        foreach (var variable in Variables) variable.Interpolate(0f);
    }
}
