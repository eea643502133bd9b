using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Profile;

namespace Whistlemark.Tests.Match.Referee;

public sealed class AvatarTests : RefereeOnPitch
{
    [Theory]
    [InlineData(CameraMode.ThirdPerson, 0.04f, 0f)]
    [InlineData(CameraMode.ThirdPerson, 0.06f, 0.18f)]
    [InlineData(CameraMode.ThirdPerson, 0.5f, 1.5f)]
    [InlineData(CameraMode.ThirdPerson, 0.85f, 5.355f)]
    [InlineData(CameraMode.ThirdPerson, 1f, 6.3f)]
    [InlineData(CameraMode.BroadcastTV, 0.08f, 0f)]
    [InlineData(CameraMode.BroadcastTV, 0.5f, 1.5f)]
    [InlineData(CameraMode.BroadcastTV, 1f, 6.3f)]
    public void The_stick_sets_the_pace(CameraMode camera, float push, float metresASecond)
    {
        Cameras.SetMode(camera);
        UserInput.Feed(InputEvent.Of(PadAxis.LeftY, push));
        Run(0.5f);
        Assert.Equal(metresASecond, Velocity().Length(), 0.03f);
    }

    [Fact]
    public void The_keyboard_walks_sprints_and_turns()
    {
        UserInput.Feed(InputEvent.Of(Key.W, true));
        Run(0.5f);
        Assert.Equal(3f, Velocity().Length(), 0.03f);
        UserInput.Feed(InputEvent.Of(Key.LeftShift, true));
        Run(0.5f);
        Assert.Equal(6.3f, Velocity().Length(), 0.03f);
        var before = Avatar.Transform.Forward;
        UserInput.Feed(InputEvent.Of(Key.Right, true));
        Run(0.5f);
        Assert.InRange(Vectors.Angle(before, Avatar.Transform.Forward), 45f, 75f);
    }

    [Theory]
    [InlineData(0, 1f)]
    [InlineData(1, 1f)]
    [InlineData(50, 1.198f)]
    [InlineData(100, 1.4f)]
    [InlineData(150, 1.4f)]
    public void Bought_speed_shows_on_the_pitch(int level, float factor)
    {
        new RefereeData { upgrades = { speedLevel = level } }.Save();
        Begin();
        UserInput.Feed(InputEvent.Of(PadAxis.LeftY, 1f));
        Run(0.5f);
        Assert.Equal(6.3f * factor, Velocity().Length(), 0.03f);
    }

    /// <summary>Ahead is where he looks, or into the picture when he is filmed from outside.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void Ahead_leads_into_the_picture_of_every_camera(int switches)
    {
        for (int i = 0; i < switches; i++) Press("CameraButton");
        UserInput.Feed(InputEvent.OfMouseTravel(new Vector2(700f, 0f)));
        UserInput.Feed(InputEvent.Of(Key.W, true));
        Run(1f);
        Assert.InRange(Vectors.Angle(Velocity(), Cameras.CurrentCameraTransform!.Forward.Flat()), 0f, 8f);
    }

    [Theory]
    [InlineData(0.05f, 0f)]
    [InlineData(0.2f, 5f)]
    [InlineData(1f, 5f)]
    public void A_body_without_an_avatar_walks_at_one_pace(float push, float metresASecond)
    {
        Cameras.SetMode(CameraMode.BroadcastTV);
        var body = new SceneObject("Body").Add(new RigidBody { IsKinematic = true });
        body.Owner.Add(new BroadcastFacingRigidbodyMotor { inputRouter = Router });
        UserInput.Feed(InputEvent.Of(PadAxis.LeftX, push));
        Run(0.1f);
        var start = body.Position;
        Run(1f);
        Assert.Equal(metresASecond, Vector3.Distance(start, body.Position), 0.11f);
    }

    [Fact]
    public void Without_the_controls_he_stops_at_once_though_the_key_is_held()
    {
        UserInput.Feed(InputEvent.Of(Key.W, true));
        Run(0.5f);
        Router.SetInputEnabled(false);
        Runtime.Step();
        Assert.Equal(0f, Velocity().Length(), 3);
        Router.SetInputEnabled(true);
        Assert.Equal(3f, Velocity().Length(), 0.2f);
    }

