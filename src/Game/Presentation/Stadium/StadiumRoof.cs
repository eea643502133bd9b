using Whistlemark.Engine.Rendering;

namespace Whistlemark.Presentation;

/// <summary>Lets the sun in only where this stadium's roof is open, while the stadium stands there.</summary>
public sealed class StadiumRoof : Component
{
    public required Atmosphere Air { get; init; }

    public required RoofOpening Opening { get; init; }

    protected override void OnEnable() => Air.Roof = Opening;
}
