using System.Numerics;

namespace Whistlemark.Engine.Animation;

/// <summary>
/// Moves a person: follows an <see cref="AnimatorController"/> and poses the skeleton. Wishes (a state, a parameter, a
/// trigger) take effect at the next step; until then everything reads as it was.
/// </summary>
public sealed class Animator : Component
{
    /// <summary>Steps for which a body that was drawn is posed in any case, so that pictures can fall between two steps.</summary>
    private const int StepsWatched = 10;

    private static readonly PoseMix mix = new();
    private readonly float[] pose = new float[Channels.Count];
    private readonly StandingFeet feet = new();
    private readonly LimbGoal[] goals = new LimbGoal[(int)Limb.RightHand + 1];
    private Action? reaching;
    private AnimatorController? controller;
    private ParameterValues? parameters;
    private LayerPlayback[] layers = [];
    private PosedBody? body;
    private int watchedAt = int.MinValue / 2;
    private bool isPosed;
    private bool hasPrevious;

    /// <summary>
    /// Raised once the motion has been posed, for whoever wants limbs to end elsewhere: read and write the goals then.
    /// </summary>
    public event Action? Reaching
    {
        add => reaching += value;
        remove
        {
            reaching -= value;
            // Whoever asks later where his limbs are led, such as a recording, would still find the last place.
            if (reaching is null) Array.Clear(goals);
        }
    }

    /// <summary>What this person can do. Others with the same controller share it.</summary>
    public AnimatorController? Controller
    {
        get => controller;
        set
        {
            if (controller == value) return;
            controller = value;
            controller?.MakeReady();
            Rebind();
        }
    }

    /// <summary>How fast everything plays; at 0 only what is asked for by <see cref="Play(int, int, float)"/> is shown.</summary>
    public float Speed { get; set; } = 1f;

    /// <summary>Each <see cref="Bone"/> after the last step, from the bone's own space to that of the object.</summary>
    public ReadOnlySpan<Matrix4x4> BoneMatrices
    {
        get
        {
            PoseIfDue();
            return Body.Bones;
        }
    }

    public IReadOnlyList<AnimatorParameter> Parameters => controller?.Parameters ?? [];

    public int LayerCount => layers.Length;

    private PosedBody Body => body ??= new PosedBody(Transform, PoseIfDue);

    /// <summary>Back to the first states, with every parameter at 0 and every layer at its own weight.</summary>
    public void Rebind()
    {
        parameters = controller is null ? null : new ParameterValues(controller);
        EnterFirstStates();
    }

    /// <summary>Carries out what was asked for and plays on by some seconds, which may be none.</summary>
    public void Evaluate(float seconds)
    {
        hasPrevious = isPosed;
        if (isPosed) Body.KeepPrevious();
        isPosed = false;
        // A body that stands still in time, as in a replay, may be moved about without taking steps.
        if (Speed != 0f) parameters?.Measure(Transform, seconds);
        float played = seconds * Speed;
        parameters?.Advance(played);
        foreach (var layer in layers) layer.Advance(played);
        // Posing is most of the work, and most poses of a match without a window are never asked for.
        bool isWatched = GameTime.Frame - watchedAt < StepsWatched;
        if (isWatched || reaching is not null) PoseIfDue();
        else body?.NoteMotion();
        if (isWatched) feet.Follow(Body.Bones, goals, Transform, seconds);
        else feet.Forget();
    }

    /// <summary>The <see cref="BoneMatrices"/> for a picture some share of the way from the step before, with feet that don't slip.</summary>
    public void Draw(Span<Matrix4x4> bones, float share)
    {
        watchedAt = GameTime.Frame;
        BoneMatrices.CopyTo(bones);
        if (hasPrevious && share < 1f)
            for (int i = 0; i < bones.Length; i++) bones[i] = Matrix4x4.Lerp(Body.Previous[i], bones[i], share);
        feet.Lead(bones, Transform, share);
    }

    public bool HasParameter(string name, ParameterType type) => IndexOf(name, type) >= 0;

