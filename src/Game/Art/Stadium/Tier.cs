namespace Whistlemark.Art.Stadium;

/// <summary>Steps of seats: how many, where the first one begins behind the stand's front edge, and their measures.</summary>
internal readonly record struct Tier(int Rows, float Front, float Foot, float RowDepth = 0.82f, float RowRise = 0.42f)
{
    public float Back => Front + Rows * RowDepth;

    public float Top => Foot + Rows * RowRise;

    /// <summary>Rows between which a gangway leads into the stand; none without a way in.</summary>
    public (int From, int To) Gangway { get; init; }

    /// <summary>How much open sky the last row still sees under the roof, 0..1.</summary>
    public float SkyAtBack { get; init; } = 0.5f;
}
