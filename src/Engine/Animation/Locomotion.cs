using System.Runtime.CompilerServices;

namespace Whistlemark.Engine.Animation;

/// <summary>
/// Standing, walking and running in every direction, blended by two speeds in metres a second. The cycle runs as fast as
/// the feet need to stay where they are planted.
/// </summary>
public sealed class Locomotion : Motion
{
    /// <summary>Degrees of lean for each metre a second that the body still has to gain or lose.</summary>
    private const float Lean = 7f, MostLean = 12f;

    /// <summary>Degrees of lean in a curve, for each degree a second of turn at a metre a second.</summary>
    private const float CurveLean = 0.025f;

    /// <summary>Degrees a second of a turn on the spot for which the feet step as much as they can.</summary>
    private const float FullTurn = 140f;

    /// <summary>
    /// Degrees between the view and the way: up to the first the legs run ahead, from the second on backwards, and between
    /// them sideways. The hips turn into the way and the chest stays with the view, so that each foot stands while it
    /// stands; gaits are only mixed for a few degrees around each limit.
    /// </summary>
    private const float Sideways = 62f, Backwards = 122f, Change = 8f;

    /// <summary>
    /// The same limits for somebody in a hurry, between these speeds: sidesteps can't keep up, so he runs ahead and looks
    /// over his shoulder.
    /// </summary>
    private const float HurriedSideways = 115f, HurriedBackwards = 135f, Hurries = 2f, Hurried = 4.2f;

    /// <summary>What the back can't turn, the neck does.</summary>
    private const float BackShare = 0.8f, MostBack = 50f;

    private readonly Clip standing;
    private readonly Clip? turning;
    private readonly Gait[] forward, backward, right, left;
    private readonly int ahead, aside, turn;

    /// <param name="ahead">The floats with the speeds ahead and aside, and the one with the turn, if there is one.</param>
    /// <param name="turning">Small steps on the spot.</param>
    /// <param name="forward">Gaits from the slowest to the fastest; they also serve for directions without any of their own.</param>
    public Locomotion(AnimatorController controller, string ahead, string aside, string? turn,
        Clip standing, Clip? turning, Clip[] forward, Clip[]? backward = null, Clip[]? right = null, Clip[]? left = null)
    {
        this.ahead = Require(ahead);
        this.aside = Require(aside);
        this.turn = turn is null ? -1 : Require(turn);
        this.standing = standing;
        this.turning = turning;
        this.forward = Array.ConvertAll(forward, Gait.Of);
        this.backward = backward is null ? this.forward : Array.ConvertAll(backward, Gait.Of);
        this.right = right is null ? this.forward : Array.ConvertAll(right, Gait.Of);
        this.left = left is null ? this.forward : Array.ConvertAll(left, Gait.Of);

        int Require(string parameter) => controller.IndexOf(parameter, ParameterType.Float) is >= 0 and var index
            ? index : throw new ArgumentException($"'{controller.Name}' lacks the float '{parameter}'.");
    }

    public override string Name => "Locomotion";

    public override bool Loops => true;

    public override float LengthWith(ParameterValues parameters)
    {
        float forwards = parameters.Eased(ahead), sideways = parameters.Eased(aside);
        float speed = MathF.Sqrt(forwards * forwards + sideways * sideways);
        Shares shares = default;
        int count = Weigh(forwards, sideways, speed, shares);

        float stands = 1f, strideAhead = 0f, strideAside = 0f;
        foreach (ref readonly var share in shares[..count])
        {
            stands -= share.Weight;
            strideAhead += share.Gait.StrideAhead * share.Weight;
            strideAside += share.Gait.StrideAside * share.Weight;
        }

        float stride = MathF.Sqrt(strideAhead * strideAhead + strideAside * strideAside);
        float turns = TurnShare(parameters);
        float cycles = MathF.Max(0f, stands) * (turns > 0f ? Scalars.Blend(1f / standing.Length, 1f / turning!.Length, turns * 3f) : 1f / standing.Length);
        if (stride > 0.001f) cycles = MathF.Max(cycles, speed / stride);
        return 1f / cycles;
    }

