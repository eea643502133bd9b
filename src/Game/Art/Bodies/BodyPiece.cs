using System.Numerics;
using Whistlemark.Art.Bodies.Meshing;
using Whistlemark.Art.Bodies.Shapes;
using Whistlemark.Art.Kits;

namespace Whistlemark.Art.Bodies;

/// <summary>
/// One piece of a body: its shape, the box in which it lies, how fine a net is laid over it and how many triangles are
/// left of that for each level of detail; none for what is not missed there.
/// </summary>
internal sealed record BodyPiece(BodyPart Part, Ink Ink, Func<Vector3, float> Shape, Vector3 Low, Vector3 High, float Cell, int Near, int Far, int Outline = 0)
{
    public const int Levels = 4;

    /// <summary>What is left of the near level's triangles in the next one.</summary>
    private const float MiddleShare = 0.38f;

    public HairStyle? Style { get; init; }

    /// <summary>Makes the piece for each level of detail. The coarser ones begin where most of the work is done already.</summary>
    public (List<BodyVertex> Corners, List<int> Triangles)[] Make()
    {
        var net = SurfaceNet.Over(Shape, Low, High, Cell);
        var begun = Simplifier.Reduce(net, Near * 3, Shape);
        return [Make(net, Near), Make(begun, (int)(Near * MiddleShare)), Make(begun, Far), Make(begun, Outline)];
    }

    /// <summary>Makes the piece with some number of triangles, less those that others cover.</summary>
    private (List<BodyVertex> Corners, List<int> Triangles) Make(Surface net, int triangles)
    {
        if (triangles == 0) return ([], []);
        var surface = Simplifier.Reduce(net, triangles, Shape);
        var draft = new Draft();
        var faceted = FacetNormals(surface);
        for (int i = 0; i < surface.Corners.Count; i++)
        {
            // The shape's own slope gives smooth light, the triangles' keeps edges such as hems.
            var p = surface.Corners[i];
            var normal = Part switch
            {
                // A face is lit as if it were smoother than it is: every dent of the cheeks would look like dirt.
                BodyPart.Head => Solid.Outward(Shape, p, 0.016f) * 0.85f + faceted[i] * 0.15f,
                // Arm and hand are lit as one, or a seam would show at the wrist.
                BodyPart.Arm or BodyPart.Hand => Solid.Outward(ArmWithHand, p, 0.008f) * 0.9f + faceted[i] * 0.1f,
                _ => Solid.Outward(Shape, p, 0.006f) * 0.6f + faceted[i] * 0.4f,
            };
            draft.Corners.Add(new DraftCorner(p, normal.NormalizedOrZero(), FirstUv(p)));
        }

        draft.Triangles.AddRange(surface.Triangles);
        if (Part == BodyPart.Shirt)
        {
            draft.Cut(Clothes.SleeveSeam);
            draft.Cut(static p => p.Z - KitLayout.ShirtSide);
        }

        if (Part == BodyPart.Shorts) draft.Cut(static p => p.Z - KitLayout.ShortsSide);
        draft.DropHidden(IsHidden);
        draft.LayOut(Part switch
        {
            BodyPart.Shirt => KitLayout.OfShirt,
            BodyPart.Shorts => KitLayout.OfShorts,
            BodyPart.Sock => static (p, _) => KitLayout.OfSock(p),
            BodyPart.Trousers => static (_, _) => KitLayout.PlainShorts,
            _ => null,
        });

        return ([.. draft.Corners.Select(Finish)], draft.Triangles);
    }

    private static float ArmWithHand(Vector3 p) => Solid.Join(Limbs.Arm(p), Limbs.Hand(p), 0.015f);

    private static Vector3[] FacetNormals(Surface surface)
    {
        var normals = new Vector3[surface.Corners.Count];
        for (int t = 0; t < surface.Triangles.Count; t += 3)
        {
            var (a, b, c) = (surface.Triangles[t], surface.Triangles[t + 1], surface.Triangles[t + 2]);
            var normal = Vector3.Cross(surface.Corners[b] - surface.Corners[a], surface.Corners[c] - surface.Corners[a]);
            normals[a] += normal;
            normals[b] += normal;
            normals[c] += normal;
        }

        return Array.ConvertAll(normals, static normal => normal.LengthSquared() > 0f ? Vector3.Normalize(normal) : Vector3.Zero);
    }

