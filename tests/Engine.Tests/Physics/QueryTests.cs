/*
 * Asks the physics world questions about a fixed set of things: rays, spheres, bounds, and a
 * character that walks into them. The field builds the scene anew for each test case, with boxes
 * in a row along z and a post and a turned box off to the side. Expected distances follow from the
 * sizes given there, so moving or resizing a thing changes the numbers in the test data.
 */
using System.Numerics;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;

namespace Whistlemark.Engine.Tests.Physics;

public sealed class QueryTests
{
    private readonly Pitch pitch = new(static _ =>
    {
        // A layer of its own lets a mask of 1 << 11 pick out the grass and pass through the stand.
        SceneManager.FindByName("grass")!.Layer = 11;
        Pitch.Box("stand", new Vector3(0f, 1f, 10f), new Vector3(4f, 2f, 2f));
        Pitch.Box("zone", new Vector3(0f, 1f, 5f), new Vector3(2f), trigger: true);
        Pitch.Box("ghost", new Vector3(0f, 1f, 7f), new Vector3(2f)).Owner.Layer = Layers.IgnoreRays;
        Pitch.Post(new Vector3(5f, 0f, 0f));
        var turned = Pitch.Box("turned", new Vector3(20f, 1f, 0f), new Vector3(2f, 2f, 6f));
        // The quarter turn lays the 6 m side along x and leaves 2 m along z.
        turned.Transform.EulerAngles = new Vector3(0f, 90f, 0f);
    });

    public static TheoryData<string, float[], float[], int, string?, float> Rays => new()
    {
        { "past triggers and what rays ignore", [0f, 1f, 1f], [0f, 0f, 1f], Layers.DefaultRayMask, "stand", 8f },
        { "with everything asked for", [0f, 1f, 1f], [0f, 0f, 1f], Layers.AllMask, "ghost", 5f },
        { "down to the grass only", [0f, 3f, 10f], [0f, -1f, 0f], 1 << 11, "grass", 3f },
        { "down onto the roof", [0f, 3f, 10f], [0f, -1f, 0f], Layers.AllMask, "stand", 1f },
        { "from inside a thing", [0f, 1f, 10f], [0f, -1f, 0f], Layers.AllMask, "grass", 1f },
        { "at a post, without unit length", [0f, 1f, 0f], [9f, 0f, 0f], Layers.AllMask, "post", 4.94f },
        { "at a turned box", [20f, 1f, -9f], [0f, 0f, 1f], Layers.AllMask, "turned", 8f },
        { "too short", [0f, 40f, 0f], [0f, -1f, 0f], Layers.AllMask, null, 0f },
    };

    [Theory]
    [MemberData(nameof(Rays))]
    public void A_ray_meets(string which, float[] from, float[] way, int mask, string? met, float distance)
    {
        // Distances are in metres even for a direction of length 9: the post at x = 5 with radius
        // 0.06 is met at 4.94. The zone is passed even with the full mask, as it is a trigger, and
        // a ray that starts inside the stand doesn't meet it. From 40 m up the ray ends 10 m above
        // the grass.
        bool found = PhysicsWorld.Raycast(new Vector3(from), new Vector3(way), 30f, out var hit, mask);
        // The pattern binds tighter than the comparison: found must equal whether a name is
        // expected.
        Assert.True(found == met is not null, which);
        if (!found) return;
        Assert.Equal(met, hit.Collider.Name);
        Assert.Equal(distance, hit.Distance, 0.002f);
    }

    [Fact]
    public void A_sphere_finds_what_it_reaches_and_not_what_only_its_box_does()
    {
        var found = new List<Collider>();
        // Over a corner of the stand, 2 m to the side and 2 m up.
        PhysicsWorld.OverlapSphere(new Vector3(4f, 4f, 10f), 2.8f, found);
        // The nearest edge is 2 m away in both directions, so 2.83 m in all. A radius of 2.8 falls
        // short, although a box around that sphere would overlap the stand.
        Assert.Empty(found);
        PhysicsWorld.OverlapSphere(new Vector3(4f, 4f, 10f), 2.9f, found);
        Assert.Equal("stand", Assert.Single(found).Name);
    }

    [Fact]
    public void Bounds_follow_size_place_and_turn()
    {
        var turned = SceneManager.FindByName("turned")!.Get<BoxCollider>()!;
        Assert.Equal(3f, turned.Bounds.Extents.X, 0.001f);
        Assert.Equal(1f, turned.Bounds.Extents.Z, 0.001f);
        turned.Size = new Vector3(2f, 2f, 8f);
        // The new size must show at once, without a step in between.
        Assert.Equal(4f, turned.Bounds.Extents.X, 0.001f);
    }

    /// <summary>A character of radius 0.3 walks from the origin for two seconds.</summary>
    [Theory]
    [InlineData("free", 0f, -2f, 0f, -4f)]
    [InlineData("against the stand", 0f, 6f, 0f, 8.7f)]
    [InlineData("along the stand", 1f, 6f, 2f, 8.7f)]
    [InlineData("into a post, a little off its middle", 4f, 0.1f, 7.75f, 0.5f)]
    public void A_character_goes_as_far_as_things_let_him(string how, float x, float z, float endX, float endZ)
    {
        // The ghost is only hidden from rays. It stands in front of the stand and would stop the
        // character before he gets there.
        SceneManager.FindByName("ghost")!.SetActive(false);
        var character = Pitch.Put("referee", Vector3.Zero).Add(new CharacterController { Center = new Vector3(0f, 0.9f, 0f), Height = 1.8f, Radius = 0.3f });
        // The ball lies in the way of those who walk along z and must not hold them up.
        pitch.Ball.Position = new Vector3(0f, 0.11f, 1f);
        // The steady pull downwards keeps him on the grass, which the check for being grounded
        // relies on.
        var velocity = new Vector3(x, -1f, z);
        for (int i = 0; i < 120; i++)
        {
            character.Move(velocity * GameTime.Delta);
            Runtime.Step();
        }

        Assert.True(character.IsGrounded, how);
        Assert.Equal(endX, character.Transform.Position.X, 0.15f);
        // The stand's face is at z = 9, less the radius of 0.3, so he ends at 8.7. Sideways he
        // keeps his full 2 m while pressed against it, and the post costs him only about 0.25 of 8
        // m.
        Assert.Equal(endZ, character.Transform.Position.Z, 0.15f);
        Assert.Equal(0f, character.Transform.Position.Y, 0.001f);

        character.Move(new Vector3(0f, 0.1f, 0f));
        Assert.False(character.IsGrounded);
        // The speed comes from the move itself: 0.1 m in a sixtieth of a second is 6 m/s.
        Assert.Equal(6f, character.Velocity.Y, 0.01f);
    }
}
