using System.Numerics;

namespace Whistlemark.Players;

/// <summary>Somebody on the pitch whom the referee can talk to, with what it takes to come near and listen.</summary>
internal interface ITalker
{
    /// <summary>Nothing more important has hold of him.</summary>
    bool CanTalk { get; }

    bool CanWalk { get; }

    Vector3 Position { get; }

    void Walk(Vector3 target);

    void Halt();

    void Resume();

    /// <summary>Turns him a little, by a share of the way in a second, and shows how he moves.</summary>
    void LookTowards(Vector3 place, float rate);
}
