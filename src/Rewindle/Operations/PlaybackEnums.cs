namespace Rewindle.Operations;

/// <summary>From where a seek counts.</summary>
public enum PlaybackOrigin
{
    Start,
    Current,
    End,
}

public enum PlaybackDirection
{
    Forward,
    Backward,
}

/// <summary>Whether a seek between two snapshots shows what lies between them or the earlier one.</summary>
public enum PlaybackSeekSnap
{
    Smooth,
    SnapToFrame,
}

/// <summary>How the scene stands when a playback is over.</summary>
public enum RestoreSceneMode
{
    /// <summary>As it did before.</summary>
    RestoreState,

    /// <summary>As the playback left it.</summary>
    KeepState,
}
