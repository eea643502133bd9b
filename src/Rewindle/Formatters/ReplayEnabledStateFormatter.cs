namespace Rewindle.Formatters;

/// <summary>On or off, in one byte.</summary>
public sealed class ReplayEnabledStateFormatter : ReplayFormatter
{
    [ReplayTokenSerialize("Enabled")]
    public bool Enabled { get; set; } = true;

    public override void OnReplaySerialize(ReplayState state) => state.Write(Enabled);

    public override void OnReplayDeserialize(ReplayState state) => Enabled = state.ReadBool();
}
