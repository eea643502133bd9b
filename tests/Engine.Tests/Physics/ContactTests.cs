/*
 * Tests which calls the two sides of a contact receive, and how the ball reacts to bodies that are
 * moved by hand and not by physics. Most scenes are built in the callback of Pitch, with a Feeler
 * on whoever should listen; its notes are then compared as words in order. Other tests move
 * transforms between frames, as game logic does, and read the ball's speed and place. Since frames
 * and physics steps run at different rates, several tests wait or repeat themselves at shifted
 * starts.
 */
using System.Numerics;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;

namespace Whistlemark.Engine.Tests.Physics;

/// <summary>Who is told what about the ball, and what it feels from those who run into it.</summary>
public sealed class ContactTests
{
    /// <summary>A zone around the origin, the ball at rest in it. What happens then, and what the zone is told.</summary>
    private static readonly Dictionary<string, (Action<Pitch, SceneObject> Act, string[] Told)> zoneCases = new()
    {
        ["nothing happens"] = (static (_, _) => { }, ["stay ball"]),
        ["the ball is put elsewhere"] = (static (pitch, _) => pitch.Ball.Position = new Vector3(50f, 0.11f, 0f), ["out ball"]),
        ["the ball is switched off"] = (static (pitch, _) => pitch.Ball.Owner.SetActive(false), ["out ball"]),
        ["the ball is destroyed"] = (static (pitch, _) => pitch.Ball.Owner.Destroy(), ["stay ball", "out ball"]),
        ["the ball is taken in hand"] = (static (pitch, _) => pitch.Ball.IsKinematic = true, ["stay ball"]),
        ["the ball is carried out"] = (static (pitch, _) =>
        {
            pitch.Ball.IsKinematic = true;
            // With keepWorld false the ball keeps its local place (0, 0.11, 0), now under a hand 5
            // m up. That lifts it to 5.11, out of a zone that ends at a height of 1.
            pitch.Ball.Transform.SetParent(Pitch.Put("hand", new Vector3(0f, 5f, 0f)).Transform, keepWorld: false);
        }, ["out ball"]),
        ["the zone moves away"] = (static (_, zone) => zone.Transform.Position = new Vector3(9f, 0f, 0f), ["out ball"]),
        ["the listener is disabled"] = (static (_, zone) => zone.Get<Feeler>()!.Enabled = false, []),
        ["the zone itself is disabled"] = (static (_, zone) => zone.Get<BoxCollider>()!.Enabled = false, ["out ball"]),
    };

    /// <summary>
    /// Only the names become test data; the test looks up the action and the expected words by
    /// name.
    /// </summary>
    public static TheoryData<string> ZoneCases => [.. zoneCases.Keys];

    [Theory]
    [MemberData(nameof(ZoneCases))]
    public void A_zone_is_told_about_the_ball_when(string happening)
    {
        // Filled in by the callback, which runs inside the constructor of Pitch, so it is set
        // before the first use below.
        SceneObject zone = null!;
        var pitch = new Pitch(_ =>
        {
            zone = Pitch.Box("zone", Vector3.Zero, new Vector3(2f), trigger: true).Owner;
            zone.Add<Feeler>();
        });
        var felt = zone.Get<Feeler>()!.Felt;
        pitch.Run(0.1f);
        Assert.Equal("in ball", felt[0]);
        Assert.All(felt[1..], static call => Assert.Equal("stay ball", call));

        // Drops the notes from settling in, so that only what follows the act is compared.
        felt.Clear();
        // A frame may pass without a physics step, so the loop below steps until the first note
        // comes. The frame limit ends it for the disabled listener, who must hear nothing.
        zoneCases[happening].Act(pitch, zone);
        while (felt.Count == 0 && GameTime.Frame < 20) Runtime.Step();
        // Destruction gives two notes, one more stay and then the out, while the loop has stopped
        // at the first.
        if (happening == "the ball is destroyed") Runtime.Step();
        Assert.Equal(zoneCases[happening].Told, felt);
    }

