/*
 * Measures at each kick the gap between the ball and the nearest foot, head or hand, and the angle
 * between the player's view and the ball's flight. Enter gathers the players once the scene is
 * there, Look must follow every step, and Report prints the results by kind of kick. Look hands
 * kicks to Note before it renews the roles, so a kick is filed under the role held one step
 * earlier. Beside that it counts how often the view of a man with the ball flickers.
 */
using System.Globalization;
using System.Numerics;
using Whistlemark.Engine.Animation;
using Whistlemark.Match;
using Whistlemark.Players;

namespace Whistlemark.Bench.Matches;

/// <summary>Looks at every kick from close by: was the foot, or the head, at the ball when it left, and did he look where it went?</summary>
internal sealed class KickEye
{
    /// <summary>
    /// A gap of up to 15 cm from the ball's surface passes as a touch. A ball whose centre is
    /// higher than 1.1 m is measured against head or hands instead of feet.
    /// </summary>
    private const float Near = 0.15f, AboveFeet = 1.1f;

    private readonly Dictionary<string, List<(float Gap, float Angle)>> kicks = [];
    private readonly Dictionary<AIPlayerController, string> roles = [];
    /// <summary>
    /// Yaw is from the last step in degrees, Turn is the last fast turn in signed degrees a second,
    /// and Reversals holds the times at which such turns changed direction.
    /// </summary>
    private readonly Dictionary<AIPlayerController, (float Yaw, float Turn, List<double> Reversals)> views = [];
    private List<AIPlayerController> players = [];
    private int flickers;

    public int Count => kicks.Values.Sum(static kind => kind.Count);

    /// <summary>Of all kicks, those at which the foot was at the ball.</summary>
    public float ShareAtBall => kicks.Values.Sum(static kind => kind.Count(static kick => kick.Gap <= Near)) / (float)Math.Max(1, Count);

    /// <summary>
    /// Inactive players are included so that those who come on later are watched too.
    /// </summary>
    public void Enter() => players = SceneManager.FindAll<AIPlayerController>(includeInactive: true);

    /// <summary>After each step.</summary>
    /// <param name="tell">Hears of kicks at which the foot was far away.</param>
    public void Look(Action<string>? tell)
    {
        foreach (var player in players)
        {
            if (player.aiDivereKick.OrNone() is { } foot && foot.LastKickTime == GameTime.Now) Note(player, tell);
            LookForFlicker(player);
            // Must stay behind Note, because the role may already have changed in the step of the
            // kick. A kick seen in the very first Look has no role and is filed under an empty
            // name.
            roles[player] = player.Get<AIGoalkeeperController>() is { Enabled: true } ? "Keeper" : player.role.ToString();
        }
    }

    public void Report()
    {
        Console.WriteLine("kicks by            count  within 15 cm  median m   9 of 10  off his view  9 of 10");
        foreach (var (kind, seen) in kicks.OrderByDescending(static kind => kind.Value.Count)
            .Append(new("all", [.. kicks.Values.SelectMany(static kind => kind)])))
        {
            float[] gaps = [.. seen.Select(static kick => kick.Gap).Order()], angles = [.. seen.Select(static kick => kick.Angle).Order()];
            // The share is cut to whole percent, so 2 of 3 shows as 66. The lower bound of 1
            // avoids a division by zero when there were no kicks.
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{kind,-18}{seen.Count,7}{100 * gaps.Count(static gap => gap <= Near) / Math.Max(1, gaps.Length),12}%{At(gaps, 0.5),10:F2}{At(gaps, 0.9),10:F2}{At(angles, 0.5),14:F0}{At(angles, 0.9),9:F0}"));
        }

        Console.WriteLine($"{flickers} times the view of a man with the ball flickered");

        // Takes the value at the rounded-down index, without interpolation: of ten sorted values,
        // 0.5 gives index 4 and 0.9 gives index 8.
        static float At(float[] sorted, double share) => sorted.Length == 0 ? 0f : sorted[(int)(share * (sorted.Length - 1))];
    }

