namespace Whistlemark.Engine.Animation;

/// <summary>The part of the body that a layer moves.</summary>
public sealed class BodyMask
{
    public static readonly BodyMask WholeBody = new(Channel.air, Channel.fR);

    /// <summary>Back, head and arms: gestures of somebody who walks or runs on.</summary>
    public static readonly BodyMask UpperBody = new(Channel.bend, Channel.wR);

    /// <summary>All four, without the trunk.</summary>
    public static readonly BodyMask Limbs = new(Channel.aLf, Channel.fR);

    public static readonly BodyMask RightArm = new(Channel.aRf, Channel.wR);

    private BodyMask(Channel first, Channel last)
    {
        for (var channel = first; channel <= last; channel++) Bits |= 1UL << (int)channel;
    }

    internal ulong Bits { get; }
}