    [Fact]
    public void A_bounce_is_one_hit_and_one_parting_for_both_sides()
    {
        var pitch = new Pitch(static pitch =>
        {
            Pitch.Post(new Vector3(0f, 0f, 3f)).Owner.Add<Feeler>();
            pitch.Ball.Owner.Add<Feeler>();
            pitch.Ball.UseGravity = false;
        });
        // The ball lies on the grass at first. This lets that contact begin, and the notes are
        // then cleared, so the list starts with the parting from the grass.
        pitch.Run(0.1f);
        pitch.Ball.Get<Feeler>()!.Felt.Clear();
        pitch.Shoot(new Vector3(0f, 1f, 0f), new Vector3(0f, 0f, 10f));
        pitch.Run(1f);
        // Without gravity the ball flies level at a height of 1 m and meets nothing but the post.
        // Whole lists are compared, so a second hit or a rub in between would fail.
        Assert.Equal(["leave grass", "hit post", "leave post"], pitch.Ball.Get<Feeler>()!.Felt);
        Assert.Equal(["hit ball", "leave ball"], SceneManager.FindByName("post")!.Get<Feeler>()!.Felt);
    }

    [Fact]
    public void A_body_hears_of_what_touches_its_limbs()
    {
        var pitch = new Pitch(static _ =>
        {
            var body = Pitch.Put("keeper", new Vector3(0f, 0f, 2f));
            body.Add(new RigidBody { IsKinematic = true });
            body.Add<Feeler>();
            // The collider sits on a child, the rigid body and the listener on its parent. The
            // note must reach the parent.
            new SceneObject("arm", body.Transform).Add(new CapsuleCollider { Radius = 0.2f });
        });
        pitch.Ball.Velocity = new Vector3(0f, 0f, 5f);
        pitch.Run(1f);
        Assert.Equal("hit ball", SceneManager.FindByName("keeper")!.Get<Feeler>()!.Felt[0]);
    }

    /// <summary>
    /// Runners move sixty times a second and the ball fifty times: it must leave at their true speed whenever
    /// they reach it, and not at all when somebody is merely put there.
    /// </summary>
    [Theory]
    [InlineData(6.2f)]
    [InlineData(3f)]
    public void A_runner_pushes_the_ball_with_his_true_speed(float speed)
    {
        SceneObject runner = null!;
        var pitch = new Pitch(_ =>
        {
            runner = Pitch.Put("runner", new Vector3(0f, 0f, -2f));
            // A surface that gives nothing back makes the ball leave at the runner's own speed;
            // with some bounce it would be faster.
            runner.Add(new CapsuleCollider { Center = new Vector3(0f, 0.9f, 0f), Height = 1.8f, Radius = 0.3f, Surface = new Surface(0f, 0.3f) });
        });
        for (int run = 0; run < 12; run++)
        {
            // Each run starts 0.017 m further back, so the runner meets the ball at different
            // moments between frame and physics step.
            runner.Transform.Position = new Vector3(0f, 0f, -2f - run * 0.017f);
            pitch.Shoot(new Vector3(0f, Pitch.BallRadius, 0f), Vector3.Zero);
            float fastest = 0f;
            pitch.Run(2.5f / speed, () =>
            {
                // At 6.2 m/s this is 0.103 m a frame. Taken over a physics step of 0.02 s it would
                // look like 5.2 m/s, which is the error this test would catch.
                runner.Transform.Position += new Vector3(0f, 0f, speed / 60f);
                // The highest speed is kept, not the last one, because the ball may roll ahead and
                // slow down on the grass.
                fastest = MathF.Max(fastest, pitch.Ball.Velocity.Z);
            });
            Assert.Equal(speed, fastest, speed * 0.02f);
        }
    }