    public override void AddTo(PoseMix mix, float place, float weight, ParameterValues parameters)
    {
        float forwards = parameters.Eased(ahead), sideways = parameters.Eased(aside);
        float speed = MathF.Sqrt(forwards * forwards + sideways * sideways);
        Shares shares = default;
        int count = Weigh(forwards, sideways, speed, shares);

        float stands = 1f;
        foreach (ref readonly var share in shares[..count])
        {
            stands -= share.Weight;
            share.Gait.Clip.AddTo(mix, share.Gait.BeginsRight ? Scalars.Repeat(place + 0.5f, 1f) : place, share.Weight * weight);
        }

        if (stands > 0.001f)
        {
            float turns = TurnShare(parameters);
            standing.AddTo(mix, place, stands * (1f - turns) * weight);
            if (turns > 0f) turning!.AddTo(mix, place, stands * turns * weight);
        }

        if (speed > 0.02f) TurnHips(mix, forwards, sideways, weight * Scalars.Clamp01(speed));

        // A body leans into its start, back into its stop, and to the inside of a curve.
        float curve = turn < 0 ? 0f : parameters.Eased(turn) * forwards * CurveLean;
        mix.Shift(Channel.pitch, Math.Clamp((parameters[ahead] - forwards) * Lean, -MostLean, MostLean) * weight);
        mix.Shift(Channel.roll, Math.Clamp((parameters[aside] - sideways) * Lean + curve, -MostLean, MostLean) * weight);
    }

    private float TurnShare(ParameterValues parameters) =>
        turning is null || turn < 0 ? 0f : Scalars.Clamp01((MathF.Abs(parameters.Eased(turn)) - 20f) / FullTurn);

    /// <summary>Turns the hips by what the way differs from the direction in which the legs run, and the chest back.</summary>
    private void TurnHips(PoseMix mix, float forwards, float sideways, float weight)
    {
        if (right == forward) return;
        float angle = MathF.Atan2(MathF.Abs(sideways), forwards) * Rotations.ToDegrees;
        var (ahead, aside, back) = ShareDirections(angle, MathF.Sqrt(forwards * forwards + sideways * sideways));
        float turn = (ahead * angle + aside * (angle - 90f) + back * (angle - 180f)) * (sideways >= 0f ? weight : -weight);
        mix.Shift(Channel.yaw, turn);
        float twist = Math.Clamp(turn * BackShare, -MostBack, MostBack);
        mix.Shift(Channel.twist, -twist);
        mix.Shift(Channel.turn, twist - turn);
    }

    private static (float Ahead, float Aside, float Back) ShareDirections(float angle, float speed)
    {
        float hurry = Scalars.ShareOf(Hurries, Hurried, speed);
        float first = Scalars.Blend(Sideways, HurriedSideways, hurry), second = Scalars.Blend(Backwards, HurriedBackwards, hurry);
        float leavesAhead = Scalars.ShareOf(first - Change, first + Change, angle), back = Scalars.ShareOf(second - Change, second + Change, angle);
        return (1f - leavesAhead, leavesAhead - back, back);
    }

    /// <summary>Up to two gaits for each direction in which the legs may run; what is missing to 1 stands still.</summary>
    private int Weigh(float forwards, float sideways, float speed, Span<GaitShare> shares)
    {
        if (speed < 0.02f) return 0;
        if (right == forward) return Weigh(forwards >= 0f ? forward : backward, speed, 1f, shares);
        var (ahead, aside, back) = ShareDirections(MathF.Atan2(MathF.Abs(sideways), forwards) * Rotations.ToDegrees, speed);
        int count = Weigh(forward, speed, ahead, shares);
        count += Weigh(sideways >= 0f ? right : left, speed, aside, shares[count..]);
        return count + Weigh(backward, speed, back, shares[count..]);
    }

    private static int Weigh(Gait[] gaits, float speed, float weight, Span<GaitShare> shares)
    {
        if (weight < 0.01f) return 0;
        int faster = 0;
        while (faster < gaits.Length && gaits[faster].Speed <= speed) faster++;
        if (faster == gaits.Length)
        {
            shares[0] = new GaitShare(gaits[^1], weight);
            return 1;
        }

        float slowerSpeed = faster == 0 ? 0f : gaits[faster - 1].Speed;
        float share = (speed - slowerSpeed) / (gaits[faster].Speed - slowerSpeed);
        shares[0] = new GaitShare(gaits[faster], share * weight);
        if (faster == 0) return 1;
        shares[1] = new GaitShare(gaits[faster - 1], (1f - share) * weight);
        return 2;
    }

    [InlineArray(4)]
    private struct Shares
    {
        private GaitShare first;
    }

    private record struct GaitShare(Gait Gait, float Weight);
}
