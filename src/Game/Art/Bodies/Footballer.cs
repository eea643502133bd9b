using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Bodies;

/// <summary>Puts a whole person below a scene object.</summary>
public static class Footballer
{
    /// <summary>Name of the model's object, under which others look for the parts.</summary>
    public const string ModelName = "Divere";

    /// <summary>
    /// Adds the model "Divere" with the parts "Kit_Shirt", "Kit_Shorts", "Kit_Socks" and "Kit_Body", and an animator
    /// that still wants its controller.
    /// </summary>
    public static Body AddTo(SceneObject owner, Person person, Outfit outfit)
    {
        var model = new SceneObject(ModelName, owner.Transform) { Layer = owner.Layer };
        var animator = model.Add<Animator>();
        foreach (string part in (ReadOnlySpan<string>)["Kit_Shirt", "Kit_Shorts", "Kit_Socks"])
            new SceneObject(part, model.Transform) { Layer = owner.Layer }.Add(new SkinnedPart());
        new SceneObject("Kit_Body", model.Transform) { Layer = owner.Layer }.Add(new SkinnedRenderer
        {
            Animator = animator, SharedMaterial = BodyMaterials.Skin,
        });
        var body = model.Add(new Body { Person = person, Outfit = outfit });
        // The scene that is being built wakes nobody yet, but wants to know its people.
        body.Join();
        return body;
    }
}
