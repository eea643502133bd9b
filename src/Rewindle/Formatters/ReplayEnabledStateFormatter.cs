/*
 * Carries one on/off value between a scene object or a component and a state; the byte does not
 * tell which of the two it came from, so the reader must know what to sync.
 */
namespace Rewindle.Formatters;

/// <summary>On or off, in one byte.</summary>
public sealed class ReplayEnabledStateFormatter : ReplayFormatter
{
    [ReplayTokenSerialize("Enabled")]
    public bool Enabled { get; set; } = true;

    public void UpdateFromGameObject(SceneObject from) => Enabled = from.ActiveSelf;

    public void UpdateFromBehaviour(Component from) => Enabled = from.Enabled;

    public void SyncGameObject(SceneObject sync) => sync.SetActive(Enabled);

    public void SyncBehaviour(Component sync) => sync.Enabled = Enabled;

    public override void OnReplaySerialize(ReplayState state) => state.Write(Enabled);

    public override void OnReplayDeserialize(ReplayState state) => Enabled = state.ReadBool();
}
