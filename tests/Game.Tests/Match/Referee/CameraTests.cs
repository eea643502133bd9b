/*
 * Checks which camera films the match and what it points at, in scenes built by hand from a few
 * SceneObjects instead of the real pitch. One test sends CameraSwitcher round its cameras. The
 * next ones give PlayInView a referee and a ball and read the point and the Span it works out. The
 * last ones take a BroadcastTVCameraFollow from AddRig and read where it stands or how it is
 * turned. For these two, places and settings come first, then Runtime.Step lets the component act,
 * and only then is the result read.
 */
using System.Numerics;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Match;

namespace Whistlemark.Tests.Match.Referee;

public sealed class CameraTests
{
    /// <summary>
    /// xUnit makes a new instance for each case, so the runtime starts anew with the same seed
    /// before any object is made.
    /// </summary>
    public CameraTests() => Runtime.Start(seed: 1);

    [Fact]
    public void The_button_goes_round_all_cameras_and_one_is_on()
    {
        var parent = new SceneObject("Cameras");
        for (int i = 1; i <= 5; i++)
        {
            var camera = new SceneObject($"{i}", parent.Transform);
            camera.Add(new Camera());
            camera.Add(new AudioListener());
        }

        int modes = 0;
        var switcher = parent.Add(new CameraSwitcher());
        switcher.ModeChanged += _ => modes++;
        var seen = new List<string>();
        for (int i = 0; i < 6; i++)
        {
            // Checked before each press, so the camera that is on at the start counts too.
            Assert.Equal(switcher.CurrentCamera, Assert.Single(Camera.All));
            Assert.Single(SceneManager.FindAll<AudioListener>(), static ears => ears.IsActiveAndEnabled);
            seen.Add($"{switcher.CurrentCamera!.Name} {switcher.CurrentMode}");
            switcher.UI_SwitchCamera();
        }

        Assert.Equal(["2 ThirdPerson", "3 BroadcastTV", "4 BroadcastTV", "5 BroadcastTV", "1 FirstPerson", "2 ThirdPerson"], seen);
        // Six presses, but 3 to 4 and 4 to 5 stay within BroadcastTV and raise nothing. That
        // leaves 2 to 3, 5 to 1, 1 to 2 and again 2 to 3.
        Assert.Equal(4, modes);
        switcher.UI_SwitchCamera();
        // The press before went from 3 to 4. Asking for the mode that is already on still leads
        // back to its first camera, 3.
        switcher.SetMode(CameraMode.BroadcastTV);
        Assert.Equal("3", switcher.CurrentCamera!.Name);
    }

    /// <summary>
    /// With 30 metres between them the view rests halfway, at 15. With 90 halfway would be 45, so
    /// it stays 20 metres short of the ball instead, at 70.
    /// </summary>
    [Theory]
    [InlineData(30f, 15f)]
    [InlineData(90f, 70f)]
    public void Cameras_outside_look_at_referee_and_ball_or_stay_with_the_ball(float metresApart, float expected)
    {
        var ball = new SceneObject("Ball");
        ball.Transform.Position = new Vector3(0f, 0f, metresApart);
        var play = new SceneObject("Play").Add(new PlayInView { Referee = new SceneObject("Referee").Transform, Ball = ball.Transform });
        Runtime.Step();
        Assert.Equal(expected, play.Transform.Position.Z, 0.01f);
    }

    /// <summary>They turn more slowly than it flies, and would come to the goal after it.</summary>
    [Theory]
    [InlineData(8f, 0f)]
    [InlineData(25f, 4f)]
    public void Cameras_outside_look_ahead_of_a_shot(float speed, float expected)
    {
        var ball = new SceneObject("Ball").Transform;
        var play = new SceneObject("Play").Add(new PlayInView { Referee = new SceneObject("Referee").Transform, Ball = ball });
        for (int i = 0; i < 60; i++)
        {
            // The ball is moved by hand, so its speed can only be found from its positions.
            ball.Position += new Vector3(0f, 0f, speed * GameTime.StepSeconds);
            Runtime.Step();
        }

        Assert.Equal(expected, play.Span.Z - ball.Position.Z, 1f);
    }

    [Fact]
    public void A_celebration_far_from_the_referee_is_filmed_where_it_is()
    {
        // The lambda reads this variable at each call, so null ends the celebration and the view
        // returns to referee and ball, both at the origin.
        Vector3? dance = new Vector3(30f, 0f, -90f);
        var play = new SceneObject("Play").Add(new PlayInView
        {
            Referee = new SceneObject("Referee").Transform, Ball = new SceneObject("Ball").Transform, Elsewhere = () => dance,
        });
        Runtime.Step();
        Assert.Equal(dance, play.Transform.Position);
        dance = null;
        Runtime.Step();
        Assert.Equal(Vector3.Zero, play.Transform.Position);
    }

