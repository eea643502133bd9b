using System.Globalization;
using System.Numerics;
using Whistlemark.Art.Animation;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;

namespace Whistlemark.Bench;

/// <summary>
/// Lets a person go through a few moves, to see how they flow into each other: "x=5; 0.5; Soccer Tackle; 1.5" runs for half
/// a second, tackles, and watches for a second and a half. "+shoot" pulls a trigger, "shooting=1" sets a bool.
/// </summary>
internal static class MovesFilm
{
    public static List<(float Time, Matrix4x4[] Bones)> Take(string person, string moves)
    {
        Runtime.Start(seed: 1);
        SceneManager.Register(new SceneDefinition("Film", static _ => { }));
        SceneManager.Load("Film");
        Runtime.Step();
        var controller = (AnimatorController?)typeof(People).GetProperty(person)?.GetValue(null)
            ?? throw new ArgumentException($"Nobody is called '{person}'.");
        var animator = new SceneObject(person).Add(new Animator { Controller = controller });
        var film = new List<(float, Matrix4x4[])>();
        foreach (string move in moves.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            if (float.TryParse(move, CultureInfo.InvariantCulture, out float seconds)) Watch(seconds);
            else if (move[0] == '+') animator.SetTrigger(move[1..]);
            else if (move.Split('=') is [var name, var value]) Set(name.Trim(), float.Parse(value, CultureInfo.InvariantCulture));
            else Start(move);
        }

        return film;

        void Watch(float seconds)
        {
            for (int steps = (int)(seconds * 60); steps > 0; steps--)
            {
                Runtime.Step();
                film.Add((film.Count / 60f, animator.BoneMatrices.ToArray()));
            }
        }

        void Set(string name, float value)
        {
            animator.SetFloat(name, value);
            animator.SetBool(name, value != 0f);
        }

        void Start(string state)
        {
            for (int layer = 0; layer < animator.LayerCount; layer++)
            {
                if (!animator.HasState(layer, state)) continue;
                animator.SetLayerWeight(layer, 1f);
                animator.CrossFade(state, layer == 0 ? 0.06f : 0.3f, layer);
                return;
            }

            throw new ArgumentException($"A {person} has no state '{state}'.");
        }
    }
}
