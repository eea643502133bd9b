namespace Rewindle.States;

/// <summary>A colour in four bytes, which is how recordings keep every colour.</summary>
public readonly record struct Colour32(byte R, byte G, byte B, byte A = byte.MaxValue)
{
    public static Colour32 Of(Colour colour)
    {
        var (r, g, b, a) = colour.ToBytes();
        return new Colour32(r, g, b, a);
    }

    public Colour ToColour() => Colour.FromBytes(R, G, B, A);
}
