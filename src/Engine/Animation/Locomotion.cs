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

    /// <summary>Seconds in which the body follows its lean: a speed may be gone from one step to the next, a back can't straighten so fast.</summary>
    private const float LeanEasing = 0.08f;

    /// <summary>Degrees of lean in a curve, for each degree a second of turn at a metre a second.</summary>
    private const float CurveLean = 0.025f;

    /// <summary>Degrees a second of a turn on the spot for which the feet step as much as they can.</summary>
    private const float FullTurn = 140f;

    /// <summary>
    /// Degrees by which the hips would rather be turned away from the view than sidestep, go backwards, or change between
    /// them. The hips turn into the way and the chest stays with the view, so that each foot stands while it stands.
    /// </summary>
    private const float AgainstSidesteps = 34f, AgainstBackwards = 8f, AgainstChange = 15f;

    /// <summary>Between these speeds such steps can't keep up: he runs ahead and looks over his shoulder.</summary>
    private const float Hurries = 2f, Hurried = 3.6f;

    /// <summary>So far, in degrees, the way may differ from a gait's own before another is mixed in, and before that one takes over.</summary>
    private const float KeepsGait = 25f, LeavesGait = 65f;

    /// <summary>Degrees a second at which the hips turn at most, and the speed below which they come back under the chest.</summary>
    private const float HipsTurn = 540f, Stands = 0.3f;

    /// <summary>How far he looks round at most, and how much of that the back does; the neck does the rest.</summary>
    private const float LooksRound = 110f, BackShare = 0.8f, MostBack = 50f;

    private readonly Clip standing;
    private readonly Clip? turning;
    private readonly Gait[] forward, backward, right, left;
    private readonly int ahead, aside, turn, hips, leanAhead, leanAside;

    /// <param name="ahead">The floats with the speeds ahead and aside, and the one with the turn, if there is one.</param>
    /// <param name="turning">Small steps on the spot.</param>
    /// <param name="forward">Gaits from the slowest to the fastest; they also serve for directions without any of their own.</param>
    public Locomotion(AnimatorController controller, string ahead, string aside, string? turn,
        Clip standing, Clip? turning, Clip[] forward, Clip[]? backward = null, Clip[]? right = null, Clip[]? left = null)
    {
        this.ahead = Require(ahead);
        this.aside = Require(aside);
        this.turn = turn is null ? -1 : Require(turn);
        // How far they are turned from the view: each body has its own, and keeps them when it walks in another way.
        hips = right is null ? -1 : Own("hips");
        leanAhead = Own("leanAhead", LeanEasing);
        leanAside = Own("leanAside", LeanEasing);
        this.standing = standing;
        this.turning = turning;
        this.forward = Array.ConvertAll(forward, Gait.Of);
        this.backward = backward is null ? this.forward : Array.ConvertAll(backward, Gait.Of);
        this.right = right is null ? this.forward : Array.ConvertAll(right, Gait.Of);
        this.left = left is null ? this.forward : Array.ConvertAll(left, Gait.Of);

        int Own(string parameter, float easing = 0f)
        {
            if (controller.IndexOf(parameter, ParameterType.Float) < 0) controller.With(new AnimatorParameter(parameter, ParameterType.Float, easing));
            return Require(parameter);
        }

        int Require(string parameter) => controller.IndexOf(parameter, ParameterType.Float) is >= 0 and var index
            ? index : throw new ArgumentException($"'{controller.Name}' lacks the float '{parameter}'.");
    }

    public override string Name => "Locomotion";

    public override bool Loops => true;

    public override float LengthWith(ParameterValues parameters)
    {
        var (forwards, sideways, speed) = Pace(parameters);
        Shares shares = default;
        int count = Weigh(parameters, forwards, sideways, speed, shares);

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

    public override void Follow(ParameterValues parameters, float seconds)
    {
        var (forwards, sideways, speed) = Pace(parameters);
        // A body leans into its start, back into its stop, and to the inside of a curve.
        float curve = turn < 0 ? 0f : parameters.Eased(turn) * forwards * CurveLean;
        parameters[leanAhead] = Math.Clamp((parameters[ahead] - forwards) * Lean, -MostLean, MostLean);
        parameters[leanAside] = Math.Clamp((parameters[aside] - sideways) * Lean + curve, -MostLean, MostLean);
        if (hips < 0) return;
        // When the view turns, the hips stay behind.
        float now = parameters[hips] - (turn < 0 ? 0f : parameters[turn] * seconds);
        float way = MathF.Atan2(sideways, forwards) * Rotations.ToDegrees;
        float aim = speed < Stands ? 0f : way - ChooseSteps(way, Scalars.DeltaAngle(now, way), speed);
        // It may grow past half a turn: a replay shows what lies between two moments, and -179 is far from 179.
        parameters[hips] = now + Math.Clamp(Scalars.DeltaAngle(now, aim), -HipsTurn * seconds, HipsTurn * seconds);
    }

    private (float Forwards, float Sideways, float Speed) Pace(ParameterValues parameters)
    {
        float forwards = parameters.Eased(ahead), sideways = parameters.Eased(aside);
        return (forwards, sideways, MathF.Sqrt(forwards * forwards + sideways * sideways));
    }

    /// <summary>Where the way is to lead, seen from the hips: ahead, to a side or backwards.</summary>
    /// <param name="way">Seen from the view.</param>
    /// <param name="now">Where it leads now, seen from the hips.</param>
    private static float ChooseSteps(float way, float now, float speed)
    {
        if (speed >= Hurried || MathF.Abs(way) < 45f) return 0f;
        float hurry = Scalars.ShareOf(Hurries, Hurried, speed) * 180f;
        float best = 0f, least = float.MaxValue;
        Try(0f, 0f);
        Try(way < 0f ? -90f : 90f, AgainstSidesteps + hurry);
        Try(180f, AgainstBackwards + hurry);
        return best;

        void Try(float steps, float against)
        {
            float cost = MathF.Abs(Scalars.DeltaAngle(steps, way)) + against + (MathF.Abs(Scalars.DeltaAngle(steps, now)) > 45f ? AgainstChange : 0f);
            if (cost < least) (best, least) = (steps, cost);
        }
    }

    public override void AddTo(PoseMix mix, float place, float weight, ParameterValues parameters)
    {
        var (forwards, sideways, speed) = Pace(parameters);
        Shares shares = default;
        int count = Weigh(parameters, forwards, sideways, speed, shares);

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

        if (hips >= 0) TurnHips(mix, Scalars.DeltaAngle(0f, parameters.Eased(hips)), weight);

        // Whichever way its hips point.
        float lean = parameters.Eased(leanAhead), side = parameters.Eased(leanAside);
        var (sine, cosine) = hips < 0 ? (0f, 1f) : MathF.SinCos(parameters.Eased(hips) * Rotations.ToRadians);
        mix.Shift(Channel.pitch, Math.Clamp(lean * cosine + side * sine, -MostLean, MostLean) * weight);
        mix.Shift(Channel.roll, Math.Clamp(side * cosine - lean * sine, -MostLean, MostLean) * weight);
    }

    private float TurnShare(ParameterValues parameters) =>
        turning is null || turn < 0 ? 0f : Scalars.Clamp01((MathF.Abs(parameters.Eased(turn)) - 20f) / FullTurn);

    /// <summary>Turns the hips, and the chest and the head back to the view as far as they can.</summary>
    private static void TurnHips(PoseMix mix, float turn, float weight)
    {
        // Who runs straight away from what he should see no longer looks at it.
        float away = MathF.Abs(turn), back = away < LooksRound ? turn : MathF.CopySign((180f - away) * LooksRound / (180f - LooksRound), turn);
        float twist = Math.Clamp(back * BackShare, -MostBack, MostBack);
        mix.Shift(Channel.yaw, turn * weight);
        mix.Shift(Channel.twist, -twist * weight);
        mix.Shift(Channel.turn, (twist - back) * weight);
    }

    /// <summary>Up to two gaits for each direction in which the legs may run; what is missing to 1 stands still.</summary>
    private int Weigh(ParameterValues parameters, float forwards, float sideways, float speed, Span<GaitShare> shares)
    {
        if (speed < 0.02f) return 0;
        if (hips < 0) return Weigh(forwards >= 0f ? forward : backward, speed, 1f, shares);
        float steps = Scalars.DeltaAngle(parameters.Eased(hips), MathF.Atan2(sideways, forwards) * Rotations.ToDegrees);
        float leavesAhead = Scalars.ShareOf(KeepsGait, LeavesGait, MathF.Abs(steps)), back = Scalars.ShareOf(180f - LeavesGait, 180f - KeepsGait, MathF.Abs(steps));
        int count = Weigh(forward, speed, 1f - leavesAhead, shares);
        count += Weigh(steps >= 0f ? right : left, speed, leavesAhead - back, shares[count..]);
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
