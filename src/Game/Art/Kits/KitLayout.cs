using System.Numerics;
using SkiaSharp;
using Whistlemark.Art.Bodies.Shapes;
using Whistlemark.Engine.Animation;

namespace Whistlemark.Art.Kits;

/// <summary>
/// Which place of the kit's picture each piece of cloth shows. Shirt, shorts and socks share one picture: back of the
/// shirt in the middle, its front to the right, sleeves top left, shorts and socks along the bottom. Heights count
/// from the bottom edge, as texture coordinates do.
/// </summary>
internal static class KitLayout
{
    /// <summary>Width of a metre of cloth on the picture, on the back and on the front.</summary>
    public const float BackScale = 0.72f, FrontScale = 0.58f;

    public const float BackMiddle = 0.5f, FrontMiddle = 0.855f;

    /// <summary>Degrees by which the front of the shorts lies askew on the picture.</summary>
    public const float ShortsTurn = -14f;

    public static readonly Vector2 ShortsNumber = new(0.10f, 0.25f);

    /// <summary>A place where shorts have no stripe and no number: long trousers are all of that colour.</summary>
    public static readonly Vector2 PlainShorts = new(0.5f, 0.09f);

    /// <summary>
    /// The pieces of the picture, in its pixels from the upper left, on which a player's name and numbers show. On his print
    /// they lie side by side.
    /// </summary>
    public static readonly SKRectI PrintedBack = SKRectI.Create(184, 112, 144, 192), PrintedShorts = SKRectI.Create(20, 350, 64, 64);

    /// <summary>Edge of a print, in the same pixels.</summary>
    public const int PrintSize = 208;

    /// <summary>Depth at which front and back of shirt and shorts meet.</summary>
    public const float ShirtSide = -0.010f, ShortsSide = -0.004f;

    /// <summary>The picture's place for a corner; the triangle's middle decides to which piece of cloth it belongs.</summary>
    public static Vector2 OfShirt(Vector3 p, Vector3 middle)
    {
        if (Clothes.SleeveSeam(middle) > 0f)
        {
            var arm = Limbs.Seen(Solid.Mirrored(p), Bone.RightArm);
            float across = Scalars.Clamp01(arm.X / 0.16f + 0.5f), along = Scalars.Clamp01(-arm.Y / 0.175f);
            return new Vector2((middle.Z > ShirtSide ? 0.02f : 0.15f) + 0.115f * across, 0.82f - 0.28f * along);
        }

        float height = 0.72f + p.Y - 1.36f;
        return middle.Z > ShirtSide ? new Vector2(FrontMiddle - p.X * FrontScale, height) : new Vector2(BackMiddle + p.X * BackScale, height);
    }

    public static Vector2 OfShorts(Vector3 p, Vector3 middle)
    {
        if (middle.Z <= ShortsSide) return new Vector2(0.5f + p.X * 0.7f, 0.015f + (p.Y - 0.60f) * 0.38f);
        var place = new Vector2(-(p.X - 0.105f), p.Y - 0.74f) * 0.60f;
        var (sine, cosine) = MathF.SinCos(ShortsTurn * Rotations.ToRadians);
        return ShortsNumber + new Vector2(place.X * cosine - place.Y * sine, place.X * sine + place.Y * cosine);
    }

    public static Vector2 OfSock(Vector3 p)
    {
        var shin = Limbs.Seen(Solid.Mirrored(p), Bone.RightShin);
        return new Vector2(0.86f + shin.X * 1.6f, 0.17f + (shin.Y + 0.05f) * 0.40f);
    }
}
