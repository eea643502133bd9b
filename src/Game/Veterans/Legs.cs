using System.Numerics;
using Whistlemark.Match;

namespace Whistlemark.Veterans;

/// <summary>
/// Carries somebody over the grass. He needs a moment to get going, to stop and to turn, and makes way for whoever stands
/// where he wants to be. What is wished in one frame is done in the next.
/// </summary>
[RunOrder(MatchOrder.Players - 10)]
public sealed class Legs : Component
{
    private const float Acceleration = 8f, TurnRate = 420f;

    /// <summary>Slower than this he may look where he likes.</summary>
    private const float Strolling = 0.4f;

    /// <summary>Metres between two people, more of them when one lies there, and how fast they step apart.</summary>
    private const float Elbows = 0.85f, Stretched = 1.3f, StepAside = 3.2f;

    /// <summary>Seconds that he looks ahead to see whom he would run into.</summary>
    private const float LooksAhead = 0.2f;

    /// <summary>Seconds for which he tries to get nearer to a place where somebody stands, and metres that count.</summary>
    private const float Patience = 1f, Nearer = 0.1f;

    private static readonly List<Legs> everybody = [];

    private Vector3 velocity, wanted, before;
    private Vector3? watched;
    private (Vector3 Place, float Left, double At) nearest;

    /// <summary>He is moved by something else; the others still make way for him.</summary>
    public bool StandsFirm { get; init; }

    /// <summary>He lies on the ground, and is only pushed aside by others who lie there.</summary>
    public bool IsLying { get; set; }

    /// <summary>Runs on towards a place; true once he is there, or beside somebody who doesn't make way for him.</summary>
    public bool RunTo(Vector3 place, float speed, float within = 0.3f)
    {
        var way = (place - Transform.Position).Flat();
        float left = way.Length();
        bool isAnother = Vectors.FlatDistance(place, nearest.Place) > Nearer || left > nearest.Left + Elbows;
        if (isAnother || left < nearest.Left - Nearer) nearest = (place, left, GameTime.Now);
        if (left <= within || (left < Elbows && GameTime.Now - nearest.At > Patience)) return true;
        // Slow enough to come to a stop there.
        wanted = way / left * MathF.Min(speed, MathF.Sqrt(2f * Acceleration * left));
        return false;
    }

    /// <summary>Takes him along at once, as a slide does; he comes to rest by himself.</summary>
    public void Push(Vector3 speed) => velocity = speed;

    /// <summary>Keeps his eyes on something, even if he has to go sideways or backwards for it.</summary>
    public void Watch(Vector3 place) => watched = place;

    protected override void OnEnable()
    {
        everybody.Add(this);
        before = Transform.Position;
    }

    protected override void OnDisable() => everybody.Remove(this);

    protected override void OnUpdate()
    {
        if (StandsFirm)
        {
            velocity = (Transform.Position - before) / GameTime.Delta;
            before = Transform.Position;
            return;
        }

        velocity = Vectors.MoveTowards(velocity, wanted, Acceleration * GameTime.Delta);
        Transform.Position = (Transform.Position + (velocity + MakeWay()) * GameTime.Delta).WithY(OldGround.GroundHeight);
        var look = watched is { } place ? (place - Transform.Position).Flat() : velocity;
        if (look.Length() > (watched is null ? Strolling : 0.1f))
            Transform.Rotation = Rotations.Towards(Transform.Rotation, Rotations.Look(look), TurnRate * GameTime.Delta);
        (wanted, watched) = (Vector3.Zero, null);
    }

    private Vector3 MakeWay()
    {
        var aside = Vector3.Zero;
        var soon = Transform.Position + velocity * LooksAhead;
        foreach (var other in everybody)
        {
            if (other == this || (IsLying && !other.IsLying)) continue;
            var apart = (soon - other.Transform.Position - other.velocity * LooksAhead).Flat();
            float distance = apart.Length(), room = other.IsLying ? Stretched : Elbows;
            if (distance >= room) continue;
            // Two on the same spot leave it in different directions.
            if (distance < 0.01f) apart = Serial < other.Serial ? Vector3.UnitX : -Vector3.UnitX;
            aside += apart.NormalizedOrZero() * ((1f - distance / room) * StepAside);
        }

        return Vectors.ClampLength(aside, StepAside);
    }
}
