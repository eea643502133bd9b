using System.Numerics;
using Whistlemark.Art.Sounds;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Veterans;

namespace Whistlemark.Tests.Veterans;

/// <summary>The avatar of the older match as it is by itself, on bare ground.</summary>
public sealed class OldAvatarTests
{
    private readonly CharacterControl avatar;
    private readonly AudioSource steps;

    public OldAvatarTests()
    {
        Runtime.Start(seed: 1);
        new SceneObject("Ground").Add(new GroundCollider());
        var body = new SceneObject("Avatar");
        var capsule = body.Add(new CharacterController { Center = new(0f, 0.9f, 0f), Height = 1.8f, Radius = 0.3f });
        var feet = new SceneObject("Feet", body.Transform);
        steps = feet.Add(new AudioSource());
        feet.Add(new Footsteps { footstep_clip = GameSounds.Steps });
        avatar = body.Add(new CharacterControl { CharacterController = capsule, PlayerCamera = new SceneObject("Eyes", body.Transform).Add(new Camera()) });
        Run(0.2f);
    }

    [Theory]
    [InlineData(false, 1f, 7.5f)]
    [InlineData(false, 0.09f, 0.675f)]
    [InlineData(true, 1f, 7.5f)]
    [InlineData(true, 0.09f, 0f)]
    public void He_walks_as_he_is_pushed(bool isFilmed, float push, float metresASecond)
    {
        avatar.SetBroadcastMode(isFilmed, null);
        avatar.RunAxis = new Vector2(0f, push);
        var start = avatar.Transform.Position;
        Run(1f);
        Assert.Equal(metresASecond, Vector3.Distance(start, avatar.Transform.Position), 0.01f);
    }

    [Fact]
    public void Shift_makes_him_run_and_crouching_slow()
    {
        avatar.RunAxis = Vector2.UnitY;
        UserInput.Feed(InputEvent.Of(Key.LeftShift, true));
        Assert.Equal(11.5f, Speed(), 0.1f);
        UserInput.Feed(InputEvent.Of(Key.LeftShift, false));
        float height = avatar.Transform.Position.Y;
        avatar.Crouch();
        Assert.Equal(4f, Speed(), 0.1f);
        Assert.Equal(0.5f, avatar.Transform.LocalScale.Y);
        avatar.Stand();
        Assert.Equal(7.5f, Speed(), 0.1f);
        Assert.Equal(1f, avatar.Transform.LocalScale.Y);
        Assert.Equal(height, avatar.Transform.Position.Y, 0.01f);

        float Speed()
        {
            Run(0.5f);
            return avatar.CharacterController.Velocity.Flat().Length();
        }
    }

    [Fact]
    public void A_stick_that_is_pushed_all_the_way_makes_him_run()
    {
        UserInput.Feed(InputEvent.Of(PadButton.South, true));
        foreach (var (push, speed) in new[] { (1f, 11.5f), (0.5f, 3.75f) })
        {
            avatar.RunAxis = new Vector2(0f, push);
            Run(0.5f);
            Assert.Equal(speed, avatar.CharacterController.Velocity.Flat().Length(), 0.1f);
        }
    }

    [Theory]
    [InlineData(100f, -45f)]
    [InlineData(-100f, 45f)]
    public void He_looks_neither_at_his_feet_nor_straight_up(float drag, float degrees)
    {
        avatar.LookAxis = new Vector2(0f, drag);
        Run(0.2f);
        var view = avatar.PlayerCamera.Transform.Forward;
        Assert.Equal(degrees, -MathF.Asin(view.Y) * Rotations.ToDegrees, 0.1f);
    }

    [Fact]
    public void His_steps_are_heard_on_the_ground_only()
    {
        avatar.RunAxis = Vector2.UnitY;
        Assert.Equal(5, CountSteps(2.1f));
        avatar.Transform.Position += Vector3.UnitY * 60f;
        Run(0.1f);
        Assert.Equal(0, CountSteps(1.5f));
    }

    private int CountSteps(float seconds)
    {
        int heard = 0;
        float before = float.MaxValue;
        for (int i = 0; i < seconds * 60f; i++)
        {
            Runtime.Step();
            if (steps.IsPlaying && steps.Time < before) heard++;
            before = steps.IsPlaying ? steps.Time : float.MaxValue;
        }

        return heard;
    }

    private static void Run(float seconds)
    {
        for (int i = 0; i < MathF.Round(seconds * 60f); i++) Runtime.Step();
    }
}
