using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Rendering;

namespace Rewindle.Recorders;

public sealed partial class ReplayRiggedGeneric
{
    /// <summary>
    /// Finds what there is to record when nobody says so: the bones of all bodies below the object, or else the parts that
    /// hang below it.
    /// </summary>
    public void AutoDetectRigBones()
    {
        var skins = Owner.GetAllInChildren<SkinnedRenderer>(includeInactive: true);
        var bodies = skins.Select(static skin => skin.Animator.OrNone()).OfType<Animator>().Distinct().ToArray();
        if (bodies.Length > 0)
        {
            var roots = bodies.Select(static body => body.BoneTransform(Bone.Hips)).ToArray();
            ObservedRootBone = FindHighestLevelBone(roots);
            ObservedBones = [.. bodies.SelectMany(static body => Enum.GetValues<Bone>().Select(body.BoneTransform)).Except(roots)];
            // Bones only know how they stand within the object.
            if (Get<ReplayTransform>() is null) Owner.Add<ReplayTransform>();
        }
        else
        {
            ObservedBones = [.. Below(Transform)];
        }

        if (ObservedBones.Count == 0)
            Log.Warn($"Replay rigged generic '{this}' did not find any bones! You will need to assign observed bones manually", this);
    }

    /// <summary>The one that hangs below the fewest others; of several such, the first.</summary>
    public static Transform FindHighestLevelBone(IEnumerable<Transform> bones) => bones.MinBy(static bone => bone.Depth)!;

    private static IEnumerable<Transform> Below(Transform above) => above.Children.SelectMany(static part => Below(part).Prepend(part));
}
