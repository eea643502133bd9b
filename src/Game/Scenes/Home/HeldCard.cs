using System.Numerics;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Rendering;
using Whistlemark.Widgets;

namespace Whistlemark.Scenes.Home;

/// <summary>A yellow card between the fingers of somebody's right hand.</summary>
internal sealed class HeldCard
{
    private static readonly Mesh shape = new("Card", Build());
    private static readonly Material yellow = new("Yellow card", ShaderProgram.Unlit) { Colour = Look.CardYellow, Faces = Faces.Both };

    private readonly SceneObject card;

    private HeldCard(SceneObject card) => this.card = card;

    public static HeldCard AddTo(Animator body)
    {
        var card = new SceneObject("Card", body.BoneTransform(Bone.RightHand));
        card.Transform.LocalPosition = new Vector3(0f, 0.09f, 0f);
        card.Add(new MeshRenderer { Mesh = shape, SharedMaterial = yellow, CastsShadow = true });
        card.SetActive(false);
        return new HeldCard(card);
    }

    public void Show(bool shown) => card.SetActive(shown);

    /// <summary>A little larger than life, as everything that must be read from the stands.</summary>
    private static MeshData Build()
    {
        const float width = 0.065f, height = 0.18f;
        var data = new MeshData();
        data.AddQuad(new(0f, 0f, -width), new(0f, height, -width), new(0f, height, width), new(0f, 0f, width), Colour.White);
        return data;
    }
}
