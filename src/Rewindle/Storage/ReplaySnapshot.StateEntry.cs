using Rewindle.Formatters;

namespace Rewindle.Storage;

public sealed partial class ReplaySnapshot
{
    /// <summary>What a snapshot keeps for one identity. Read by names, it is what the object's formatter makes of it.</summary>
    public record struct ReplayStateEntry(IReplaySnapshotStorable? Stored) : IReplayTokenSerializeProvider
    {
        /// <summary>The one formatter that all objects share, filled from the state; none where only a pointer stands.</summary>
        public object? SerializeTarget
        {
            readonly get
            {
                if (Stored is not ReplayState state) return null;
                var formatter = ReplayFormatter.GetFormatterOfType<ReplayObjectFormatter>();
                state.PrepareForRead();
                formatter.OnReplayDeserialize(state);
                return formatter;
            }
            set
            {
                if (value is not ReplayObjectFormatter formatter)
                    throw new InvalidOperationException("Token serialize provider must be of type ReplayObjectFormatter");
                if (Stored is not ReplayState state) Stored = state = ReplayState.Pool.GetReusable();
                state.Clear();
                formatter.OnReplaySerialize(state);
            }
        }
    }
}
