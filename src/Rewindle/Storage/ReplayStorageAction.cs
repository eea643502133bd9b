namespace Rewindle.Storage;

/// <summary>What a storage is made ready for.</summary>
public enum ReplayStorageAction
{
    /// <summary>A recording has ended.</summary>
    Commit,

    /// <summary>Everything stored goes.</summary>
    Discard,

    /// <summary>A recording begins.</summary>
    Write,

    /// <summary>A playback or a copy begins.</summary>
    Read,
}
