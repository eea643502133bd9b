namespace Rewindle.Tokens;

/// <summary>A record whose marked members can be listed by name.</summary>
public interface IReplayTokenSerialize
{
    IEnumerable<ReplayToken> GetSerializeTokens(bool includeOptional = false) =>
        ReplayToken.Tokenize(GetType()).Where(token => includeOptional || !token.IsOptional);
}

/// <summary>Marks a member as a token, under a name of its own or that of the member.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class ReplayTokenSerializeAttribute(string? overrideName = null, bool isOptional = false) : Attribute
{
    public string? OverrideName { get; } = overrideName;

    public bool IsOptional { get; } = isOptional;

    /// <summary>The mark's own name, or else that of the member.</summary>
    public string GetSerializeName(string fallback) => string.IsNullOrEmpty(OverrideName) ? fallback : OverrideName;
}
