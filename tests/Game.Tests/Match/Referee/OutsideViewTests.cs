/*
 * Films the real match scene, loaded by RefereeOnPitch, and checks that the outside cameras show
 * what the referee needs and that changing views leaves no trace in the picture. The tests put
 * ball and Avatar in place, choose a view through Cameras, a button or a key, let time run and
 * read the current camera. Two of them compare the first step of a view with a later one, so how
 * long they run before each reading matters. The last one loads the scene again to see how long a
 * choice is kept.
 */
using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Career;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Match;

namespace Whistlemark.Tests.Match.Referee;

public sealed class OutsideViewTests : RefereeOnPitch
{
    /// <summary>Near and far touchline, corners, and the two apart across and along the pitch: x and z from the middle.</summary>
    private static readonly (Vector2 Ball, Vector2 Referee)[] situations =
    [
        (new(0f, 0f), new(-10f, 2f)), (new(-35f, 10f), new(-22f, 5f)), (new(-35f, 54f), new(-15f, 40f)), (new(35f, -54f), new(15f, -40f)),
        (new(34f, 0f), new(-4f, 0f)), (new(-35f, -20f), new(2f, -20f)), (new(-10f, -30f), new(-12f, 8f)), (new(-35f, 30f), new(-36f, 0f)),
    ];

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void Ball_and_referee_are_seen_above_the_questions(int camera)
    {
        Cameras.SetMode(CameraMode.BroadcastTV);
        // SetMode lands on the first television camera, and each press moves one further.
        for (int i = 0; i < camera; i++) Press("CameraButton");
        var ball = SceneManager.FindByTag("Ball")!;
        // Physics would otherwise carry the ball away from the place it is given.
        ball.Get<RigidBody>()!.IsKinematic = true;
        foreach (var (ballAt, refereeAt) in situations)
        {
            // The second number of each pair is z on the ground, not height.
            ball.Transform.Position = Pitch.Centre + new Vector3(ballAt.X, 0.1f, ballAt.Y);
            Avatar.Transform.Position = Pitch.Centre + new Vector3(refereeAt.X, 0f, refereeAt.Y);
            // The scene isn't loaded again between situations, so the camera needs this time to
            // come over from the last one.
            Run(4f);
            foreach (var place in (Vector3[])[ball.Transform.Position, Avatar.Transform.Position])
            {
                var seen = Cameras.CurrentCamera!.WorldToViewport(place);
                // The picture runs from 0 to 1 both ways, and its lower part, up to AboveTheDesk
                // of 720, is taken by the questions. Z must be above 0 because a point behind the
                // camera can also fall between 0 and 1.
                Assert.True(seen is { X: > 0f and < 1f, Y: > MatchHud.AboveTheDesk / 720f and < 1f, Z: > 0f }, $"ball {ballAt}, referee {refereeAt}: {place} at {seen}");
            }
        }
    }

    /// <summary>The first picture of each view was taken from below the grass.</summary>
    [Fact]
    public void Each_view_begins_where_it_stays()
    {
        for (int i = 0; i < 5; i++)
        {
            UserInput.Feed(InputEvent.Of(Key.C, true));
            Runtime.Step();
            // Released before the next step, so that the next pass feeds a new press.
            UserInput.Feed(InputEvent.Of(Key.C, false));
            var first = Cameras.CurrentCamera!.Transform.Position;
            Run(0.1f);
            Assert.InRange(Vector3.Distance(first, Cameras.CurrentCamera.Transform.Position), 0f, 1f);
        }
    }

    /// <summary>For a second the picture still grew or shrank, from what it was when this camera last filmed.</summary>
    [Fact]
    public void Television_comes_back_with_the_lens_that_play_needs()
    {
        var ball = SceneManager.FindByTag("Ball")!;
        ball.Get<RigidBody>()!.IsKinematic = true;
        Cameras.SetMode(CameraMode.BroadcastTV);
        Stand(-30f);
        float near = Cameras.CurrentCamera!.FieldOfView;
        Cameras.SetMode(CameraMode.ThirdPerson);
        Stand(30f);
        Cameras.SetMode(CameraMode.BroadcastTV);
        // 0.02 seconds round to a single step, the first one that television films again.
        Run(0.02f);
        float first = Cameras.CurrentCamera.FieldOfView;
        Run(3f);
        Assert.Equal(Cameras.CurrentCamera.FieldOfView, first, 0.5f);
        // Without this a lens that never changes would pass too: the far side must need one
        // narrower by over 5 degrees.
        Assert.True(first < near - 5f);

        void Stand(float x)
        {
            ball.Transform.Position = Pitch.Centre + new Vector3(x, 0.1f, 0f);
            Avatar.Transform.Position = Pitch.Centre + new Vector3(x, 0f, 5f);
            Run(3f);
        }
    }

    [Fact]
    public void The_chosen_view_lasts_for_the_match()
    {
        Assert.Equal("Third Person Camera", Cameras.CurrentCamera!.Name);
        Press("CameraButton");
        Assert.Equal("Broadcast Camera", FirstViewOfNextHalf());
        MatchSelection.Select(new MatchData { homeTeam = "A", awayTeam = "B" }, weekIndex: 0, matchIndex: 0);
        Assert.Equal("Third Person Camera", FirstViewOfNextHalf());

        static string FirstViewOfNextHalf()
        {
            // The choice outlives the scene and ends when another match is selected. The switcher
            // is looked up anew, since Cameras still holds the one from before the load.
            SceneManager.Load(SceneManager.Active.Name);
            Run(0.1f);
            return SceneManager.Find<CameraSwitcher>()!.CurrentCamera!.Name;
        }
    }
}
