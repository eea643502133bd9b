using System.Numerics;
using Whistlemark.Art.Kits;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Bodies;

/// <summary>
/// Somebody's looks. Shirt, shorts and socks are parts of their own below the model, whose materials may be changed at
/// any time; face, hair and build follow from the <see cref="Person"/>.
/// </summary>
public sealed class Body : Component
{
    private const int TilesTrait = 0, SkinTrait = 1, FaceTrait = 2, FeaturesTrait = 3;
    private Person person = new();
    private Outfit outfit = Outfit.Referee;
    private SkinnedRenderer skin = null!;
    private SkinnedPart[] clothes = [];

    public Person Person
    {
        get => person;
        set
        {
            person = value;
            if (clothes.Length > 0) Shape();
        }
    }

    /// <summary>Putting on another outfit also gives the parts its material.</summary>
    public Outfit Outfit
    {
        get => outfit;
        set
        {
            outfit = value;
            if (clothes.Length > 0) Dress();
        }
    }

    public Animator Animator { get; private set; } = null!;

    protected override void OnCreate() => Join();

    /// <summary>Joins the looks to the renderers that show them.</summary>
    internal void Join()
    {
        if (clothes.Length > 0) return;
        Animator = Get<Animator>()!;
        skin = Owner.GetInChildren<SkinnedRenderer>(includeInactive: true)!;
        clothes = [.. Owner.GetAllInChildren<SkinnedPart>(includeInactive: true)];
        skin.TraitsWanted = FindTiles;
        Dress();
    }

    private void Dress()
    {
        var material = new Material(outfit.Name) { MainTexture = outfit.Picture };
        foreach (var part in clothes) part.SharedMaterial = material;
        Shape();
    }

    private void Shape()
    {
        Transform.LocalScale = new Vector3(person.Height);
        skin.Model = outfit.Trousers ? BodyModel.InTrousers : BodyModel.Model;
        skin.BoneScales = BodyShape.Of(person);
        skin.OwnPart = person.HairStyle == HairStyle.None ? 0 : 1 + (int)person.HairStyle;
        skin.Traits[FeaturesTrait] = new Vector4(person.Jaw, person.Nose, 0f, outfit.Sleeves is null ? 0f : 1f);
        Set(SkinTrait, person.Skin, (float)person.Beard);
        Set((int)Ink.Legs, person.Skin);
        Set((int)Ink.Hair, person.Hair);
        Set((int)Ink.Boots, outfit.Boots ?? person.Boots);
        Set((int)Ink.Hands, outfit.Gloves ?? person.Skin);
        Set((int)Ink.Forearms, outfit.Sleeves ?? person.Skin);
        Set((int)Ink.Soles, Colour.Hex("#E4E4E0"));
    }

    /// <summary>Everybody blinks for a moment every few seconds, and nobody with his neighbour.</summary>
    private bool IsBlinking
    {
        get
        {
            double period = 3.1 + Serial % 17 * 0.13;
            return (GameTime.RealNow + Serial * 0.77) % period < 0.13;
        }
    }

    private void Set(int trait, Colour colour, float extra = 1f) => skin.Traits[trait] = new Vector4(colour.R, colour.G, colour.B, extra);

    /// <summary>Where this person's clothes lie on the common sheets: others may have changed them since the last picture.</summary>
    private void FindTiles()
    {
        float print = clothes[0].Picture is PrintedKit shirt ? BodyMaterials.Prints.TileOf(shirt.Print) : -1f;
        skin.Traits[TilesTrait] = new Vector4(Tile(0), Tile(1), Tile(2), print);
        // Both faces stay on the sheet: a blink must not wait for it to be put together anew.
        var (open, closed) = (BodyMaterials.Sheet.TileOf(FaceArt.Of(person.Face)), BodyMaterials.Sheet.TileOf(FaceArt.Of(person.Face, eyesClosed: true)));
        skin.Traits[FaceTrait].W = IsBlinking ? closed : open;
        skin.Traits[(int)Ink.Hair].W = BodyMaterials.Sheet.TileOf(HairArt.Of(person.HairStyle));

        float Tile(int part) => clothes[part].IsActiveAndEnabled && !clothes[part].ForcedOff
            ? BodyMaterials.Sheet.TileOf(clothes[part].Picture is PrintedKit printed ? printed.Kit : clothes[part].Picture ?? Texture.White)
            : -1f;
    }
}
