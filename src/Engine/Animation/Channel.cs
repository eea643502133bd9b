namespace Whistlemark.Engine.Animation;

/// <summary>
/// What a pose is written in: degrees for joints, metres for the place of the body. The names are those of the
/// clip texts, where short lines matter: <c>aLf</c> is the left arm forward, <c>kR</c> the right knee.
/// </summary>
public enum Channel
{
    /// <summary>Height above the ground contact, and the body's place beside and before the object.</summary>
    air, x, z,

    /// <summary>
    /// The whole body: forward, to the right, turned on the spot, and turned about its own length, as somebody who lies
    /// rolls over.
    /// </summary>
    pitch, roll, yaw, spin,

    /// <summary>The back: forward, to the right, and shoulders against hips.</summary>
    bend, side, twist,

    /// <summary>The head: down, to the right shoulder, and looking aside.</summary>
    nod, tilt, turn,

    /// <summary>Arms: forward, outward, twist; elbow and wrist.</summary>
    aLf, aLo, aLt, eL, wL,
    aRf, aRo, aRt, eR, wR,

    /// <summary>Legs: forward, outward, twist; knee, and foot with the toes down.</summary>
    lLf, lLo, lLt, kL, fL,
    lRf, lRo, lRt, kR, fR,
}

/// <summary>What follows from the order and the names of the channels.</summary>
public static class Channels
{
    public const int Count = (int)Channel.fR + 1;

    /// <summary>The same joint of the other side; a channel of the trunk is its own twin.</summary>
    public static Channel Twin(Channel channel) => channel switch
    {
        >= Channel.aLf and <= Channel.wL or >= Channel.lLf and <= Channel.fL => channel + 5,
        >= Channel.aRf and <= Channel.wR or >= Channel.lRf and <= Channel.fR => channel - 5,
        _ => channel,
    };

    /// <summary>-1 for what points to the other side in a mirror.</summary>
    public static float MirrorSign(Channel channel) => channel is Channel.x or Channel.roll or Channel.yaw or Channel.spin or Channel.spin
        or Channel.side or Channel.twist or Channel.tilt or Channel.turn ? -1f : 1f;
}
