using Rewindle.Formatters;
using Whistlemark.Engine.Animation;

namespace Rewindle.Recorders;

/// <summary>
/// Records what a body does. In the replay the animator stands still and shows, from snapshot to snapshot, what was
/// recorded.
/// </summary>
public sealed partial class ReplayAnimator : ReplayRecordableBehaviour
{
    private static readonly ReplayAnimatorFormatter formatter = new();

    private readonly List<LayerMoment> targetStates = [];
    private readonly List<ReplayAnimatorParameter> targetParameters = [];
    private readonly List<LayerMoment> lastStates = [];
    private readonly List<ReplayAnimatorParameter> lastParameters = [];
    private readonly List<float> initialValues = [];
    private float initialAnimatorSpeed;

    /// <summary>The animator to record; without one, that of the same object.</summary>
    public Animator? ObservedAnimator { get; set; }

    public bool ReplayParameters { get; set; } = true;

    /// <summary>
    /// Bools, ints and triggers too. They only lead a body from one thing to the next, which a replay does by itself;
    /// without them a recording takes half the room.
    /// </summary>
    public bool ReplayConditions { get; set; } = true;

    public RecordPrecision RecordPrecision { get; set; } = RecordPrecision.FullPrecision32Bit;

    /// <summary>Motions play on between two snapshots; otherwise the body jumps to each of them.</summary>
    public bool Interpolate { get; set; } = true;

    /// <summary>Parameters move between two snapshots.</summary>
    public bool InterpolateParameters { get; set; } = true;

    public override ReplayFormatter Formatter => formatter;

    private Animator? Subject => Observed(ObservedAnimator) is { Controller: not null } animator ? animator : null;

    public override void OnReplaySerialize(ReplayState state)
    {
        if (Subject is not { Enabled: true } animator) return;
        formatter.UpdateFromAnimator(animator, ReplayAnimatorFormatter.GetSerializeFlags(ReplayParameters, RecordPrecision, ReplayIK), ReplayConditions);
        formatter.OnReplaySerialize(state);
    }

    public override void OnReplayDeserialize(ReplayState state)
    {
        OnReplayReset();
        formatter.OnReplayDeserialize(state);
        Take(formatter.States, targetStates);
        Take(formatter.Parameters, targetParameters);
        formatter.IKTargets.CopyTo(targetLimbs, 0);
        if (!Interpolate && Subject is { } animator) formatter.SyncAnimator(animator);
    }

    protected override void OnFirstFrame()
    {
        if (Subject is null)
            Log.Warn($"Replay animator '{this}' will not record or replay because the observed animator has not been assigned or does not "
                + "have a controller assigned", this);
    }

    protected internal override void OnReplayStart()
    {
        if (Subject is not { } animator) return;
        if (ReplayIK != ReplayIKFlags.None) LeadLimbsOf(animator);
        initialAnimatorSpeed = animator.Speed;
        initialValues.Clear();
        for (int i = 0; i < animator.Parameters.Count; i++) initialValues.Add(animator.GetValue(i));
    }

    protected internal override void OnReplayEnd()
    {
        LeadLimbsOf(null);
        if (Subject is not { } animator || initialValues.Count != animator.Parameters.Count) return;
        animator.Speed = initialAnimatorSpeed;
        for (int i = 0; i < initialValues.Count; i++)
        {
            // What wasn't replayed is still the game's, which may have changed it meanwhile.
            if (ReplayConditions || animator.Parameters[i].Type is ParameterType.Float or ParameterType.Trigger) animator.SetValue(i, initialValues[i]);
        }

        initialValues.Clear();
    }

    protected internal override void OnReplayUpdate(float t)
    {
        if (Subject is not { } animator || targetStates.Count == 0) return;
        animator.Enabled = true;
        animator.Speed = 0f;
        t = Scalars.Clamp01(t);
        limbShare = InterpolateIK ? t : 1f;
        if (Interpolate) ShowStates(animator, t);
        ShowParameters(animator, InterpolateParameters ? t : 1f);
    }

    protected internal override void OnReplayReset()
    {
        Take(targetStates, lastStates);
        Take(targetParameters, lastParameters);
        targetLimbs.CopyTo(lastLimbs, 0);
    }

    private static void Take<T>(List<T> from, List<T> into)
    {
        into.Clear();
        into.AddRange(from);
    }

    private void ShowStates(Animator animator, float share)
    {
        for (int i = 0; i < targetStates.Count; i++)
            animator.SetMoment(i, i < lastStates.Count ? Between(lastStates[i], targetStates[i], share) : targetStates[i]);
    }

    private void ShowParameters(Animator animator, float share)
    {
        for (int i = 0; i < targetParameters.Count; i++)
        {
            var target = targetParameters[i];
            bool moves = target.ParameterType == ParameterType.Float && i < lastParameters.Count && lastParameters[i].NameHash == target.NameHash;
            var last = moves ? lastParameters[i] : target;
            target.Show(animator, Scalars.Blend(last.Value, target.Value, share), Scalars.Blend(last.Eased, target.Eased, share));
        }
    }

    /// <summary>What the body showed between two snapshots, as far as they tell.</summary>
    private static LayerMoment Between(in LayerMoment earlier, in LayerMoment later, float share)
    {
        if (share is 0f or 1f) return share == 0f ? earlier : later;
        float weight = Scalars.Blend(earlier.Weight, later.Weight, share);
        if (earlier.State == later.State)
        {
            // The fade begins, goes on, or is absent from both; a state that began anew has no way back to its start.
            float begun = earlier.NextState == later.NextState ? earlier.Fade : 0f;
            float nextPlace = earlier.NextState == later.NextState ? Scalars.Blend(earlier.NextPlace, later.NextPlace, share) : later.NextPlace;
            float place = later.Place < earlier.Place ? later.Place : Scalars.Blend(earlier.Place, later.Place, share);
            return later with { Place = place, Weight = weight, NextPlace = nextPlace, Fade = Scalars.Blend(begun, later.Fade, share) };
        }

        // The state that was taking over has done so; or one has come at once, and fades in over the moment between the two.
        bool wasComing = earlier.NextState == later.State;
        return earlier with
        {
            Weight = weight,
            NextState = later.State,
            NextPlace = wasComing ? Scalars.Blend(earlier.NextPlace, later.Place, share) : later.Place,
            Fade = Scalars.Blend(wasComing ? earlier.Fade : 0f, 1f, share),
            FadeSeconds = wasComing ? earlier.FadeSeconds : 1f,
        };
    }
}