    /// <summary>Nobody who leads a ball whips round four times within a second.</summary>
    private void LookForFlicker(AIPlayerController player)
    {
        if (!player.HasBall)
        {
            // Losing the ball wipes the history, so turns from two spells on the ball are not
            // added up.
            views.Remove(player);
            return;
        }

        var forward = (player.visual.OrNone() ?? player.Owner).Transform.Forward;
        float yaw = MathF.Atan2(forward.X, forward.Z) * Rotations.ToDegrees;
        if (!views.TryGetValue(player, out var view)) view = (yaw, 0f, []);
        // One step is a sixtieth of a second, so 3 degrees in a step are 180 a second. The limit
        // of 120 below equals 2 degrees a step.
        float turn = Scalars.DeltaAngle(view.Yaw, yaw) * 60f;
        if (MathF.Abs(turn) > 120f)
        {
            // Slow steps leave Turn alone, so fast right, slow, fast left is still a reversal. The
            // first fast turn is multiplied by zero and counts as none.
            if (turn * view.Turn < 0f) view.Reversals.Add(GameTime.Now);
            view.Turn = turn;
        }

        view.Reversals.RemoveAll(static at => GameTime.Now - at > 1);
        if (view.Reversals.Count >= 4)
        {
            flickers++;
            // Emptied so that the same four reversals make one flicker and not another in each
            // following step.
            view.Reversals.Clear();
        }

        views[player] = view with { Yaw = yaw };
    }

    private void Note(AIPlayerController player, Action<string>? tell)
    {
        var ball = player.ballRb!;
        bool isHeader = ball.Position.Y > AboveFeet, isKeeper = roles.GetValueOrDefault(player) == "Keeper";
        var animator = player.animator!;
        // Hands count only for a keeper with a high ball. Each distance runs from the bone less an
        // allowance for the body around it; the ball's radius comes off afterwards, and overlap is
        // held at zero.
        float gap = isHeader && isKeeper ? MathF.Min(Vector3.Distance(Place(Bone.LeftHand), ball.Position),
            Vector3.Distance(Place(Bone.RightHand), ball.Position)) - 0.1f
            : isHeader ? Vector3.Distance(Place(Bone.Head) + Vector3.UnitY * 0.1f, ball.Position) - 0.12f
            : MathF.Min(ToFoot(Bone.LeftFoot, Bone.LeftToes), ToFoot(Bone.RightFoot, Bone.RightToes));
        gap = MathF.Max(0f, gap - MatchBall.Radius);
        // Both directions are flattened, so a lofted ball straight ahead of him is 0 degrees off.
        float angle = Vectors.Angle((player.visual.OrNone() ?? player.Owner).Transform.Forward.Flat(), ball.Velocity.Flat());
        string kind = roles.GetValueOrDefault(player, "");
        if (isHeader) kind = isKeeper ? "Keeper's hands" : "Header";
        if (!kicks.TryGetValue(kind, out var seen)) kicks.Add(kind, seen = []);
        seen.Add((gap, angle));
        // Only gaps above 30 cm are told. Those between 15 and 30 cm merely lower the share in the
        // table.
        if (gap <= 2f * Near) return;
        tell?.Invoke(string.Create(CultureInfo.InvariantCulture,
            $"{GameTime.Now,7:F2}  {kind} {player.Name}: the ball leaves {gap:F2} m away, {angle:F0} degrees off his view"));

        Vector3 Place(Bone bone) => animator.Transform.ToWorldPoint(animator.BoneMatrices[(int)bone].Translation);

        float ToFoot(Bone ankle, Bone toes)
        {
            Vector3 from = Place(ankle), to = Place(toes);
            // Lengthens the line from ankle to toes by 40 percent, from 15 cm to 21 cm for
            // instance, to reach beyond the toe bone. The clamp then keeps the nearest point on
            // that line.
            to += (to - from) * 0.4f;
            float share = Math.Clamp(Vector3.Dot(ball.Position - from, to - from) / (to - from).LengthSquared(), 0f, 1f);
            // The boot is as thick as this around the bone.
            return Vector3.Distance(Vector3.Lerp(from, to, share), ball.Position) - 0.045f;
        }
    }
}
