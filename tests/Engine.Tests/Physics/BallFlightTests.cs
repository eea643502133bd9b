/*
 * Holds the ball's movement to numbers: bounces, free flight, ground passes, throws, rebounds from
 * a post, and whether a run can be repeated exactly. Each test builds a Pitch, sets the ball going
 * and watches it once a frame. Frames come sixty times a second and physics steps fifty times, so
 * several tests have to allow for frames in which the ball hasn't moved.
 */
using System.Numerics;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Running;

namespace Whistlemark.Engine.Tests.Physics;

public sealed class BallFlightTests
{
    [Fact]
    public void A_dropped_ball_bounces_lower_each_time_and_comes_to_rest()
    {
        var pitch = new Pitch();
        pitch.Shoot(new Vector3(0f, 2f + Pitch.BallRadius, 0f), Vector3.Zero);
        var apexes = new List<float>();
        float before = 2f, last = 2f;
        pitch.Run(6f, () =>
        {
            float height = pitch.BallHeight;
            // A height counts as a peak when it is above both the height before and the one after.
            // Starting with both at 2 keeps the drop itself out of the list.
            if (last > before + 1e-4f && last > height + 1e-4f) apexes.Add(last);
            // Frames without a physics step repeat the last height and are skipped. Otherwise a
            // peak could end up next to its own copy and be missed.
            if (height != last) (before, last) = (last, height);
        });

        // The grass gives back 0.65 of the speed, so each peak is 0.65² = 0.4225 of the one
        // before: 2, 0.845, 0.357, 0.151.
        Assert.Equal(0.84f, apexes[0], 0.02f);
        Assert.Equal(0.36f, apexes[1], 0.02f);
        Assert.Equal(0.15f, apexes[2], 0.02f);
        Assert.Equal(0f, pitch.BallHeight, 0.001f);
        Assert.Equal(Vector3.Zero, pitch.Ball.Velocity);
    }

    [Fact]
    public void A_flight_follows_the_formula_that_passes_are_aimed_with()
    {
        var pitch = new Pitch();
        pitch.Shoot(new Vector3(0f, 1f, 0f), new Vector3(0f, 9f, 15f));
        // 1.8 s: a whole number of frames and of physics steps.
        pitch.Run(1.8f);
        // This gives 1 + 16.2 - 15.89 = 1.31 m, so the ball is still in the air and no bounce
        // disturbs the sum. Forward it is plainly 15 * 1.8 = 27, which leaves no room for drag.
        Assert.Equal(1f + 9f * 1.8f - 0.5f * 9.81f * 1.8f * 1.8f, pitch.Ball.Position.Y, 0.01f);
        Assert.Equal(27f, pitch.Ball.Position.Z, 0.01f);
    }

    /// <summary>Where passes are, and where they end: team play is tuned to these.</summary>
    [Theory]
    [InlineData(7f, 5f, 0.82f, 14f)]
    [InlineData(10f, 10f, 1.20f, 24f)]
    [InlineData(15f, 20f, 1.66f, 42f)]
    [InlineData(22f, 20f, 1.04f, 70f)]
    public void A_ground_pass_takes_its_time(float speed, float distance, float seconds, float restsAt)
    {
        var pitch = new Pitch();
        pitch.Ball.Velocity = new Vector3(0f, 0f, speed);
        float reached = 0f, time = 0f;
        pitch.Run(20f, () =>
        {
            time += GameTime.StepSeconds;
            // Zero means not there yet, so only the first frame at or past the distance is kept.
            if (reached == 0f && pitch.Ball.Position.Z >= distance) reached = time;
        });
        Assert.Equal(seconds, reached, 0.04f);
        Assert.Equal(restsAt, pitch.Ball.Position.Z, restsAt * 0.03f);
    }

    /// <summary>A throw-in and two throws of a keeper, from where the hands let go.</summary>
    [Theory]
    [InlineData(13.4f, 6.7f, 21f, 43f)]
    [InlineData(18f, 4.5f, 21f, 50f)]
    [InlineData(24f, 7f, 38f, 91f)]
    public void A_throw_lands_and_rests(float forward, float up, float lands, float rests)
    {
        var pitch = new Pitch();
        pitch.Shoot(new Vector3(0f, 1.9f, 0f), new Vector3(0f, up, forward));
        float landed = 0f;
        pitch.Run(20f, () =>
        {
            // The throw starts far above 0.15, so the first time below it is the landing. A fast
            // ball covers 24 / 60 = 0.4 m between two looks, which the tolerance of 1.5 m takes
            // in.
            if (landed == 0f && pitch.BallHeight < 0.15f) landed = pitch.Ball.Position.Z;
        });
        Assert.Equal(lands, landed, 1.5f);
        Assert.Equal(rests, pitch.Ball.Position.Z, 4f);
    }

    [Theory]
    [InlineData(5f)]
    [InlineData(35f)]
    public void A_post_throws_a_ball_back_at_any_speed(float speed)
    {
        Collision met = default;
        var pitch = new Pitch(pitch =>
        {
            Pitch.Post(new Vector3(0f, 0f, 5f));
            pitch.Ball.Owner.Add(new Feeler { Entered = collision => met = collision });
        });
        pitch.Ball.UseGravity = false;
        for (int shot = 0; shot < 40; shot++)
        {
            // Cleared before each shot, so that a ball that slips past the post fails on a missing
            // name and can't pass on the hit before.
            met = default;
            // Each a little later in the physics step than the one before.
            pitch.Shoot(new Vector3(0f, 1f, shot * 0.02f), new Vector3(0f, 0f, speed));
            pitch.Run(1.2f);
            Assert.Equal("post", met.Object?.Name);
            Assert.Equal(speed, met.VelocityBefore.Z, 0.01f);
            // The post's surface gives back 0.7 of the speed.
            Assert.Equal(-0.7f * speed, met.VelocityAfter.Z, 0.01f * speed);
            Assert.Equal(-1f, met.Normal.Z, 0.01f);
        }
    }

    [Fact]
    public void The_same_match_of_bounces_ends_in_the_same_place_to_the_bit()
    {
        // Each Play builds a new Pitch, which starts the runtime again with the same seed, so
        // Chance deals the same shots. The lists are compared element by element without
        // tolerance.
        Assert.Equal(Play(), Play());

        static List<Vector3> Play()
        {
            var pitch = new Pitch(static _ =>
            {
                for (int i = -3; i <= 3; i++) Pitch.Post(new Vector3(i, 0f, 0f));
                Pitch.Box("wall", new Vector3(0f, 1f, 3f), new Vector3(20f, 2f, 0.5f), new Surface(0.5f, 0.5f));
            });
            var ends = new List<Vector3>();
            for (int i = 0; i < 60; i++)
            {
                pitch.Shoot(new Vector3(0f, 1f, -12f), new Vector3(Chance.Range(-8f, 8f), Chance.Range(0f, 5f), Chance.Range(10f, 30f)));
                pitch.Run(3f);
                ends.Add(pitch.Ball.Position);
            }

            return ends;
        }
    }
}
