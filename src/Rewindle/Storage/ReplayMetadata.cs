using System.Reflection;
using System.Text.Json;

namespace Rewindle.Storage;

/// <summary>Says of a recording what it shows and where it comes from.</summary>
public partial class ReplayMetadata : IReplayStreamSerialize, IReplayTokenSerialize
{
    /// <summary>The only classes that a file can ask for, whatever name stands in it.</summary>
    private static readonly Dictionary<string, Func<ReplayMetadata>> kinds = new() { [typeof(ReplayMetadata).FullName!] = static () => new ReplayMetadata() };

    /// <summary>A place, such as that of a goal, consists of fields.</summary>
    private static readonly JsonSerializerOptions options = new() { IncludeFields = true };

    public ReplayMetadata() { }

    public ReplayMetadata(string? replayName)
    {
        if (!string.IsNullOrEmpty(replayName)) ReplayName = replayName;
    }

    [ReplayTokenSerialize("replayName")]
    public string ReplayName { get; set; } = "Untitled";

    [ReplayTokenSerialize("sceneId")]
    public int SceneId { get; protected set; } = -1;

    [ReplayTokenSerialize("sceneName")]
    public string SceneName { get; protected set; } = "";

    [ReplayTokenSerialize("scenePath")]
    public string ScenePath { get; protected set; } = "";

    [ReplayTokenSerialize("appName")]
    public string AppName { get; set; } = "";

    [ReplayTokenSerialize("developerName")]
    public string DeveloperName { get; set; } = "";

    [ReplayTokenSerialize("userName")]
    public string UserName { get; set; } = "";

    public string TypeName => GetType().FullName!;

    /// <summary>
    /// Makes a metadata class of the game's own known, so that files which hold it can be read. They hold its public fields,
    /// and whatever else is marked with <see cref="ReplayTokenSerializeAttribute"/>.
    /// </summary>
    public static void Register<T>() where T : ReplayMetadata, new() => kinds[typeof(T).FullName!] = static () => new T();

    /// <summary>A new record of a known class; none for any other name.</summary>
    public static ReplayMetadata? CreateFromType(string typeName) => kinds.GetValueOrDefault(typeName)?.Invoke();

    /// <summary>Fills in what is still empty, from the active scene, the app and the computer's user.</summary>
    public void UpdateMetadata()
    {
        UpdateSceneMetadata(SceneManager.Active);
        var app = Assembly.GetEntryAssembly();
        if (AppName == "") AppName = app?.GetCustomAttribute<AssemblyProductAttribute>()?.Product ?? "";
        if (DeveloperName == "") DeveloperName = app?.GetCustomAttribute<AssemblyCompanyAttribute>()?.Company ?? "";
        if (UserName == "") UserName = Environment.UserName;
    }

    public void UpdateSceneMetadata(Scene scene)
    {
        if (SceneId == -1) SceneId = scene.Definition.Index;
        if (SceneName == "") SceneName = scene.Name;
        if (ScenePath == "") ScenePath = scene.Definition.Path;
    }

    public bool CopyTo(ReplayMetadata destination)
    {
        ArgumentNullException.ThrowIfNull(destination);
        destination.ReadJson(WriteJson());
        return true;
    }

    internal byte[] WriteJson() =>
        JsonSerializer.SerializeToUtf8Bytes(Members().ToDictionary(token => token.Identifier!, token => token.FetchValue(this)), options);

    /// <summary>Takes over the values that are there and keeps the others.</summary>
    internal void ReadJson(ReadOnlySpan<byte> text)
    {
        var members = JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(text) ?? [];
        foreach (var token in Members())
        {
            if (members.TryGetValue(token.Identifier!, out var value) && value.Deserialize(token.ValueType!, options) is { } known) token.StoreValue(this, known);
        }
    }

    private IEnumerable<ReplayToken> Members()
    {
        var fields = GetType().GetFields(BindingFlags.Instance | BindingFlags.Public);
        return ReplayToken.Tokenize(GetType()).UnionBy(fields.Select(static field => ReplayToken.Create(field)), static token => token.Identifier);
    }
}
