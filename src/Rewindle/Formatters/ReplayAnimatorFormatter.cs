/*
 * Holds a snapshot of an animator and turns it into recorded data and back. UpdateFromAnimator
 * fills it from a body, OnReplaySerialize and OnReplayDeserialize write and read it, and
 * SyncAnimator puts layers and parameters on a body again. The data carries no names or marks
 * between values, so both directions must go through them in exactly the same order, beginning
 * with the flags that decide what follows. Blends form an optional block at the very end, which
 * the reader recognises only by data being left.
 */
using Whistlemark.Engine.Animation;
using Flags = Rewindle.Formatters.ReplayAnimatorFormatter.ReplayAnimatorSerializeFlags;

namespace Rewindle.Formatters;

/// <summary>What is recorded of limbs that the game leads somewhere.</summary>
[Flags]
public enum ReplayIKFlags
{
    None = 0,
    /// <summary>
    /// These values are tied to GetSerializeFlags, which shifts them left by three: 2, 4 and 8
    /// become the 16, 32 and 64 of IKPosition, IKRotation and IKWeights. Renumbering either side
    /// alone breaks the match.
    /// </summary>
    Position = 2,
    Rotation = 4,
    Weights = 8,
}

/// <summary>What a body does: the state of each layer and the values that steer them.</summary>
public sealed class ReplayAnimatorFormatter : ReplayFormatter
{
    /// <summary>
    /// Written as one byte at the head of each snapshot. All of its values are part of the recorded
    /// format, so renumbering them would make existing recordings read wrongly.
    /// </summary>
    [Flags]
    public enum ReplayAnimatorSerializeFlags : byte
    {
        MainState = 2,
        SubStates = 4,
        Parameters = 8,
        IKPosition = 16,
        IKRotation = 32,
        IKWeights = 64,
        LowPrecision = 128,
    }

    /// <summary>A fade that takes no time has no share that is over.</summary>
    private const float LeastFade = 0.001f;

    [ReplayTokenSerialize("Flags")]
    public Flags SerializeFlags { get; private set; }

    /// <summary>One for each layer.</summary>
    [ReplayTokenSerialize("States")]
    public List<LayerMoment> States { get; } = [];

    [ReplayTokenSerialize("Parameters")]
    public List<ReplayAnimatorParameter> Parameters { get; } = [];

    /// <summary>Where the limbs were led, by <see cref="Limb"/>.</summary>
    [ReplayTokenSerialize("IK Targets")]
    public LimbGoal[] IKTargets { get; } = new LimbGoal[4];

    /// <summary>The state of the first layer.</summary>
    public LayerMoment MainState
    {
        // Without layers this gives a default moment instead of failing, and setting it then adds
        // the first layer.
        get => States.Count > 0 ? States[0] : default;
        set
        {
            if (States.Count == 0) States.Add(value);
            else States[0] = value;
        }
    }

    public bool ReplayParameters { get => Has(Flags.Parameters); set => Set(Flags.Parameters, value); }

    public bool LowPrecision { get => Has(Flags.LowPrecision); set => Set(Flags.LowPrecision, value); }

    /// <summary>
    /// With parameters, half precision and limb positions the result is 2 + 4 + 8 + 16 + 128 = 158.
    /// </summary>
    public static Flags GetSerializeFlags(bool recordParameters, RecordPrecision precision, ReplayIKFlags limbs = ReplayIKFlags.None) =>
        Flags.MainState | Flags.SubStates
        | (recordParameters ? Flags.Parameters : 0)
        | (Flags)((int)limbs << 3)
        | (precision == RecordPrecision.HalfPrecision16Bit ? Flags.LowPrecision : 0);

    /// <param name="animator">Who is recorded.</param>
    /// <param name="flags">What is recorded.</param>
    /// <param name="conditions">Also the parameters that are no floats.</param>
    public void UpdateFromAnimator(Animator animator, Flags flags, bool conditions = true)
    {
        // Comes first, because ReplayParameters below is read from these flags.
        SerializeFlags = flags;
        States.Clear();
        Parameters.Clear();
        // A layer is known only by its place in the list, so every layer is added, in order, and
        // SyncAnimator sets it by the same index.
        for (int layer = 0; layer < animator.LayerCount; layer++) States.Add(animator.GetMoment(layer));
        // Goals are fetched whatever the flags say; the flags decide only which of them are
        // written.
        UpdateIKFromAnimator(animator);
        if (!ReplayParameters) return;
        var all = animator.Parameters;
        for (int i = 0; i < all.Count; i++)
        {
            var parameter = all[i];
            // The index still counts through all of the animator's parameters, since the values
            // are fetched by it. It does not match the place in Parameters once something has been
            // skipped.
            if (parameter.Type != ParameterType.Float && !conditions) continue;
            Parameters.Add(new ReplayAnimatorParameter(parameter.NameHash, parameter.Type, animator.GetValue(i), animator.GetEasedValue(i)));
        }
    }

