using System.Numerics;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Navigation;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Players;

namespace Whistlemark.Benches;

/// <summary>
/// A substitute beside the pitch. Shown a red card he gets up and leaves the ground; called back in time, he returns to
/// what he was doing. Switched off once he has come on.
/// </summary>
[RunOrder(MatchOrder.Players)]
public sealed class BenchPlayerExit : Component
{
    private const float Speed = 3f;
    private const string Seated = "Sit On Bench";

    /// <summary>Metres before his seat, where nobody's knees are in his way.</summary>
    private const float BeforeSeat = 0.9f;

    private ITextLabel? label;
    private Animator? animator;
    private LoopRunner? warmUp;
    private Sequence? walk;
    private Before? before;

    /// <summary>Shown red, and not called back.</summary>
    public bool IsExiting { get; private set; }

    /// <summary>Also while he gets up.</summary>
    public bool IsSeated => animator?.CurrentState().Is(Seated) == true;

    public void ApplyRedCardNow()
    {
        Enabled = true;
        if (label.IsAlive()) label.Colour = AIPlayerController.RedCard;
        if (!IsExiting) BeginExit();
    }

    /// <summary>He is to come on.</summary>
    public void LeaveBench()
    {
        before ??= Remember();
        StopSequence(walk);
        Enabled = false;
    }

    /// <summary>Nobody makes room for him after all.</summary>
    public void ReturnToBench()
    {
        Enabled = true;
        if (before is not { } was) return;
        KeepOffThePitch();
        StopSequence(walk);
        walk = StartSequence(Return(was));
    }

    /// <summary>The red card was withdrawn. False when he has gone already, or was never sent off.</summary>
    public bool UndoRedCardAndResumeBench()
    {
        if (!Owner.ActiveInHierarchy || before is not { } was) return false;
        IsExiting = false;
        StopSequence(walk);
        walk = StartSequence(Return(was));
        return true;
    }

    /// <summary>A replay has moved his body; he goes on where he was.</summary>
    public void ReapplyBenchStateAfterReplay()
    {
        if (!IsActiveAndEnabled || walk is { IsDone: false }) return;
        KeepOffThePitch();
        if (warmUp is { Enabled: true }) warmUp.ReapplyBenchLoopAfterReplay();
    }

    protected override void OnCreate()
    {
        label = Owner.Child(TeamSetup.LabelName)?.Get<ITextLabel>();
        animator = Owner.GetInChildren<Animator>(includeInactive: true);
        warmUp = Get<LoopRunner>();
    }

    protected override void OnUpdate()
    {
        if (walk is not { IsDone: false } && IsRed(label)) BeginExit();
    }

    private static bool IsRed(ITextLabel? label) => label.IsAlive() && label.Colour.IsNear(AIPlayerController.RedCard);

    private Before Remember() =>
        new(Transform.Position, Transform.Rotation, warmUp is { Enabled: true }, IsSeated);

    private void BeginExit()
    {
        before ??= Remember();
        IsExiting = true;
        warmUp?.Enabled = false;
        KeepOffThePitch();
        StopSequence(walk);
        walk = StartSequence(Leave());
    }

    private IEnumerator<Wait> Leave()
    {
        animator?.SetBool("isRunning", true);
        if (IsSeated)
        {
            yield return Wait.While(() => IsSeated);
            var aisle = Transform.Position + Transform.Forward * BeforeSeat;
            while (!Stroll.Step(Transform, aisle, Speed, turnRate: 5f, within: 0.1f)) yield return Wait.Frame;
        }

        foreach (string tag in (string[])["exitGate", "OutSidePoint"])
        {
            if (SceneManager.FindByTag(tag) is not { } way) continue;
            while (!Stroll.Step(Transform, way.Transform.Position, Speed, turnRate: 5f, within: 1f)) yield return Wait.Frame;
        }

        Log.Debug($"{label?.Text} tamamen çıktı.", this);
        Owner.SetActive(false);
    }

    private IEnumerator<Wait> Return(Before was)
    {
        animator?.SetBool("isRunning", true);
        var aisle = was.Position + Vector3.Transform(Vector3.UnitZ, was.Rotation) * BeforeSeat;
        bool comesAlong = was.Sat && Vectors.FlatDistance(Transform.Position, was.Position) > BeforeSeat;
        while (comesAlong && !Stroll.Step(Transform, aisle, Speed, turnRate: 8f, within: 0.1f)) yield return Wait.Frame;
        while (!Stroll.Step(Transform, was.Position, Speed, turnRate: 8f, within: 0.05f)) yield return Wait.Frame;
        Transform.SetPose(was.Position, was.Rotation);
        animator?.SetBool("isRunning", false);
        if (was.Sat) animator?.SetTrigger("sitDown");
        if (was.WarmedUp) warmUp?.Enabled = true;
        before = null;
    }

    private void KeepOffThePitch()
    {
        Owner.Get<AIPlayerController>()?.Enabled = false;
        Owner.Get<NavigationAgent>()?.Enabled = false;
        Owner.Get<RigidBody>()?.IsKinematic = true;
    }

    /// <summary>What he was doing when he was called away from it.</summary>
    private readonly record struct Before(Vector3 Position, Quaternion Rotation, bool WarmedUp, bool Sat);
}
