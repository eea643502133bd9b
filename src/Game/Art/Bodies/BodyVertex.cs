using System.Numerics;
using System.Runtime.InteropServices;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Bodies;

/// <summary>What colours a piece of the body. The shader finds the colour in the person's traits.</summary>
public enum Ink : byte
{
    Shirt,
    Shorts,
    Socks,
    Face,
    Legs,
    Hair,
    Boots,
    Hands,
    Forearms,
    Soles,
}

/// <summary>A corner of a body: up to four bones move it, with shares that add up to exactly 255.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct BodyVertex
{
    public const byte EveryStyle = 255;

    /// <summary>Metres by which a long sleeve can stand off the arm; the shader knows it too.</summary>
    public const float WidestCloth = 0.06f;

    public static readonly VertexLayout Layout = new(44,
        new VertexField(0, 3, VertexFormat.Float, 0),
        new VertexField(1, 3, VertexFormat.Float, 12),
        new VertexField(2, 2, VertexFormat.Float, 24),
        new VertexField(3, 4, VertexFormat.Byte, 32),
        new VertexField(4, 4, VertexFormat.Share, 36),
        new VertexField(5, 4, VertexFormat.Byte, 40));

    public Vector3 Position;
    public Vector3 Normal;
    public Vector2 Uv;
    public BoneShares Bones;
    public Ink Ink;

    /// <summary>The hair style to which it belongs, or <see cref="EveryStyle"/>.</summary>
    public byte Style;

    /// <summary>How much of the sky it sees, 0..255.</summary>
    public byte Openness;

    /// <summary>
    /// How much of the painted face shows here, how dense the hair grows, how wide a long sleeve is round the arm, or how far
    /// it takes in a short one, 0..255.
    /// </summary>
    public byte Cover;
}

/// <summary>Four bones and their shares, as the vertex holds them.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct BoneShares
{
    public Four Bones;
    public Four Shares;

    [System.Runtime.CompilerServices.InlineArray(4)]
    public struct Four
    {
        private byte first;
    }
}
