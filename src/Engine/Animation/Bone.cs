namespace Whistlemark.Engine.Animation;

/// <summary>The bones of a person. Parents come before their children, and each left limb before its right twin.</summary>
public enum Bone
{
    Hips, Spine, Chest, Neck, Head,
    LeftClavicle, LeftArm, LeftForearm, LeftHand,
    RightClavicle, RightArm, RightForearm, RightHand,
    LeftThigh, LeftShin, LeftFoot, LeftToes,
    RightThigh, RightShin, RightFoot, RightToes,
}