    [Fact]
    public void Somebody_put_beside_the_ball_does_not_shoot_it_away()
    {
        SceneObject walker = null!;
        var pitch = new Pitch(_ =>
        {
            walker = Pitch.Put("walker", new Vector3(0f, 0f, -30f));
            walker.Add(new CapsuleCollider { Center = new Vector3(0f, 0.9f, 0f), Height = 1.8f, Radius = 0.3f });
        });
        // A jump of almost 30 m in one frame, ending in an overlap with the ball. It must be taken
        // as being put there, not as a speed.
        walker.Transform.Position = new Vector3(0f, 0f, -0.3f);
        pitch.Run(1f);
        Assert.Equal(0f, pitch.Ball.Velocity.Length(), 0.01f);
        // The ball is pushed just clear. The capsule's round foot has its centre at 0.3 m and the
        // ball at 0.11, so radii of 0.41 together need about 0.36 m along z, which puts the ball
        // near 0.06.
        Assert.InRange(pitch.Ball.Position.Z, 0.05f, 0.12f);

        // A small step aside is a warp only for those who say so.
        walker.Transform.Position = new Vector3(0f, 0f, -0.1f);
        // Told after the move and before the next step. Taken as walking, 0.2 m in a frame would
        // be 12 m/s.
        PhysicsWorld.NoteWarp(walker);
        pitch.Run(1f);
        Assert.Equal(0f, pitch.Ball.Velocity.Length(), 0.01f);
    }

    [Fact]
    public void A_squeezed_ball_stays_on_the_grass()
    {
        SceneObject left = null!, right = null!;
        var pitch = new Pitch(_ => (left, right) = (Runner("left"), Runner("right")));
        for (int run = 0; run < 50; run++)
        {
            // Shifts one of the two sideways by chance, so the ball is also caught off the line
            // between them.
            var offset = new Vector3(0f, 0f, Chance.Range(-0.2f, 0.2f));
            left.Transform.Position = new Vector3(-1.5f, 0f, 0f);
            right.Transform.Position = new Vector3(1.5f, 0f, 0f) + offset;
            pitch.Shoot(new Vector3(0f, Pitch.BallRadius, 0f), Vector3.Zero);
            // In 24 frames each covers 1.92 m from 1.5 m away, so they run into and through each
            // other with the ball in between.
            pitch.Run(0.4f, () =>
            {
                left.Transform.Position += new Vector3(0.08f, 0f, 0f);
                right.Transform.Position -= new Vector3(0.08f, 0f, 0f);
                // Checked in each frame: the ball may be squeezed upwards, but not into the grass
                // by more than a tenth of a millimetre.
                Assert.InRange(pitch.BallHeight, -0.0001f, 1f);
            });
        }

        static SceneObject Runner(string name)
        {
            // Parked 9 m off, away from the ball, until the first run puts him in place.
            var runner = Pitch.Put(name, new Vector3(9f, 0f, 0f));
            runner.Add(new CapsuleCollider { Center = new Vector3(0f, 0.9f, 0f), Height = 1.8f, Radius = 0.3f, Surface = new Surface(0.2f, 0.3f) });
            return runner;
        }
    }