    /// <summary>The mouse turns his head, except where there is something to click.</summary>
    [Fact]
    public void The_mouse_points_only_when_it_should()
    {
        var pitch = new Vector2(640f, 400f);
        var whistle = SceneManager.FindByName("StartMatchButton")!.Get<Button>()!;
        whistle.Click.Add(static () => TimerController.Instance!.isMatchStarted = true);
        Click(pitch);
        Assert.False(UserInput.MouseCaptured, "whoever has clicked at the kits wants to click for the kick-off too");
        Click(whistle.Rect.ScreenCentre);
        Assert.True(UserInput.MouseCaptured);
        Click(pitch);
        Assert.True(UserInput.MouseCaptured, "with the ball at his feet he shoots");
        Avatar.Transform.Position = Pitch.Centre;
        Click(pitch);
        Assert.False(UserInput.MouseCaptured);
        Click(pitch);
        Assert.True(UserInput.MouseCaptured);

        Hold(Key.LeftAlt, true);
        Assert.False(UserInput.MouseCaptured);
        Hold(Key.LeftAlt, false);
        Assert.True(UserInput.MouseCaptured);
        Cameras.SetMode(CameraMode.BroadcastTV);
        Run(0.1f);
        Assert.False(UserInput.MouseCaptured);

        static void Click(Vector2 place)
        {
            foreach (var phase in (ReadOnlySpan<PointerPhase>)[PointerPhase.Move, PointerPhase.Down, PointerPhase.Up])
            {
                UserInput.Feed(InputEvent.Of(phase, place));
                Run(0.05f);
            }
        }

        static void Hold(Key key, bool down)
        {
            UserInput.Feed(InputEvent.Of(key, down));
            Run(0.05f);
        }
    }

    [Fact]
    public void He_jumps_from_the_ground_only()
    {
        float highest = 0f, ground = Avatar.Transform.Position.Y;
        Avatar.JumpButton();
        Run(0.2f);
        Avatar.JumpButton();
        Run(1.5f, () => highest = MathF.Max(highest, Avatar.Transform.Position.Y - ground));
        Assert.InRange(highest, 0.7f, 1f);
        Assert.Equal(ground, Avatar.Transform.Position.Y, 2);
    }

    /// <summary>Wherever he runs he stays inside the stands, and so does the picture.</summary>
    [Fact]
    public void Nobody_runs_or_looks_through_a_wall()
    {
        var met = new List<Collider>();
        UserInput.Feed(InputEvent.Of(Key.W, true));
        for (int way = 0; way < 16; way++)
        {
            Avatar.Transform.Position = Pitch.Centre;
            Avatar.Transform.Rotation = Rotations.Euler(0f, way * 22.5f, 0f);
            Run(16f, () =>
            {
                var eye = Cameras.CurrentCameraTransform!.Position;
                met.Clear();
                PhysicsWorld.OverlapSphere(eye, 0.05f, met);
                Assert.Empty(met);
            });
            var place = Avatar.Transform.Position - Pitch.Centre;
            Assert.InRange(MathF.Abs(place.X), 0f, 43f);
            Assert.InRange(MathF.Abs(place.Z), 0f, 61.5f);
            // Along the wall, with the stand at his back.
            UserInput.Feed(InputEvent.OfMouseTravel(new Vector2(1800f, -200f)));
            Run(0.1f);
            UserInput.Feed(InputEvent.OfMouseTravel(new Vector2(0f, 200f)));
        }
    }

    [Fact]
    public void The_ball_goes_where_the_preview_pointed()
    {
        var ball = SceneManager.FindByTag("Ball")!.Get<RigidBody>()!;
        UserInput.Feed(InputEvent.OfMouseTravel(new Vector2(-60f, 30f)));
        UserInput.Feed(InputEvent.Of(Key.LeftControl, true));
        Run(0.3f);
        var line = Avatar.divereComponents!.trajectoryLineRenderer!.trajectoryLine!;
        Assert.True(line.Owner.ActiveInHierarchy);
        // Behind the ball the curve is already the flight.
        var shown = line.Points[^1] - line.Points[^2];
        UserInput.Feed(InputEvent.Of(Key.LeftControl, false));
        Run(0.05f);
        Assert.True(ball.Velocity.Length() > 8f);
        Assert.InRange(Vectors.Angle(shown.Flat(), ball.Velocity.Flat()), 0f, 4f);
    }
}