    /// <summary>0 when there is no such float.</summary>
    public float GetFloat(string name) => Get(name, ParameterType.Float);

    public bool GetBool(string name) => Get(name, ParameterType.Bool) != 0f;

    /// <summary>Whether the trigger has been pulled and not yet been used up.</summary>
    public bool GetTrigger(string name) => Get(name, ParameterType.Trigger) != 0f;

    /// <summary>Setting a parameter that the controller lacks does nothing; so do the other setters.</summary>
    public void SetFloat(string name, float value) => Set(name, ParameterType.Float, value);

    public void SetBool(string name, bool value) => Set(name, ParameterType.Bool, value ? 1f : 0f);

    public void SetTrigger(string name) => Set(name, ParameterType.Trigger, 1f);

    /// <summary>The value by its place in <see cref="Parameters"/>; bools and triggers are 0 or 1.</summary>
    public float GetValue(int index) => parameters?[index] ?? 0f;

    /// <summary>The value as motions follow it, which lags behind a float that eases.</summary>
    public float GetEasedValue(int index) => parameters?.Eased(index) ?? 0f;

    public void SetValue(int index, float value)
    {
        if (parameters is not null) parameters[index] = value;
    }

    /// <summary>Lets motions follow to a value at once, however it eases.</summary>
    public void SetEasedValue(int index, float value) => parameters?.SetEased(index, value);

    /// <summary>-1 when there is no such layer.</summary>
    public int LayerIndex(string name)
    {
        for (int i = 0; i < layers.Length; i++)
            if (controller!.Layers[i].Name == name) return i;
        return -1;
    }

    public float GetLayerWeight(int layer) => HasLayer(layer) ? layers[layer].Weight : 0f;

    public void SetLayerWeight(int layer, float weight)
    {
        if (HasLayer(layer)) layers[layer].Weight = Scalars.Clamp01(weight);
    }

    /// <summary>Whether the layer has a state of that hash, be it of the short name or of the full path.</summary>
    public bool HasState(int layer, int hash) => FindState(layer, hash) is not null;

    /// <summary>Whether the layer has a state of that name, written "Jump" or "Base Layer.Jump".</summary>
    public bool HasState(int layer, string name) => HasState(layer, NameHash.Of(name));

    public StateInfo CurrentState(int layer = 0) => HasLayer(layer) ? layers[layer].Current : default;

    /// <summary>The state that is taking over; it exists only during a fade, at whose end it becomes the current one.</summary>
    public StateInfo NextState(int layer = 0) => HasLayer(layer) ? layers[layer].Next : default;

    public bool IsInTransition(int layer = 0) => HasLayer(layer) && layers[layer].IsFading;

    /// <summary>What the body shows on a layer now, fades and eased weights included.</summary>
    public LayerMoment GetMoment(int layer) => HasLayer(layer) ? layers[layer].Moment : default;

    /// <summary>Shows a moment again, from the next step on. With a <see cref="Speed"/> of 0 the body stays in it.</summary>
    public void SetMoment(int layer, in LayerMoment moment)
    {
        if (HasLayer(layer)) layers[layer].Moment = moment;
    }

    /// <summary>Shows a state at once from a place in it, 0..1. Nothing happens when the layer has no such state.</summary>
    public void Play(int hash, int layer = 0, float normalizedTime = 0f) => CrossFade(hash, 0f, layer, normalizedTime);

    public void Play(string state, int layer = 0, float normalizedTime = 0f) => Play(NameHash.Of(state), layer, normalizedTime);

    /// <summary>Lets a state take over within some seconds.</summary>
    public void CrossFade(int hash, float seconds, int layer = 0, float normalizedTime = 0f)
    {
        if (FindState(layer, hash) is { } state) layers[layer].Ask(state, seconds, normalizedTime);
    }

    public void CrossFade(string state, float seconds, int layer = 0, float normalizedTime = 0f) =>
        CrossFade(NameHash.Of(state), seconds, layer, normalizedTime);

