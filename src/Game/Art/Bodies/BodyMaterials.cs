using System.Numerics;
using SkiaSharp;
using Whistlemark.Art.Kits;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Bodies;

/// <summary>What all bodies are painted with: one material for everybody, and the outline of the one who is aimed at.</summary>
internal static class BodyMaterials
{
    /// <summary>What people wear, their hair and faces, 512 pixels each. A match shows about twenty of them.</summary>
    public static TextureAtlas Sheet { get; } = new("People", 512, 5, 5);

    /// <summary>The name and numbers of everybody who plays or may come on.</summary>
    public static TextureAtlas Prints { get; } = new("Prints", KitLayout.PrintSize, 6, 5);

    public static Material Skin { get; } = new("Person", new ShaderProgram("Person", "body.vert", "body.frag", typeof(BodyMaterials)))
    {
        Queue = RenderQueue.People, Faces = Faces.Front,
    };

    static BodyMaterials()
    {
        Skin.SetTexture("_Sheet", Sheet);
        Skin.SetTexture("_Prints", Prints);
        Skin.SetVector("_Sheets", new Vector4(Sheet.Columns, Sheet.Rows, Prints.Columns, Prints.Rows));
        Skin.SetVector("_PrintedBack", VectorOf(KitLayout.PrintedBack));
        Skin.SetVector("_PrintedShorts", VectorOf(KitLayout.PrintedShorts));
        Skin.SetFloat("_KitSize", KitPictures.Size);
        Skin.SetFloat("_PrintSize", KitLayout.PrintSize);

        static Vector4 VectorOf(SKRectI piece) => new(piece.Left, piece.Top, piece.Width, piece.Height);
    }

    public static void Register()
    {
        var outline = new ShaderProgram("Outline", "outline.vert", "outline.frag", typeof(BodyMaterials))
        {
            Defaults = { ["_OutlineColor"] = Colour.White, ["_OutlineWidth"] = 2f, ["_ZTest"] = 4f },
        };
        Gallery.Offer("Materials/OutlineFill", _ => new Material("OutlineFill", outline) { Queue = RenderQueue.People + 1, Faces = Faces.Back });
        // The rim needs no mask: it stands far enough behind the body to be covered by it.
        Gallery.Offer("Materials/OutlineMask", _ => new Material("OutlineMask", outline) { Faces = Faces.None });
    }
}
