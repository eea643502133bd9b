/*
 * Lays a flat ring under the selector's current target while highlighting is on. The ring is a
 * scene object of its own, made hidden in OnCreate, and OnAfterFrame shows, hides and moves it
 * from the state of Selector and Highlight, so it needs no events.
 */
using System.Numerics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Match;

namespace Whistlemark.Aiming;

/// <summary>A ring on the grass round the feet of whomever the referee means.</summary>
[RunOrder(MatchOrder.TargetSelection + 1)]
public sealed class TargetRing : Component
{
    /// <summary>
    /// Metres. The width goes inwards, from 0.7 to 0.63, and the small lift keeps the ring from
    /// flickering in the plane of the grass.
    /// </summary>
    private const float Radius = 0.7f, Width = 0.07f, AboveGrass = 0.015f;

    private static readonly Mesh shape = new("Target ring", BuildShape());
    private static readonly Material paint = new("Target ring", ShaderProgram.Unlit)
    {
        Blending = Blending.Alpha, Faces = Faces.Both, Queue = RenderQueue.Transparent, WritesDepth = false,
    };

    private SceneObject ring = null!;

    public required RefereeTargetSelector Selector { get; init; }

    /// <summary>The player may not want anybody pointed out.</summary>
    public required NearestPlayerOutlineManager Highlight { get; init; }

    protected override void OnCreate()
    {
        ring = new SceneObject("Target ring");
        ring.Add(new MeshRenderer { Mesh = shape, SharedMaterial = paint });
        ring.SetActive(false);
    }

    protected override void OnAfterFrame()
    {
        bool shows = Highlight.IsHighlightEnabled() && Selector.CurrentTarget is { IsActiveAndValid: true };
        ring.SetActive(shows);
        // Follows him sideways only; the height comes from the pitch, so the ring stays down if
        // his root rises.
        if (shows) ring.Transform.Position = Selector.CurrentTarget!.RootObject.Transform.Position.WithY(PitchGround.Height + AboveGrass);
    }

    protected override void OnDisable() => ring.OrNone()?.SetActive(false);

    private static MeshData BuildShape()
    {
        const int Pieces = 48;
        var data = new MeshData();
        // The last piece ends at i + 1 = 48, a full turn, and so meets the first.
        for (int i = 0; i < Pieces; i++) data.AddQuad(At(i, Radius - Width), At(i + 1, Radius - Width), At(i + 1, Radius), At(i, Radius), Colour.White);
        return data;

        static Vector3 At(int piece, float radius)
        {
            var (sine, cosine) = MathF.SinCos(piece * MathF.Tau / Pieces);
            return new Vector3(sine * radius, 0f, cosine * radius);
        }
    }
}
