using System.Text;

namespace Rewindle.Storage.Streams;

/// <summary>The forms of a replay that people could read, as names and values. This build neither writes nor reads them, and says so.</summary>
public partial class ReplayStreamStorage
{
    /// <param name="stream">Where the text is or goes.</param>
    /// <param name="replayName">Name of the recording, if it gets one.</param>
    /// <param name="includeOptionalProperties">Also the values that can be worked out from others.</param>
    public static ReplayStreamStorage FromStreamJson(Stream stream, string? replayName = null, bool includeOptionalProperties = false)
    {
        ArgumentNullException.ThrowIfNull(stream);
        throw NoJson();
    }

    /// <summary>The same, packed.</summary>
    public static ReplayStreamStorage FromStreamBson(Stream stream, string? replayName = null, bool includeOptionalProperties = false) =>
        FromStreamJson(stream, replayName, includeOptionalProperties);

    public static ReplayStreamStorage FromJsonString(string json, Encoding? encoding = null)
    {
        if (string.IsNullOrEmpty(json)) throw new ArgumentException("json cannot be null or empty");
        return FromStreamJson(new MemoryStream((encoding ?? Encoding.UTF8).GetBytes(json)));
    }

    public string ToJsonString(Encoding? encoding = null)
    {
        CheckCopyable();
        throw NoJson();
    }

    private protected static NotSupportedException NoJson() => new("JSON support is not enabled in this build");
}
