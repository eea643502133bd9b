namespace Rewindle.Lifecycle;

/// <summary>
/// Makes objects with a function of the game's, which is their template. The game makes them here too: only then
/// does a recording know what they are.
/// </summary>
/// <param name="name">What the template is called.</param>
/// <param name="prefabIdentity">The template's number, the same in every version of the game.</param>
/// <param name="build">Makes an object with its components; the replay object goes on it before the recorders.</param>
/// <param name="allowPooling">Objects are switched off and used again instead of being destroyed.</param>
public sealed class ReplayObjectDefaultLifecycleProvider(string name, ReplayIdentity prefabIdentity, Func<ReplayObject> build, bool allowPooling = true)
    : ReplayObjectLifecycleProvider
{
    private readonly ReplayObjectPool pool = new(build);

    public override string ItemName => name;

    public override ReplayIdentity ItemPrefabIdentity => prefabIdentity;

    public override ReplayObject InstantiateReplayInstance(Vector3 position, Quaternion rotation)
    {
        var instance = allowPooling ? pool.Get() : build();
        instance.PrefabIdentity = prefabIdentity;
        instance.LifecycleProvider = this;
        instance.Transform.SetPose(position, rotation);
        return instance;
    }

    public override void DestroyReplayInstance(ReplayObject replayInstance)
    {
        if (allowPooling) pool.Release(replayInstance);
        else replayInstance.Owner.Destroy();
    }
}