    [Fact]
    public void A_held_ball_keeps_no_speed_and_flies_from_the_hand_when_let_go()
    {
        var pitch = new Pitch();
        var hand = Pitch.Put("hand", new Vector3(2f, 2f, 0f));
        pitch.Ball.Velocity = new Vector3(0f, 0f, 9f);
        pitch.Ball.IsKinematic = true;
        // Written once before and once after the ball is taken in hand. Neither speed may be left
        // when it is let go.
        pitch.Ball.Velocity = new Vector3(0f, 0f, 9f);
        pitch.Ball.Transform.SetParent(hand.Transform, keepWorld: false);
        pitch.Ball.Transform.LocalPosition = Vector3.Zero;
        // Exact in each frame: a held ball follows its parent without lag and without sinking
        // under gravity.
        pitch.Run(1f, () => Assert.Equal(hand.Transform.Position, pitch.Ball.Position));

        pitch.Ball.IsKinematic = false;
        Assert.Equal(Vector3.Zero, pitch.Ball.Velocity);
        pitch.Ball.Transform.SetParent(null);
        // Released from (2, 2, 0), the ball gets 5 m/s whatever its mass, so 0.3 s take it 1.5 m
        // forward while it falls 0.44 m.
        pitch.Ball.AddForce(new Vector3(0f, 0f, 5f), ForceMode.VelocityChange);
        pitch.Run(0.3f);
        Assert.Equal(1.5f, pitch.Ball.Position.Z, 0.01f);
        Assert.Equal(2f - 0.5f * 9.81f * 0.3f * 0.3f, pitch.Ball.Position.Y, 0.01f);
    }

    /// <summary>Each for one physics step, on a ball of 0.43 kg.</summary>
    [Theory]
    [InlineData(ForceMode.Impulse, 1f / 0.43f)]
    [InlineData(ForceMode.VelocityChange, 1f)]
    [InlineData(ForceMode.Acceleration, 0.02f)]
    [InlineData(ForceMode.Force, 0.02f / 0.43f)]
    public void A_force_means_what_its_mode_says(ForceMode mode, float gained)
    {
        var pitch = new Pitch();
        pitch.Ball.AddForce(Vector3.UnitX, mode);
        // No step runs in between, so the speed must change within the call. Force and
        // acceleration count for one step of 0.02 s, impulse and force are divided by the mass: 1
        // / 0.43 = 2.33 and 0.02 / 0.43 = 0.047.
        Assert.Equal(gained, pitch.Ball.Velocity.X, 1e-5f);
    }

    [Fact]
    public void Drawn_between_physics_steps_the_ball_moves_evenly()
    {
        var pitch = new Pitch();
        pitch.Ball.UseGravity = false;
        pitch.Shoot(new Vector3(0f, 1f, 0f), new Vector3(0f, 0f, 12f));
        pitch.Run(0.1f);
        float last = pitch.Ball.SmoothPosition.Z;
        pitch.Run(0.5f, () =>
        {
            // 12 m/s is 0.2 m a frame. The physics position moves 0.24 m a step and stands still
            // in some frames, so it would fail here.
            Assert.Equal(0.2f, pitch.Ball.SmoothPosition.Z - last, 0.001f);
            last = pitch.Ball.SmoothPosition.Z;
        });
    }

    /// <summary>Limbs are only followed while the ball is about. Where they were last seen there is nothing.</summary>
    [Fact]
    public void An_arm_is_in_the_way_where_it_is_and_nowhere_else()
    {
        Animator keeper = null!;
        var pitch = new Pitch(_ =>
        {
            keeper = new SceneObject("keeper").Add(new Animator());
            keeper.Owner.Add(new LimbCollider { Animator = keeper, From = Bone.LeftShin, To = Bone.LeftFoot, Radius = 0.3f });
        });
        // The ball starts beside the keeper, so the limb has been near it at the origin before the
        // ball goes far away.
        pitch.Run(0.1f);
        pitch.Shoot(new Vector3(0f, 0.3f, -30f), Vector3.Zero);
        pitch.Run(0.1f);
        // Moved while the ball is 30 m off. The next shot passes the old place, the last one meets
        // the limb at the new.
        keeper.Transform.Position = new Vector3(15f, 0f, 0f);

        pitch.Shoot(new Vector3(0f, 0.3f, -3f), new Vector3(0f, 0f, 20f));
        pitch.Run(0.3f);
        Assert.True(pitch.Ball.Position.Z > 2f);

        pitch.Shoot(new Vector3(15f, 0.3f, -3f), new Vector3(0f, 0f, 20f));
        pitch.Run(0.3f);
        Assert.True(pitch.Ball.Position.Z < 0f);
    }
}