    /// <summary>Whatever else there is to see.</summary>
    [Theory]
    [InlineData(30f, 15f)]
    [InlineData(90f, 20f)]
    public void A_referee_who_is_sent_somewhere_sees_himself_on_his_way(float metres, float expected)
    {
        // Errand wins over Elsewhere. The view goes halfway, 15 of 30 metres, but for 90 metres it
        // stops 20 from the referee and not at 45.
        var play = new SceneObject("Play").Add(new PlayInView
        {
            Referee = new SceneObject("Referee").Transform, Ball = new SceneObject("Ball").Transform,
            Elsewhere = static () => new Vector3(30f, 0f, -90f), Errand = () => new Vector3(0f, 0f, metres),
        });
        Runtime.Step();
        Assert.Equal(new Vector3(0f, 0f, expected), play.Transform.Position);
    }

    /// <summary>
    /// Without KeepsBoth a ball at 90 metres pulls the view to 70. With it the middle, 45, holds
    /// and Span still ends at the ball.
    /// </summary>
    [Fact]
    public void Who_has_a_way_to_find_while_others_play_stays_in_the_picture()
    {
        var ball = new SceneObject("Ball");
        ball.Transform.Position = new Vector3(0f, 0f, 90f);
        var play = new SceneObject("Play").Add(new PlayInView
        {
            Referee = new SceneObject("Referee").Transform, Ball = ball.Transform, KeepsBoth = static () => true,
        });
        Runtime.Step();
        Assert.Equal((45f, 90f), (play.Transform.Position.Z, play.Span.Z));
    }

    /// <summary>On a place of 110 by 80 metres, with a picture of 16 to 9.</summary>
    [Theory]
    [InlineData(18f, 50f, 50f, 23f, 15.7f)]
    [InlineData(18f, -50f, -10f, -23f, -10f)]
    [InlineData(30f, 50f, 50f, 1.67f, 0f)]
    public void A_flat_view_stays_over_the_pitch(float size, float x, float z, float expectedX, float expectedZ)
    {
        // Size 18 is half the height of the picture, so half the width is 18 * 16 / 9 = 32 and x
        // ends at 55 - 32 = 23. Size 30 leaves 55 - 53.33 = 1.67. The limit in z is narrower than
        // 40 - 18 = 22, so it can't be had from the size alone.
        var rig = AddRig(x, z);
        (rig.useOrthographic, rig.orthographicSize, rig.useManualPlayAreaBounds) = (true, size, true);
        rig.targetCamera!.Aspect = 16f / 9f;
        Runtime.Step();
        Assert.Equal(expectedX, rig.Transform.Position.X, 0.01f);
        Assert.Equal(expectedZ, rig.Transform.Position.Z, 0.01f);
    }

    [Fact]
    public void A_drag_turns_the_view_and_it_returns_by_the_shorter_way()
    {
        var rig = AddRig(0f, 0f);
        (rig.pitch, rig.minPitch, rig.allowTouchPan, rig.yaw) = (30f, 20f, true, 350f);
        rig.Enabled = false;
        Runtime.Step();
        rig.Enabled = true;
        Drag(125f);
        float turned = Yaw();
        // No pixels means that the drag is over: the view must start back, by less than a degree
        // in the first step.
        Drag(0f);
        Assert.InRange(Scalars.DeltaAngle(turned, Yaw()), -1f, -0.01f);
        for (int i = 0; i < 300; i++) Runtime.Step();
        // The drag went from 350 to 360, which is 0, so the shorter way back is 10 degrees down
        // and not 350 up.
        Assert.Equal(0f, Scalars.DeltaAngle(350f, Yaw()), 0.1f);

        float Yaw() => rig.Transform.EulerAngles.Y;

        void Drag(float pixels)
        {
            float before = Yaw();
            rig.SetTouchPanInput(new Vector2(pixels, 0f));
            Runtime.Step();
            // A pixel turns the view by 0.08 degrees, so 125 give 10. Without pixels the view is
            // on its way back and this doesn't hold.
            if (pixels > 0f) Assert.Equal(pixels * 0.08f, Scalars.DeltaAngle(before, Yaw()), 0.05f);
        }
    }

    /// <summary>A camera that looks straight down from above whom it follows.</summary>
    private static BroadcastTVCameraFollow AddRig(float x, float z)
    {
        var target = new SceneObject("Target");
        target.Transform.Position = new Vector3(x, 0f, z);
        var camera = new SceneObject("Rig");
        camera.Add(new Camera());
        // Without damping the rig is in its place after a single step, which the test of the flat
        // view relies on.
        return camera.Add(new BroadcastTVCameraFollow { target = target.Transform, pitch = 90f, height = 0f, positionDamping = 0f, rotationDamping = 0f });
    }
}
