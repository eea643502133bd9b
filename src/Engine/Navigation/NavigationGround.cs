namespace Whistlemark.Engine.Navigation;

/// <summary>Flat ground, at the height of its object, on which agents walk: rectangles that may overlap, less the obstacles.</summary>
public sealed class NavigationGround : Component
{
    private readonly List<GroundArea> areas = [];

    public IReadOnlyList<GroundArea> Areas => areas;

    /// <summary>How far the centre of an agent keeps from obstacles.</summary>
    public float Clearance { get; init; } = 0.35f;

    public float Height => Transform.Position.Y;

    /// <summary>Makes a rectangle walkable, given in the world by two of its corners.</summary>
    public NavigationGround Walkable(float x1, float z1, float x2, float z2, int area = 0)
    {
        areas.Add(new GroundArea(MathF.Min(x1, x2), MathF.Min(z1, z2), MathF.Max(x1, x2), MathF.Max(z1, z2), area));
        NavigationWorld.GroundChanged();
        return this;
    }

    protected internal override void OnEnable() => NavigationWorld.Join(this);

    protected internal override void OnDisable() => NavigationWorld.Leave(this);
}

/// <param name="Area">Kind of ground, 0 to 31: agents walk only where their area mask has its bit.</param>
public readonly record struct GroundArea(float MinX, float MinZ, float MaxX, float MaxZ, int Area)
{
    internal bool Contains(float x, float z) => x >= MinX && x <= MaxX && z >= MinZ && z <= MaxZ;
}
