/*
 * Holds the defaults for recording and playback and finds the provider that can make an object
 * from a prefab identity. Load reads the settings from a resource or falls back to a fresh
 * instance. Providers come from two lists, one read with the settings and one filled while the
 * game runs; lookups, the check for duplicates and the making of objects all go through
 * GetPrefabProvider.
 */
using System.Text.Json.Serialization;
using Rewindle.Lifecycle;
using Rewindle.Operations;
using Rewindle.Preparation;
using Whistlemark.Engine.Storage;

namespace Rewindle;

/// <summary>Which objects take part when nobody says so.</summary>
public enum ReplaySceneDiscovery
{
    ActiveScene,
    AllScenes,
}

/// <summary>What recordings and playbacks do unless told otherwise. The options are shared: changing them reaches whatever runs with them.</summary>
public sealed class ReplaySettings
{
    private const string ResourceName = "RewindleSettings";

    /// <summary>
    /// Not part of the settings file: what is added here lasts as long as this instance.
    /// </summary>
    private readonly List<ReplayObjectLifecycleProvider> runtimePrefabProviders = [];

    /// <summary>
    /// JsonInclude lets the reader use the private setter. A property that the file leaves out
    /// keeps the value given here.
    /// </summary>
    [JsonInclude]
    public ReplayRecordOptions RecordOptions { get; private set; } = new();

    [JsonInclude]
    public ReplayPlaybackOptions PlaybackOptions { get; private set; } = new();

    [JsonInclude]
    public ReplaySceneDiscovery SceneDiscovery { get; private set; } = ReplaySceneDiscovery.ActiveScene;

    [JsonInclude]
    public DefaultReplayPreparer DefaultReplayPreparer { get; private set; } = new();

    /// <summary>Those that are always there, named in the settings file by the paths of their templates.</summary>
    [JsonInclude]
    public IReadOnlyList<ReplayObjectResourcesLifecycleProvider> PrefabProviders { get; private set; } = [];

    /// <summary>Those that the running game has added count first.</summary>
    public ReplayObjectLifecycleProvider? GetPrefabProvider(ReplayIdentity prefabIdentity) => prefabIdentity.IsValid
        ? runtimePrefabProviders.Concat(PrefabProviders).FirstOrDefault(provider => provider.ItemPrefabIdentity == prefabIdentity)
        : null;

    public bool HasPrefabProvider(ReplayIdentity prefabIdentity) => GetPrefabProvider(prefabIdentity) is not null;

    /// <summary>
    /// Null if no provider knows the identity, which passes silently, or if the provider makes
    /// nothing, which is logged. An object that was made carries its identity and provider, so it
    /// can be traced back to both.
    /// </summary>
    public ReplayObject? InstantiatePrefabProvider(ReplayIdentity prefabIdentity, Vector3 position, Quaternion rotation)
    {
        if (GetPrefabProvider(prefabIdentity) is not { } provider) return null;
        if (provider.InstantiateReplayInstance(position, rotation) is not { } made)
        {
            Log.Warn($"Prefab provider failed to return an instance of a replay object: {provider}");
            return null;
        }

        (made.PrefabIdentity, made.LifecycleProvider) = (prefabIdentity, provider);
        return made;
    }

    public void AddPrefabProvider(ReplayObjectLifecycleProvider provider)
    {
        ArgumentNullException.ThrowIfNull(provider);
        // The check covers the providers from the settings file as well as those added earlier.
        if (HasPrefabProvider(provider.ItemPrefabIdentity)) throw new InvalidOperationException("A prefab provider with an identical prefab id already exists");
        runtimePrefabProviders.Add(provider);
    }

    public void RemovePrefabProvider(ReplayObjectLifecycleProvider provider)
    {
        ArgumentNullException.ThrowIfNull(provider);
        // A provider that was never added is ignored, and those from the settings file can't be
        // removed here.
        runtimePrefabProviders.Remove(provider);
    }

    /// <summary>
    /// Never gives null: a missing resource, or a text that yields no settings, leads to a warning
    /// and the defaults.
    /// </summary>
    internal static ReplaySettings Load()
    {
        if (Resources.Text(ResourceName) is { } text && Json.Read<ReplaySettings>(text) is { } settings) return settings;
        Log.Warn("Rewindle settings could not be loaded, using defaults!");
        return new ReplaySettings();
    }
}
