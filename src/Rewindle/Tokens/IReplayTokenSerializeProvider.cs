namespace Rewindle.Tokens;

/// <summary>Something that isn't told by its own members but by those of another record, which it can give and take over.</summary>
public interface IReplayTokenSerializeProvider
{
    object? SerializeTarget { get; set; }
}