    private Vector2 FirstUv(Vector3 p) => Part switch
    {
        BodyPart.Head => FaceArt.PlaceOf(p),
        BodyPart.Hair => HairArt.PlaceOf(p),
        _ => default,
    };

    /// <summary>How dense the hair grows: it begins at the hairline and covers the skin wherever it stands off the skull.</summary>
    private static float Density(Vector3 p) => MathF.Max(Solid.Ramp(-0.004f, 0.022f, Hair.AboveLine(p)), Solid.Ramp(0.010f, 0.018f, Heads.Skull(p)));

    /// <summary>Whether a place is covered by what is worn over it.</summary>
    private bool IsHidden(Vector3 p) => Part switch
    {
        BodyPart.Shirt => Clothes.Shorts(p) < -0.002f || Heads.Head(p) < -0.003f,
        BodyPart.Arm => Limbs.Hand(p) < -0.006f || Clothes.Shirt(p) < -0.022f,
        BodyPart.Hand => Limbs.Arm(p) < -0.006f,
        BodyPart.Head => Clothes.Shirt(p) < -0.022f,
        BodyPart.Hair => Heads.Head(p) < -0.003f,
        BodyPart.Knee => Clothes.Shorts(p) < -0.022f || Clothes.Sock(p) < -0.004f,
        BodyPart.Shorts => Limbs.Knee(p) < -0.004f || Clothes.Shirt(p) < -0.045f,
        BodyPart.Trousers => Clothes.Shirt(p) < -0.045f,
        BodyPart.Sock => Limbs.Boot(p) < -0.010f || Limbs.Knee(p) < -0.004f,
        _ => false,
    };

    private BodyVertex Finish(DraftCorner corner) => new()
    {
        Position = corner.Position,
        Normal = corner.Normal,
        Uv = corner.Uv,
        Bones = BoneWeights.Of(corner.Position, Part),
        Ink = Ink,
        Style = Style is { } style ? (byte)style : BodyVertex.EveryStyle,
        Openness = (byte)(Openness(corner) * 255f),
        Cover = (byte)(255f * Part switch
        {
            BodyPart.Head => FaceArt.ShareAt(corner.Position),
            BodyPart.Hair => Density(corner.Position),
            BodyPart.Shirt => Scalars.Clamp01(Clothes.HemOverSleeve(corner.Position) / BodyVertex.WidestCloth),
            BodyPart.Arm => Scalars.Clamp01(Clothes.SleeveOver(corner.Position) / BodyVertex.WidestCloth),
            _ => 0f,
        }),
    };

    /// <summary>Steps away from the surface: where other parts of the body come closer than the step, less light arrives.</summary>
    private float Openness(DraftCorner corner)
    {
        float closed = 0f;
        for (int step = 1; step <= 4; step++)
        {
            float away = 0.03f * step;
            closed += MathF.Max(0f, away - Surroundings(corner.Position + corner.Normal * away)) / away / step;
        }

        return Scalars.Clamp01(1f - closed * 0.62f);
    }

    private float Surroundings(Vector3 p)
    {
        float legs = Part == BodyPart.Trousers ? Clothes.Trousers(p) : MathF.Min(MathF.Min(Clothes.Shorts(p), Clothes.Sock(p)), Limbs.Knee(p));
        float body = MathF.Min(MathF.Min(Clothes.Shirt(p), legs), MathF.Min(Heads.Head(p), Limbs.Boot(p)));
        // Hand and arm overlap at the wrist, where they would darken each other.
        return Part is BodyPart.Arm or BodyPart.Hand ? body : MathF.Min(body, MathF.Min(Limbs.Arm(p), Limbs.Hand(p)));
    }
}