    /// <summary>Where the limbs were led when the body was last posed.</summary>
    public void UpdateIKFromAnimator(Animator animator)
    {
        for (int limb = 0; limb < IKTargets.Length; limb++) IKTargets[limb] = animator.GetGoal((Limb)limb);
    }

    public LimbGoal GetIKTargetInfo(Limb limb) => IKTargets[(int)limb];

    public void SetIKTargetInfo(Limb limb, in LimbGoal target) => IKTargets[(int)limb] = target;

    /// <summary>Lets a body show what the formatter holds. Where limbs are led is asked for with every pose, and not set here.</summary>
    public void SyncAnimator(Animator sync)
    {
        for (int layer = 0; layer < States.Count; layer++) sync.SetMoment(layer, States[layer]);
        // Parameters are found again by name hash and type, not by place, so those left out of the
        // recording do no harm to the order.
        foreach (var parameter in Parameters) parameter.Show(sync, parameter.Value, parameter.Eased);
    }

    public override void OnReplaySerialize(ReplayState state)
    {
        state.Write((byte)SerializeFlags);
        // The count takes one byte, as does that of the parameters, so a snapshot holds at most
        // 255 of each.
        state.Write((byte)States.Count);
        foreach (var layer in States)
        {
            state.Write(layer.State);
            Axes.Write(state, layer.Place, LowPrecision);
        }

        if (ReplayParameters)
        {
            state.Write((byte)Parameters.Count);
            foreach (var parameter in Parameters) parameter.OnReplaySerialize(state, LowPrecision);
        }

        // Limb data is grouped by kind: the positions of all limbs, then all rotations, then all
        // weights. ReadTargets runs through the same three loops.
        foreach (var target in IKTargets)
            if (Has(Flags.IKPosition)) Axes.Write(state, target.Position, Axes.All, LowPrecision);
        foreach (var target in IKTargets)
            if (Has(Flags.IKRotation)) Axes.Write(state, target.Rotation, Axes.All, LowPrecision);
        foreach (var target in IKTargets)
        {
            if (!Has(Flags.IKWeights)) break;
            Axes.Write(state, target.PositionWeight, LowPrecision);
            Axes.Write(state, target.RotationWeight, LowPrecision);
        }

        // Written only if some layer is not at full weight or is changing state, or some float is
        // still easing. No flag tells of the block, so nothing may be written after it: the reader
        // would take that for blends.
        if (States.Exists(static layer => layer.Weight != 1f || layer.NextState != 0) || Parameters.Exists(static parameter => parameter.IsEasing))
            WriteBlends(state);
    }

    public override void OnReplayDeserialize(ReplayState state)
    {
        // LowPrecision and ReplayParameters come from this byte, so nothing else can be read
        // before it.
        SerializeFlags = (Flags)state.ReadByte();
        States.Clear();
        Parameters.Clear();
        // The count is read once, when the loop starts. Arguments are evaluated from left to
        // right, so the state is read before the place, as it was written. Axes.Read throws a
        // FormatException for a value that is not finite or too large, which leaves the snapshot
        // half filled.
        for (int left = state.ReadByte(); left > 0; left--) States.Add(new LayerMoment(state.ReadInt32(), Axes.Read(state, LowPrecision)));
        if (ReplayParameters)
            for (int left = state.ReadByte(); left > 0; left--) Parameters.Add(ReplayAnimatorParameter.Read(state, LowPrecision));
        ReadTargets(state);
        // With nothing left there were no blends, and each parameter keeps an eased value equal to
        // its value.
        if (!state.EndRead) ReadBlends(state);
    }

    /// <summary>
    /// True if any of the given bits is set, which ReadTargets uses to ask for three flags at once.
    /// </summary>
    private bool Has(Flags flag) => (SerializeFlags & flag) != 0;

    private void Set(Flags flag, bool isOn) => SerializeFlags = isOn ? SerializeFlags | flag : SerializeFlags & ~flag;

