/*
 * Checks the rotation helpers by what they do to vectors, so the tests don't depend on which
 * angles or quaternion signs come out. The first test pins the handedness that the rest of the
 * file takes as given. The last one leaves pure maths and follows a pose through a change of
 * parent in the scene.
 */
using System.Numerics;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;

namespace Whistlemark.Engine.Tests.Maths;

public sealed class RotationTests
{
    [Fact]
    public void The_world_is_left_handed()
    {
        var right = Vector3.Transform(Vector3.UnitZ, Rotations.Euler(0, 90, 0));
        Assert.Equal(1f, right.X, 5);
        Assert.Equal(90f, Vectors.SignedAngle(Vector3.UnitZ, Vector3.UnitX, Vector3.UnitY), 3);
        Assert.True(Vector3.Transform(Vector3.UnitZ, Rotations.Euler(30, 0, 0)).Y < 0, "a positive pitch looks down");
    }

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(10, 200, 300)]
    [InlineData(350, 20, 40)]
    [InlineData(90, 30, 0)]
    [InlineData(270, 75, 0)]
    public void Angles_survive_the_way_there_and_back(float x, float y, float z)
    {
        var there = Rotations.Euler(x, y, z);
        var back = Rotations.Euler(Rotations.ToEuler(there));
        // The two rotations are compared, not the angles, because different triples can mean the
        // same turn, above all at a pitch of 90 or 270.
        Assert.True(Rotations.AngleBetween(there, back) < 0.1f);
    }

    [Fact]
    public void Looking_somewhere_points_forward_there()
    {
        foreach (var way in new Vector3[] { new(1, 2, 3), new(-4, 0, 1), new(0, 0, -1), new(0, 1, 0), new(0, -1, 0) })
        {
            var forward = Vector3.Transform(Vector3.UnitZ, Rotations.Look(way));
            Assert.True(Vector3.Distance(forward, Vector3.Normalize(way)) < 1e-3f, $"{way}");
        }
    }

    [Fact]
    public void A_change_of_parent_keeps_the_place_in_the_world()
    {
        Runtime.Start(seed: 1);
        var hand = new SceneObject("hand");
        hand.Transform.SetPose(new Vector3(3, 1, -2), Rotations.Euler(20, 130, 5));
        hand.Transform.LocalScale = new Vector3(2);
        var ball = new SceneObject("ball");
        ball.Transform.SetPose(new Vector3(5, 0.25f, 7), Rotations.Euler(0, 45, 0));

        ball.Transform.SetParent(hand.Transform);
        Assert.True(Vector3.Distance(ball.Transform.Position, new Vector3(5, 0.25f, 7)) < 1e-4f);
        hand.Transform.Position += Vector3.UnitX;
        ball.Transform.SetParent(null);
        Assert.True(Vector3.Distance(ball.Transform.Position, new Vector3(6, 0.25f, 7)) < 1e-4f);
        // The hand's scale of 2 must be undone on attaching and put back on release: a local scale
        // of 0.5 under 2 is 1 again.
        Assert.Equal(1f, ball.Transform.Scale.X, 4);
    }
}
