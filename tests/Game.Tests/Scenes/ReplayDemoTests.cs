/*
 * Runs the replay demo scene, lets it record, and then works the playback through the same buttons
 * a player would press. One test keeps the world matrices of the bones at every step and compares
 * them with what playback shows. The other follows the time label through pause, seek, direction,
 * speed and loop, and finally returns to the live game. Begin has to come first in both, since the
 * helpers look things up in the loaded scene.
 */
using System.Globalization;
using System.Numerics;
using Rewindle;
using Rewindle.Operations;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.UI;
using Whistlemark.Bench.Scenes;

namespace Whistlemark.Tests.Scenes;

/// <summary>Thirty-two people and a ball, recorded and played back with the buttons of the panel.</summary>
public class ReplayDemoTests
{
    /// <summary>
    /// Twelve seconds at 60 steps a second.
    /// </summary>
    private const int Frames = 12 * 60;

    [Fact]
    public void Every_limb_is_where_it_was()
    {
        Begin();
        var animators = SceneManager.FindAll<Animator>();
        Assert.Equal(ReplayDemo.People, animators.Count);
        // Entry 0 is the pose before the loop, so entry n is the pose after n further steps and
        // can be indexed by frame.
        var seen = new List<Matrix4x4[]> { Limbs() };
        for (int i = 0; i < Frames; i++)
        {
            Runtime.Step();
            seen.Add(Limbs());
        }

        Press("Play");
        float farthest = 0f, mostTurned = 0f;
        // Only even frames are compared, 2 to 718. Two steps are played for each, which keeps
        // playback and the index into the list together.
        for (int frame = 2; frame < Frames; frame += 2)
        {
            Steps(2);
            var now = Limbs();
            for (int i = 0; i < now.Length; i++)
            {
                farthest = MathF.Max(farthest, Vector3.Distance(now[i].Translation, seen[frame][i].Translation));
                mostTurned = MathF.Max(mostTurned, Rotations.AngleBetween(Turn(now[i]), Turn(seen[frame][i])));
            }
        }

        Assert.InRange(farthest, 0f, 0.02f);
        Assert.InRange(mostTurned, 0f, 1f);

        // Bones are strung together in the order of the animators, which are looked up once, so an
        // index means the same bone in every snapshot. The bone matrix stands on the left because
        // System.Numerics applies the left factor first: into the figure, then into the world.
        Matrix4x4[] Limbs() => [.. animators.SelectMany(animator =>
        {
            var place = animator.Transform.ToWorldMatrix();
            return animator.BoneMatrices.ToArray().Select(bone => bone * place);
        })];
    }

    [Fact]
    public void Every_button_does_what_it_says_and_then_the_game_goes_on()
    {
        Begin();
        // Five seconds are recorded, and the times expected below follow from that length.
        Steps(300);
        var runner = SceneManager.FindByName("Runner 5")!.Transform;
        var ball = SceneManager.Find<RigidBody>()!;
        var (place, turn, flight) = (runner.Position, runner.Rotation, ball.Velocity);

        Press("Play");
        Steps(60);
        Assert.InRange(Time(), 0.9f, 1.1f);
        Press("Pause");
        Steps(1);
        float paused = Time();
        Steps(30);
        Assert.Equal(paused, Time());
        // Half of five seconds is 2.5.
        SceneManager.FindByName("Seek")!.Get<Slider>()!.Value = 0.5f;
        Steps(2);
        Assert.InRange(Time(), 2.4f, 2.6f);
        Press("Pause");
        Press("Backwards");
        // One second backwards from 2.5 leads to 1.5. A further second at quarter speed leads to
        // 1.25.
        Steps(60);
        Assert.InRange(Time(), 1.4f, 1.6f);
        Press("Speed");
        Press("x0.25");
        Steps(60);
        Assert.InRange(Time(), 1.15f, 1.35f);
        Press("Speed");
        Press("x2");
        Press("Loop");
        // Still backwards, now at double speed: 1.25 - 2 passes the start by 0.75, and the loop
        // carries that over to the end, 5 - 0.75 = 4.25.
        Steps(60);
        Assert.InRange(Time(), 3.9f, 4.5f);
        Assert.Equal(PlaybackEndBehaviour.EndPlayback, ReplayManager.Settings.PlaybackOptions.PlaybackEndBehaviour);

        Press("Live");
        Assert.False(ReplayManager.IsReplayingAny);
        // Place and velocity must come back exactly as noted before playback; the rotation is
        // allowed a small error.
        Assert.Equal((place, flight), (runner.Position, ball.Velocity));
        Assert.InRange(Rotations.AngleBetween(turn, runner.Rotation), 0f, 0.2f);
        Steps(60);
        Assert.InRange(Vector3.Distance(place, runner.Position), 0.5f, 8f);

        static float Time() => float.Parse(SceneManager.FindByName("Time")!.Get<Label>()!.Text.Split(' ')[0], CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// Fails the test when the matrix can't be taken apart, rather than comparing a meaningless
    /// rotation.
    /// </summary>
    private static Quaternion Turn(Matrix4x4 matrix)
    {
        Assert.True(Matrix4x4.Decompose(matrix, out _, out var rotation, out _));
        return rotation;
    }

    private static void Begin()
    {
        Runtime.Start(seed: 1);
        DemoScenes.Register();
        SceneManager.Load("ReplayDemo");
        Runtime.Step();
    }

    private static void Steps(int count)
    {
        for (int i = 0; i < count; i++) Runtime.Step();
    }

    /// <summary>
    /// A button that refuses the press fails the test at once.
    /// </summary>
    private static void Press(string button) => Assert.True(SceneManager.FindByName(button)!.Get<Button>()!.Press());
}
