using System.Numerics;
using Rewindle;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Refereeing;

/// <summary>
/// The fourth official holds up his board: the added time, or the arrows of a substitution. He turns to both sides, so
/// that everybody sees it.
/// </summary>
public sealed class FourthOfficialBoardAnimation : Component
{
    private Sequence? sequence;
    private BoardDisplayMode mode;
    private Animator? animator;
    private Quaternion facing;
    private int minutes;

    public required SceneObject boardPlaneObject { get; init; }

    /// <summary>Seconds from the first movement: until the board is up, and until he turns.</summary>
    public float boardShowDelayAfterTrigger = 5f, twistStartDelay = 15f;

    /// <summary>How far he turns, in degrees, and how long that takes.</summary>
    public float yawAngle = 45f, totalDuration = 3.5f;

    public enum BoardDisplayMode
    {
        StoppageTime = 0,
        Substitution = 1,
    }

    private bool IsUp => sequence is { IsDone: false };

    public void PlayRaiseBoardSequence(int stoppageMinutes)
    {
        minutes = Math.Max(0, stoppageMinutes);
        PlayRaiseBoardSequence();
    }

    /// <summary>Shows the added time once more.</summary>
    public void PlayRaiseBoardSequence() => Raise(BoardDisplayMode.StoppageTime, SubstitutionBoard.Minutes(minutes));

    /// <summary>Gives way to the added time.</summary>
    public void PlaySubstitutionBoardSequence()
    {
        if (IsUp && mode == BoardDisplayMode.StoppageTime)
            Log.Debug("[FourthOfficialBoard] Substitution board ignored because stoppage-time board is active.", this);
        else Raise(BoardDisplayMode.Substitution, SubstitutionBoard.Substitution);
    }

    /// <summary>He takes the board down, whatever it shows.</summary>
    public void StopSequence()
    {
        StopSequence(sequence);
        PutAway();
    }

    protected override void OnCreate()
    {
        animator = Owner.GetInChildren<Animator>(includeInactive: true);
        facing = Transform.Rotation;
    }

    protected override void OnDisable() => PutAway();

    private void Raise(BoardDisplayMode shown, Material face)
    {
        StopSequence();
        mode = shown;
        // Also in the middle of the same, which a trigger would let him finish.
        animator?.CrossFade("Raise Board", 0.2f);
        sequence = StartSequence(Show(face));
    }

    /// <summary>He waits while the review shows what he did before.</summary>
    private IEnumerator<Wait> Show(Material face)
    {
        bool isShown = false;
        for (float time = 0f; time < twistStartDelay + totalDuration; time += GameTime.Delta)
        {
            while (Get<ReplayObject>() is { IsReplayingOrPaused: true }) yield return Wait.Frame;
            if (time >= boardShowDelayAfterTrigger && !isShown)
            {
                isShown = true;
                boardPlaneObject.Get<MeshRenderer>()!.SharedMaterial = face;
                boardPlaneObject.SetActive(true);
            }

            if (time >= twistStartDelay) Transform.Rotation = facing * Rotations.Euler(0f, YawAt((time - twistStartDelay) / totalDuration), 0f);
            yield return Wait.Frame;
        }

        PutAway();
    }

    /// <summary>To one side, to the other and back.</summary>
    private float YawAt(float share) => share switch
    {
        < 0.32f => Scalars.SmoothStep(0f, -yawAngle, share / 0.32f),
        < 0.7f => Scalars.SmoothStep(-yawAngle, yawAngle, (share - 0.32f) / 0.38f),
        _ => Scalars.SmoothStep(yawAngle, 0f, (share - 0.7f) / 0.3f),
    };

    private void PutAway()
    {
        Transform.Rotation = facing;
        boardPlaneObject.OrNone()?.SetActive(false);
    }
}
