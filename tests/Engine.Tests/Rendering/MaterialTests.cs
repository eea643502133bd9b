using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;

namespace Whistlemark.Engine.Tests.Rendering;

public sealed class MaterialTests
{
    private readonly Material shared = new("Shirt") { Colour = Colour.Hex("#FF0000") };

    public MaterialTests() => Runtime.Start(seed: 1);

    [Fact]
    public void A_renderers_own_material_leaves_the_others_as_they_are()
    {
        MeshRenderer one = Add(), other = Add();

        one.Material.Colour = Colour.Black;

        Assert.Equal("Shirt (Instance)", one.SharedMaterial!.Name);
        Assert.Same(one.Material, one.SharedMaterial);
        Assert.Same(shared, other.SharedMaterial);
        Assert.Equal(Colour.Hex("#FF0000"), other.SharedMaterial!.Colour);
    }

    [Fact]
    public void A_new_shared_material_takes_the_place_of_an_own_one()
    {
        var renderer = Add();
        var own = renderer.Material;

        renderer.SharedMaterial = shared;

        Assert.NotSame(own, renderer.Material);
    }

    [Fact]
    public void A_material_has_what_its_shader_knows_and_what_was_set()
    {
        shared.SetFloat("_Wetness", 0.5f);

        Assert.True(shared.Has("_MainTex"));
        Assert.True(shared.Has("_Wetness"));
        Assert.False(shared.Has("_BaseMap"));
        Assert.Equal(0.5f, new Material(shared).GetFloat("_Wetness"));
    }

    [Fact]
    public void A_destroyed_texture_reads_as_none()
    {
        var texture = new Texture("Kit", 1, 1, new byte[4]);
        shared.MainTexture = texture;
        Assert.Same(texture, shared.MainTexture);

        texture.Destroy();

        Assert.Null(shared.MainTexture);
    }

    private MeshRenderer Add() => new SceneObject("Thing").Add(new MeshRenderer { SharedMaterial = shared });
}