    private void ReadTargets(ReplayState state)
    {
        // A recording without limbs leaves the targets untouched. Otherwise they are cleared
        // first, so that a kind which was not recorded does not keep values from the snapshot read
        // before.
        if (!Has(Flags.IKPosition | Flags.IKRotation | Flags.IKWeights)) return;
        Array.Clear(IKTargets);
        // By reference, so that the goal in the array is changed and not a copy of it.
        foreach (ref var target in IKTargets.AsSpan())
            if (Has(Flags.IKPosition)) target.Position = Axes.Read(state, Vector3.Zero, Axes.All, LowPrecision);
        foreach (ref var target in IKTargets.AsSpan())
            if (Has(Flags.IKRotation)) target.Rotation = Axes.Read(state, Quaternion.Identity, Axes.All, LowPrecision);
        // The tuple is evaluated from left to right: position weight, then rotation weight, as
        // written.
        foreach (ref var target in IKTargets.AsSpan())
            if (Has(Flags.IKWeights)) (target.PositionWeight, target.RotationWeight) = (Axes.Read(state, LowPrecision), Axes.Read(state, LowPrecision));
    }

    /// <summary>
    /// Layers that show only in part, states that are taking over, and floats that the body still follows. One that just
    /// plays its states has none of them.
    /// </summary>
    private void WriteBlends(ReplayState state)
    {
        // Once the block is there, it covers all layers, also those that do not blend; for these
        // it ends after the weight and a false.
        foreach (var layer in States)
        {
            state.WriteHalf(layer.Weight);
            state.Write(layer.NextState != 0);
            if (layer.NextState == 0) continue;
            state.Write(layer.NextState);
            // The place is kept in full precision whatever LowPrecision says, and ReadBlends reads
            // it so.
            state.Write(layer.NextPlace);
            state.WriteHalf(layer.Fade);
            state.WriteHalf(layer.FadeSeconds);
        }

        foreach (var parameter in Parameters)
            if (parameter.ParameterType == ParameterType.Float) state.WriteHalf(parameter.Eased);
    }

    private void ReadBlends(ReplayState state)
    {
        for (int i = 0; i < States.Count; i++)
        {
            var layer = States[i] with { Weight = Axes.Read(state, half: true) };
            if (state.ReadBool())
            {
                // The initialisers run in the order in which they stand and each reads from the
                // state, so they must not be rearranged. A fade time of 0 is raised to 0.001.
                layer = layer with
                {
                    NextState = state.ReadInt32(),
                    NextPlace = Axes.Read(state, half: false),
                    Fade = Axes.Read(state, half: true),
                    FadeSeconds = MathF.Max(Axes.Read(state, half: true), LeastFade),
                };
            }

            States[i] = layer;
        }

        // Only floats have an eased value in the data; the condition must stay the same as in
        // WriteBlends.
        for (int i = 0; i < Parameters.Count; i++)
            if (Parameters[i].ParameterType == ParameterType.Float) Parameters[i] = Parameters[i] with { Eased = Axes.Read(state, half: true) };
    }
}

/// <summary>A value that steers an animator, as it was set and as the body follows it; bools and triggers are 0 or 1.</summary>
public readonly record struct ReplayAnimatorParameter(int NameHash, ParameterType ParameterType, float Value, float Eased)
{
    internal bool IsEasing => ParameterType == ParameterType.Float && Eased != Value;

    internal static ReplayAnimatorParameter Read(ReplayState state, bool half)
    {
        int nameHash = state.ReadInt32();
        var type = (ParameterType)state.ReadByte();
        // The type decides how much is read, so each case has to match what OnReplaySerialize
        // writes for it. A trigger written as true comes back as 1.
        float value = type switch
        {
            ParameterType.Float => Axes.Read(state, half),
            ParameterType.Int => state.ReadInt32(),
            ParameterType.Bool or ParameterType.Trigger => state.ReadBool() ? 1f : 0f,
            _ => 0f,
        };
        // The eased value starts equal to the value; ReadBlends replaces it if the body was still
        // following.
        return new ReplayAnimatorParameter(nameHash, type, value, value);
    }

    /// <summary>Sets the parameter of an animator, if it has such.</summary>
    internal void Show(Animator animator, float value, float eased)
    {
        // An animator without a controller gives -1 as well, so a parameter that the body lacks is
        // passed over.
        int index = animator.Controller?.IndexOf(NameHash, ParameterType) ?? -1;
        if (index < 0) return;
        animator.SetValue(index, value);
        animator.SetEasedValue(index, eased);
    }

    internal void OnReplaySerialize(ReplayState state, bool half)
    {
        state.Write(NameHash);
        state.Write((byte)ParameterType);
        // Ints are held as floats too, which is exact for whole numbers up to 16,777,216. They are
        // written as ints in either precision.
        if (ParameterType == ParameterType.Float) Axes.Write(state, Value, half);
        else if (ParameterType == ParameterType.Int) state.Write((int)Value);
        else state.Write(Value != 0f);
    }
}
