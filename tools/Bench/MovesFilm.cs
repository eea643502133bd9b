using System.Globalization;
using Whistlemark.Art.Animation;
using Whistlemark.Engine.Animation;

namespace Whistlemark.Bench;

/// <summary>
/// Lets a person go through a few moves, to see how they flow into each other: "x=5; 0.5; Soccer Tackle; 1.5" runs for half
/// a second, tackles, and watches for a second and a half. "+shoot" pulls a trigger, "shooting=1" sets a bool.
/// </summary>
internal static class MovesFilm
{
    public static AnimatorController ControllerOf(string person) =>
        (AnimatorController?)typeof(People).GetProperty(person)?.GetValue(null) ?? throw new ArgumentException($"Nobody is called '{person}'.");

    /// <summary>Steps the game and gives the time after each step.</summary>
    public static IEnumerable<float> Play(Animator animator, string moves)
    {
        int step = 0;
        foreach (string move in Split(moves))
        {
            if (float.TryParse(move, CultureInfo.InvariantCulture, out float seconds))
            {
                for (int left = (int)(seconds * 60); left > 0; left--)
                {
                    Runtime.Step();
                    yield return step++ / 60f;
                }
            }
            else if (move[0] == '+')
            {
                animator.SetTrigger(move[1..]);
            }
            else if (move.Split('=') is [var name, var value])
            {
                animator.SetFloat(name.Trim(), float.Parse(value, CultureInfo.InvariantCulture));
                animator.SetBool(name.Trim(), value.Trim() != "0");
            }
            else
            {
                Start(animator, move);
            }
        }
    }

    public static float Length(string moves) =>
        Split(moves).Sum(static move => float.TryParse(move, CultureInfo.InvariantCulture, out float seconds) ? seconds : 0f);

    private static string[] Split(string moves) => moves.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);

    private static void Start(Animator animator, string state)
    {
        for (int layer = 0; layer < animator.LayerCount; layer++)
        {
            if (!animator.HasState(layer, state)) continue;
            animator.SetLayerWeight(layer, 1f);
            animator.CrossFade(state, layer == 0 ? 0.06f : 0.3f, layer);
            return;
        }

        throw new ArgumentException($"There is no state '{state}'.");
    }
}
