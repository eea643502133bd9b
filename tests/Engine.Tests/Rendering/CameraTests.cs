using System.Numerics;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;

namespace Whistlemark.Engine.Tests.Rendering;

public sealed class CameraTests
{
    public CameraTests() => Runtime.Start(seed: 1);

    /// <summary>A mirrored world would show names on shirts backwards and send every keeper the wrong way.</summary>
    [Theory]
    [InlineData(0f, 0f, 0f, 10f, 0.5f, 0.5f, 10f)]
    [InlineData(0f, 10f, 0f, 10f, 1f, 0.5f, 10f)]
    [InlineData(0f, 0f, 5f, 10f, 0.5f, 0.75f, 10f)]
    [InlineData(0f, 0f, 0f, -10f, 0.5f, 0.5f, -10f)]
    [InlineData(90f, 10f, 0f, 10f, 0f, 0.5f, 10f)]
    [InlineData(180f, -10f, 0f, -10f, 1f, 0.5f, 10f)]
    public void Right_is_right_and_up_is_up(float turn, float x, float y, float z, float acrossPicture, float upPicture, float depth)
    {
        var camera = Add(turn);

        var seen = camera.WorldToViewport(new Vector3(x, y, z));

        Assert.Equal(acrossPicture, seen.X, 0.001f);
        Assert.Equal(upPicture, seen.Y, 0.001f);
        Assert.Equal(depth, seen.Z, 0.001f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_ray_through_a_place_of_the_picture_meets_what_is_seen_there(bool orthographic)
    {
        var camera = Add(turn: 35f);
        camera.Orthographic = orthographic;
        var place = new Vector2(0.2f, 0.7f);

        var (origin, direction) = camera.ViewportToRay(place);

        var seen = camera.WorldToViewport(origin + direction * 7f);
        Assert.Equal(place.X, seen.X, 0.001f);
        Assert.Equal(place.Y, seen.Y, 0.001f);
    }

    /// <summary>Somebody's words come before all heads, but must still hang over his own.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_comes_to_the_front_stays_where_it_is_in_the_picture(bool orthographic)
    {
        var camera = Add(turn: 35f);
        camera.Orthographic = orthographic;
        var view = new CameraView(camera, camera.Transform.Position, camera.Transform.Rotation);
        var head = camera.Transform.Position + camera.Transform.Forward * 20f + new Vector3(1f, 2f, 0f);

        var (place, scale) = view.Foremost(head);

        Vector3 before = view.ToViewport(head), after = view.ToViewport(place);
        Assert.Equal(before.X, after.X, 0.001f);
        Assert.Equal(before.Y, after.Y, 0.001f);
        Assert.InRange(after.Z, 0f, 1f);
        Assert.Equal(view.HeightAt(place) / view.HeightAt(head), scale, 0.001f);
    }

    [Fact]
    public void The_main_camera_is_the_tagged_one_that_is_switched_on()
    {
        var first = Add(0f);
        var tagged = Add(0f);
        tagged.Owner.Tag = "MainCamera";

        Assert.Same(tagged, Camera.Main);
        tagged.Enabled = false;
        Assert.Same(first, Camera.Main);
        first.Owner.SetActive(false);
        Assert.Null(Camera.Main);
    }

    private static Camera Add(float turn)
    {
        var owner = new SceneObject("Camera");
        owner.Transform.Rotation = Rotations.Euler(0f, turn, 0f);
        return owner.Add(new Camera { FieldOfView = 90f, Aspect = 1f });
    }
}
