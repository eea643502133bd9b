using Rewindle.Formatters;
using Whistlemark.Engine.Animation;

namespace Rewindle.Recorders;

public sealed partial class ReplayAnimator
{
    private readonly LimbGoal[] lastLimbs = new LimbGoal[4], targetLimbs = new LimbGoal[4];
    private Animator? led;
    private float limbShare;

    /// <summary>What to record of limbs that the game leads somewhere, such as a hand to a ball. Nothing by default.</summary>
    public ReplayIKFlags ReplayIK { get; set; }

    public bool ReplayIKPositionTargets { get => ReplayIK.HasFlag(ReplayIKFlags.Position); set => Set(ReplayIKFlags.Position, value); }

    public bool ReplayIKRotationTargets { get => ReplayIK.HasFlag(ReplayIKFlags.Rotation); set => Set(ReplayIKFlags.Rotation, value); }

    public bool ReplayIKWeights { get => ReplayIK.HasFlag(ReplayIKFlags.Weights); set => Set(ReplayIKFlags.Weights, value); }

    /// <summary>Limbs move between two snapshots; otherwise they jump to each of them.</summary>
    public bool InterpolateIK { get; set; } = true;

    /// <summary>From now on, and until it is none, the limbs go where they were led. Asked last, a replay has the last word.</summary>
    private void LeadLimbsOf(Animator? animator)
    {
        if (led is not null) led.Reaching -= LeadLimbs;
        led = animator;
        if (led is not null) led.Reaching += LeadLimbs;
    }

    private void LeadLimbs()
    {
        if (!IsInMoment) return;
        for (int i = 0; i < targetLimbs.Length; i++)
        {
            var (from, to, goal) = (lastLimbs[i], targetLimbs[i], led!.GetGoal((Limb)i));
            // A limb that nobody led was nowhere, and has no way from or to there.
            if (ReplayIKWeights && !IsLed(from)) (from.Position, from.Rotation) = (to.Position, to.Rotation);
            else if (ReplayIKWeights && !IsLed(to)) (to.Position, to.Rotation) = (from.Position, from.Rotation);
            if ((ReplayIK & ReplayIKFlags.Position) != 0) goal.Position = Vector3.Lerp(from.Position, to.Position, limbShare);
            if ((ReplayIK & ReplayIKFlags.Rotation) != 0) goal.Rotation = Quaternion.Lerp(from.Rotation, to.Rotation, limbShare);
            if ((ReplayIK & ReplayIKFlags.Weights) != 0)
            {
                goal.PositionWeight = Scalars.Blend(from.PositionWeight, to.PositionWeight, limbShare);
                goal.RotationWeight = Scalars.Blend(from.RotationWeight, to.RotationWeight, limbShare);
            }

            led.SetGoal((Limb)i, goal);
        }
    }

    private static bool IsLed(in LimbGoal goal) => goal.PositionWeight > 0f || goal.RotationWeight > 0f;

    private void Set(ReplayIKFlags flag, bool isOn) => ReplayIK = isOn ? ReplayIK | flag : ReplayIK & ~flag;
}