    /// <summary>
    /// An object that follows a bone from now on, to hang things on or to measure from. The hands' y runs along the
    /// fingers and their x out of the palm.
    /// </summary>
    public Transform BoneTransform(Bone bone)
    {
        PoseIfDue();
        return Body.Follower(bone);
    }

    /// <summary>Where a limb is to end; with no weight, where the motion takes it.</summary>
    public LimbGoal GetGoal(Limb limb) => goals[(int)limb];

    /// <summary>Holds for the pose that is being made.</summary>
    public void SetGoal(Limb limb, in LimbGoal goal) => goals[(int)limb] = goal;

    public void ReadPose(HumanPose into)
    {
        PoseIfDue();
        (into.Position, into.Rotation) = Body.Hips;
        pose.AsSpan((int)Channel.bend).CopyTo(into.Muscles);
    }

    /// <summary>Shows a pose until the next step makes another.</summary>
    public void ShowPose(HumanPose shown)
    {
        isPosed = true;
        hasPrevious = false;
        shown.Muscles.CopyTo(pose, (int)Channel.bend);
        Body.Pose(pose, shown.Position, shown.Rotation);
    }

    protected internal override void OnCreate()
    {
        // Only now is it known who this is, and with it where his loops begin.
        EnterFirstStates();
    }

    protected internal override void OnEnable() => AnimationWorld.Join(this);

    protected internal override void OnDisable()
    {
        AnimationWorld.Leave(this);
        // Who stands still must not tremble between his last two steps.
        hasPrevious = false;
    }

    private void EnterFirstStates()
    {
        layers = controller is null ? [] : new LayerPlayback[controller.Layers.Count];
        for (int i = 0; i < layers.Length; i++)
            layers[i] = new LayerPlayback(controller!.Layers[i], parameters!, OwnPlace());
        isPosed = hasPrevious = false;
    }

    private void PoseIfDue()
    {
        if (isPosed) return;
        isPosed = true;
        Array.Clear(pose);
        if (layers.Length > 0) layers[0].Pose(pose, mix, isFirst: true);
        Span<float> unlayered = stackalloc float[Channels.Count];
        pose.CopyTo(unlayered);
        for (int i = 1; i < layers.Length; i++) layers[i].Pose(pose, mix, isFirst: false);
        // A leg that kicks on the run neither brings the body down to its knees nor throws it up.
        if (!unlayered[(int)Channel.lLf..].SequenceEqual(pose.AsSpan((int)Channel.lLf)))
            pose[(int)Channel.air] += Body.HeightOf(unlayered) - Body.HeightOf(pose);
        Body.Pose(pose);
        if (reaching is not null) Reach();
    }

    private void Reach()
    {
        for (var limb = Limb.LeftFoot; limb <= Limb.RightHand; limb++) goals[(int)limb] = Body.EndOf(limb);
        reaching?.Invoke();
        for (var limb = Limb.LeftFoot; limb <= Limb.RightHand; limb++)
            if (goals[(int)limb] is { PositionWeight: > 0f } or { RotationWeight: > 0f }) Body.Reach(limb, goals[(int)limb]);
    }

    /// <summary>A place in loops that differs between people but not between runs of the same match.</summary>
    private float OwnPlace()
    {
        uint sum = 0;
        for (var place = Owner?.Transform; place is not null; place = place.Parent) sum = sum * 31 + (uint)NameHash.Of(place.Owner.Name);
        return sum / (float)uint.MaxValue;
    }

    private int IndexOf(string name, ParameterType type) => controller?.IndexOf(name, type) ?? -1;

    private float Get(string name, ParameterType type) => IndexOf(name, type) is >= 0 and var index ? parameters![index] : 0f;

    private void Set(string name, ParameterType type, float value)
    {
        if (IndexOf(name, type) is >= 0 and var index) parameters![index] = value;
    }

    private bool HasLayer(int layer) => (uint)layer < (uint)layers.Length;

    private AnimatorState? FindState(int layer, int hash) => HasLayer(layer) ? controller!.Layers[layer].Find(hash) : null;
}
