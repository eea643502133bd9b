using System.Numerics;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Engine.Tests.Rendering;

public class BlendShapeTests
{
    [Theory]
    [InlineData(0f, 0f)]
    [InlineData(1f, 0f)]
    [InlineData(0.25f, 2f)]
    public void Corners_follow_the_weights_of_one_body_alone(float wide, float tall)
    {
        var data = new MeshData();
        data.AddBox(new Vector3(0f, 1f, 0f), Vector3.One, Colour.White);
        var cube = new Mesh("Cube", data);
        var model = new SkinnedModel("Cube", () => new SkinnedMeshes(cube, cube, cube, cube))
        {
            Shapes = [new BlendShape("Wide", static p => new Vector3(p.X, 0f, 0f)), new BlendShape("Tall", static p => new Vector3(0f, p.Y, 0f))],
        };
        var (body, neighbour) = (new SkinnedRenderer { Model = model }, new SkinnedRenderer { Model = model });
        _ = body.OwnMesh;
        body.SetShapeWeight("Wide", wide);
        body.SetShapeWeight("Tall", tall);
        body.SetShapeWeight("Green", 1f);

        var scale = new Vector3(1f + wide, 1f + tall, 1f);
        Assert.Equal(cube.CornerPlaces().Select(place => place * scale), body.OwnMesh.CornerPlaces());
        Assert.Equal(cube.CornerPlaces(), neighbour.OwnMesh.CornerPlaces());
    }
}
