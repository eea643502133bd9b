/*
 * Writes the trigger and collision calls it receives into one list of short words, in the order
 * they come, so that a test can compare a whole history at once.
 */
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Scenes;

namespace Whistlemark.Engine.Tests.Physics;

/// <summary>Notes what it touches: one word for each call, with the name of the other.</summary>
internal sealed class Feeler : Component
{
    /// <summary>
    /// The list itself is handed out, so a test can clear it and keep its reference.
    /// </summary>
    public List<string> Felt { get; } = [];

    /// <summary>
    /// For tests that need speeds and normals, which the words leave out; called after the note is
    /// written.
    /// </summary>
    public Action<Collision>? Entered { get; init; }

    protected internal override void OnTriggerEnter(Collider other) => Felt.Add($"in {other.Name}");

    protected internal override void OnTriggerStay(Collider other) => Felt.Add($"stay {other.Name}");

    protected internal override void OnTriggerExit(Collider other) => Felt.Add($"out {other.Name}");

    protected internal override void OnCollisionEnter(Collision collision)
    {
        Felt.Add($"hit {collision.Object.Name}");
        Entered?.Invoke(collision);
    }

    protected internal override void OnCollisionStay(Collision collision) => Felt.Add($"rub {collision.Object.Name}");

    protected internal override void OnCollisionExit(Collision collision) => Felt.Add($"leave {collision.Object.Name}");
}
