using System.Numerics;
using Whistlemark.Engine.Physics;
using Whistlemark.Match;
using Whistlemark.Players;

namespace Whistlemark.Refereeing;

/// <summary>
/// Two medics who run to a hurt player, treat him, and go back out of sight. They look after one player at a time. The
/// match clock keeps real time from the call until the player stands at the touchline.
/// </summary>
public sealed class MedicalTeamController : Component
{
    /// <summary>Metres from the tunnel's mouth at which they turn: nearer to it the monitor would be in their way.</summary>
    private const float BeforeTunnel = 4f;

    /// <summary>Seconds by which one runs ahead: where their ways cross they would run through one another.</summary>
    private const float Ahead = 0.5f;

    private Sequence? treatmentRoutine;

    public required MedicController medicLeft { get; init; }

    public required MedicController medicRight { get; init; }

    /// <summary>Where they wait.</summary>
    public required SceneObject outSidePoint { get; init; }

    /// <summary>They come and go through it: straight on they would walk through the stand.</summary>
    public required SceneObject tunnelMouth { get; init; }

    /// <summary>Shown only while they are out.</summary>
    public required SceneObject medicalTeamRoot { get; init; }

    /// <summary>Stands in their way.</summary>
    public SceneObject? varMonitor;

    /// <summary>Metres: between the medics and behind the player, and to the review monitor.</summary>
    public float treatmentSpacing = 1.6f, treatmentBackOffset = 0.5f, outsidePointSpacing = 0.8f, varMonitorAvoidRadius = 2.5f, varMonitorAvoidClearance = 1f;

    public float alignDuration = 0.35f;

    public enum MedicalTeamState
    {
        Inactive = 0,
        RunningToPlayer = 1,
        TreatingPlayer = 2,
        ReturningOutside = 3,
    }

    public MedicalTeamState State { get; private set; }

    public bool IsBusy => State != MedicalTeamState.Inactive;

    /// <summary>Sends them to a player who sits hurt. False while they are out already.</summary>
    public bool RequestTreatment(AIPlayerController player, SceneObject? referee, Action<AIPlayerController> onPlayerWaitingForReentry)
    {
        if (IsBusy) return false;
        medicalTeamRoot.SetActive(true);
        treatmentRoutine = StartSequence(Treat(player, referee, onPlayerWaitingForReentry));
        return treatmentRoutine is not null;
    }

    /// <summary>A point beside the review monitor, if it stands in the way.</summary>
    internal Vector3? FindDetour(Vector3 from, Vector3 to)
    {
        if (!varMonitor.IsAlive()) return null;
        var bounds = varMonitor.GetInChildren<BoxCollider>()?.Bounds;
        var centre = (bounds?.Center ?? varMonitor.Transform.Position).Flat();
        float reach = MathF.Max(varMonitorAvoidRadius, MathF.Max(bounds?.Extents.X ?? 0f, bounds?.Extents.Z ?? 0f)) + varMonitorAvoidClearance;
        var way = (to - from).Flat();
        if (way.LengthSquared() < 0.0001f) return null;
        var nearest = from.Flat() + way * Scalars.Clamp01(Vector3.Dot(centre - from.Flat(), way) / way.LengthSquared());
        if (Vector3.Distance(nearest, centre) > reach) return null;
        var aside = new Vector3(-way.Z, 0f, way.X).NormalizedOrZero() * reach;
        var (one, other) = (centre + aside, centre - aside);
        return (Length(one) <= Length(other) ? one : other).WithY(to.Y);

        float Length(Vector3 corner) => Vector3.Distance(from.Flat(), corner) + Vector3.Distance(corner, to.Flat());
    }

    private IEnumerator<Wait> Treat(AIPlayerController player, SceneObject? referee, Action<AIPlayerController> onWaiting)
    {
        State = MedicalTeamState.RunningToPlayer;
        player.BeginMedicalTreatment();
        // He doesn't move until they have treated him, but a replay may show him elsewhere while they are on their way.
        var place = player.Transform.Position;
        var mouth = Beside(tunnelMouth.Transform, outsidePointSpacing, BeforeTunnel);
        var (left, right) = Beside(player.Transform, treatmentSpacing, treatmentBackOffset);
        yield return Wait.For(Both(Come(medicLeft, mouth.Left, left), Come(medicRight, mouth.Right, right)));
        if (IsPatient(player))
        {
            yield return Wait.For(Both(medicLeft.FaceTowards(place, alignDuration), medicRight.FaceTowards(place, alignDuration)));
            State = MedicalTeamState.TreatingPlayer;
            var support = medicLeft.StartSequence(medicLeft.PlaySupportTreatmentHold());
            yield return Wait.For(medicRight.StartSequence(medicRight.PlayPrimaryTreatmentSequence(() => IsPatient(player))));
            StopSequence(support);
        }

        yield return player.Played();
        if (IsPatient(player)) player.CompleteMedicalTreatmentAndLeaveField(referee, onWaiting);
        else TimerController.Instance?.ReleaseInjuryMedicalTreatmentSpeedLock();

        State = MedicalTeamState.ReturningOutside;
        (left, right) = Beside(outSidePoint.Transform, outsidePointSpacing, 0f);
        yield return Wait.For(Both(Leave(medicLeft, mouth.Left, left), Leave(medicRight, mouth.Right, right)));
        State = MedicalTeamState.Inactive;
        medicalTeamRoot.SetActive(false);
    }

    /// <summary>Also while a replay has switched him off.</summary>
    private static bool IsPatient(AIPlayerController player) =>
        player is { IsDestroyed: false, Owner.ActiveInHierarchy: true, IsSendOffLocked: false, IsInjured: true };

    private IEnumerator<Wait> Come(MedicController medic, Vector3 mouth, Vector3 place)
    {
        if (medic == medicRight) yield return Wait.Seconds(Ahead);
        yield return Wait.For(medic.StartSequence(medic.MoveTo(mouth)));
        yield return Wait.For(medic.StartSequence(Go(medic, place)));
    }

    private IEnumerator<Wait> Leave(MedicController medic, Vector3 mouth, Vector3 outside)
    {
        if (medic == medicRight) yield return Wait.Seconds(Ahead);
        yield return Wait.For(medic.StartSequence(Go(medic, mouth)));
        yield return Wait.For(medic.StartSequence(medic.MoveTo(outside)));
    }

    private IEnumerator<Wait> Go(MedicController medic, Vector3 end)
    {
        if (FindDetour(medic.Transform.Position, end) is { } corner) yield return Wait.For(medic.StartSequence(medic.MoveTo(corner)));
        yield return Wait.For(medic.StartSequence(medic.MoveTo(end)));
    }

    private static (Vector3 Left, Vector3 Right) Beside(Transform place, float spacing, float behind)
    {
        var aside = place.Right.Flat().NormalizedOrZero();
        if (aside == Vector3.Zero) aside = Vector3.UnitX;
        var centre = place.Position - place.Forward.Flat().NormalizedOrZero() * behind;
        return (centre - aside * (spacing / 2f), centre + aside * (spacing / 2f));
    }

    private Sequence? Both(IEnumerator<Wait> left, IEnumerator<Wait> right)
    {
        var (first, second) = (medicLeft.StartSequence(left), medicRight.StartSequence(right));
        return StartSequence(Join());

        IEnumerator<Wait> Join()
        {
            yield return Wait.For(first);
            yield return Wait.For(second);
        }
    }
}
