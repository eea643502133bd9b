using System.Numerics;
using Whistlemark.Engine.Animation;

namespace Whistlemark.Art.Animation;

/// <summary>
/// A goalkeeper's dive to one side, made of six: down, half high and up, each on the spot and at full length. Two
/// parameters say how much of each, and <see cref="Aim"/> finds those that bring the hands to a place.
/// </summary>
public sealed class Dive : Motion
{
    /// <summary>Seconds from the start until he is at full length.</summary>
    public const float StretchSeconds = 0.42f;

    /// <summary>The floats by which a dive is led: 0 on the spot and 1 far, and 0 low to 1 high.</summary>
    public const string Far = "diveFar", High = "diveHigh";

    /// <summary>The save of a shot at his body: the hands before it, the trunk behind them, both feet on the ground.</summary>
    public const string Block = "Block Shot";

    /// <summary>Between these seconds he falls on his side or gets his feet below him: nobody can stay half way.</summary>
    private const float TipsFrom = 0.5f, TippedAt = 0.85f;

    private const int Columns = 13, Rows = 13;

    private readonly Clip[] near, wide;
    private readonly int far, high;
    private readonly Vector3[] hands = new Vector3[Columns * Rows];

    /// <param name="side">"Left" or "Right", with which the names of the clips begin.</param>
    internal Dive(AnimatorController controller, string side)
    {
        Name = side + " Dive";
        (far, high) = (controller.IndexOf(Far, ParameterType.Float), controller.IndexOf(High, ParameterType.Float));
        near = [Motions.Get(side + " Save Low"), Motions.Get(side + " Save"), Motions.Get(side + " Save High")];
        wide = [Motions.Get(side + " Dive Low"), Motions.Get(side + " Dive"), Motions.Get(side + " Dive High")];
        for (int i = 0; i < hands.Length; i++) hands[i] = FindHands(Share(i));
    }

    /// <param name="clips">Low, half high and high, on the spot.</param>
    internal Dive(AnimatorController controller, string name, string[] clips)
    {
        Name = name;
        (far, high) = (controller.IndexOf(Far, ParameterType.Float), controller.IndexOf(High, ParameterType.Float));
        near = wide = Array.ConvertAll(clips, Motions.Get);
        for (int i = 0; i < hands.Length; i++) hands[i] = FindHands(Share(i));
    }

    public override string Name { get; }

    public override bool Loops => false;

    public override float LengthWith(ParameterValues parameters) => near[0].Length;

    public override void AddTo(PoseMix mix, float place, float weight, ParameterValues parameters) =>
        AddTo(mix, place, weight, new Vector2(parameters[far], parameters[high]));

    /// <summary>
    /// What to set the two parameters to so that the hands get in the way of a ball that comes through a place on a
    /// course, both as he sees them.
    /// </summary>
    public Vector2 Aim(Vector3 place, Vector3 course)
    {
        int best = 0;
        float least = float.MaxValue;
        for (int i = 0; i < hands.Length; i++)
        {
            float miss = Vector3.Cross(hands[i] - place, course).LengthSquared();
            if (miss >= least) continue;
            (best, least) = (i, miss);
        }

        return Share(best);
    }

    private static Vector2 Share(int i) => new(i % Columns / (Columns - 1f), i / Columns / (Rows - 1f));

    private void AddTo(PoseMix mix, float place, float weight, Vector2 share)
    {
        if (near != wide) share = Vector2.Lerp(share, Landing(share), Scalars.SmoothStep(0f, 1f, Scalars.ShareOf(TipsFrom, TippedAt, place * near[0].Length)));
        int lower = share.Y < 0.5f ? 0 : 1;
        float up = share.Y * 2f - lower;
        Add(near, 1f - share.X);
        Add(wide, share.X);

        void Add(Clip[] column, float part)
        {
            if (part * (1f - up) > 0f) column[lower].AddTo(mix, place, weight * part * (1f - up));
            if (part * up > 0f) column[lower + 1].AddTo(mix, place, weight * part * up);
        }
    }

    /// <summary>The low ones all end on the ground, and those on the spot that aren't low on both feet.</summary>
    private static Vector2 Landing(Vector2 share)
    {
        float lean = 1f - (1f - share.X) * MathF.Min(1f, share.Y * 2f);
        return lean > 0.35f ? share with { Y = 0f } : new Vector2(0f, MathF.Max(share.Y, 0.5f));
    }

    private Vector3 FindHands(Vector2 share)
    {
        var mix = new PoseMix();
        AddTo(mix, StretchSeconds / near[0].Length, 1f, share);
        Span<float> pose = stackalloc float[Channels.Count];
        Span<Quaternion> turns = stackalloc Quaternion[Skeleton.BoneCount];
        Span<Matrix4x4> bones = stackalloc Matrix4x4[Skeleton.BoneCount];
        mix.WriteTo(pose);
        Posing.Turn(pose, turns);
        Posing.PlaceOnGround(pose, turns, bones);
        return (Palm(bones[(int)Bone.LeftHand]) + Palm(bones[(int)Bone.RightHand])) / 2f;

        static Vector3 Palm(Matrix4x4 hand) => Vector3.Transform(new Vector3(0f, -0.08f, 0f), hand);
    }
}
