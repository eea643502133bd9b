using System.Numerics;
using Whistlemark.Benches;
using Whistlemark.Engine.Animation;

namespace Whistlemark.Refereeing;

/// <summary>One of the medics: runs, turns and treats, as the medical team tells him.</summary>
public sealed class MedicController : Component
{
    private const string Locomotion = "MedicLocomotion", Sprays = "Heal Dropping";

    /// <summary>Seconds from his knees to his feet.</summary>
    private const float Rising = 0.45f;

    private Animator animator = null!;
    private (Vector3 Position, Quaternion Rotation) start;
    private bool isStopped;

    /// <summary>In his hand while he uses it.</summary>
    public required SceneObject Spray { get; init; }

    /// <summary>Metres a second.</summary>
    public float moveSpeed = 3.2f;

    /// <summary>Metres that count as there.</summary>
    public float stoppingDistance = 0.2f;

    /// <summary>Longest wait for a treatment to begin, and for its end.</summary>
    public float stateEnterTimeout = 1.5f, maximumStateDuration = 10f;

    public IEnumerator<Wait> MoveTo(Vector3 destination)
    {
        if (!animator.CurrentState().Is(Locomotion))
        {
            StandUp();
            yield return Wait.Seconds(Rising);
        }

        animator.SetFloat("MoveSpeed", 1f);
        isStopped = false;
        while (!isStopped && !Stroll.Step(Transform, destination, moveSpeed, turnRate: 8f, stoppingDistance)) yield return Wait.Frame;
        animator.SetFloat("MoveSpeed", 0f);
    }

    /// <summary>He stays where he is, wherever he was sent.</summary>
    public void StopMovement()
    {
        isStopped = true;
        animator.SetFloat("MoveSpeed", 0f);
    }

    /// <summary>Back to where he stood at first, without a step.</summary>
    public void ResetToStart()
    {
        StopMovement();
        Transform.SetPose(start.Position, start.Rotation);
        StandUp();
    }

    public IEnumerator<Wait> FaceTowards(Vector3 place, float seconds)
    {
        var (from, way) = (Transform.Rotation, (place - Transform.Position).Flat());
        if (way.LengthSquared() < 0.0001f) yield break;
        for (float time = 0f; time < seconds; time += GameTime.Delta)
        {
            Transform.Rotation = Rotations.Blend(from, Rotations.Look(way), time / seconds);
            yield return Wait.Frame;
        }
    }

    /// <summary>The whole treatment, step by step for as long as it is needed.</summary>
    public IEnumerator<Wait> PlayPrimaryTreatmentSequence(Func<bool>? isNeeded = null)
    {
        StopMovement();
        foreach (string step in (string[])["Kneeling Down", "Holding Down", Sprays])
        {
            if (isNeeded?.Invoke() == false) break;
            Spray.SetActive(step == Sprays);
            yield return Wait.For(StartSequence(PlayStateAndWait(step, isNeeded)));
        }

        Spray.SetActive(false);
    }

    /// <summary>Kneels beside the other one.</summary>
    public IEnumerator<Wait> PlaySupportTreatmentHold(Func<bool>? shouldKeepHolding = null)
    {
        StopMovement();
        yield return Wait.For(StartSequence(PlayStateAndWait("Kneeling Down")));
        while (shouldKeepHolding?.Invoke() == true) yield return Wait.Frame;
    }

    /// <summary>Plays one step of the treatment to its end, or until nobody needs it any more.</summary>
    public IEnumerator<Wait> PlayStateAndWait(string state, Func<bool>? isNeeded = null)
    {
        if (!animator.HasState(0, state))
        {
            Log.Warn($"[{Name}] Animator state bulunamadı: '{state}'.", this);
            yield break;
        }

        animator.SetTrigger("Play" + state.Replace(" ", ""));
        double began = GameTime.Now;
        while (!animator.CurrentState().Is(state) && GameTime.Now < began + stateEnterTimeout) yield return Wait.Frame;
        if (!animator.CurrentState().Is(state)) animator.Play(state);
        yield return Wait.Frame;
        began = GameTime.Now;
        while (animator.CurrentState() is var now && now.Is(state) && now.NormalizedTime < 0.98f && GameTime.Now < began + maximumStateDuration
            && isNeeded?.Invoke() != false)
            yield return Wait.Frame;
    }

    public void StandUp() => animator.CrossFade(Locomotion, Rising);

    protected override void OnCreate()
    {
        animator = Owner.GetInChildren<Animator>(includeInactive: true)!;
        start = (Transform.Position, Transform.Rotation);
        Spray.SetActive(false);
    }
}
