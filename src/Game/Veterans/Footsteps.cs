using System.Numerics;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Physics;
using Whistlemark.Match;

namespace Whistlemark.Veterans;

/// <summary>Lets the steps of somebody who walks on the ground be heard.</summary>
[RunOrder(MatchOrder.Avatar + 10)]
public sealed class Footsteps : Component
{
    private CharacterController? characterControl;
    private AudioSource? footstep_sound;
    private float accumulated_Distance;

    public float Volum_min = 0.2f, Volum_max = 0.6f;

    /// <summary>Seconds between two steps, however fast he is.</summary>
    public float step_Distance = 0.4f;

    /// <summary>At least one.</summary>
    public required IReadOnlyList<AudioClip> footstep_clip { get; init; }

    protected override void OnCreate()
    {
        footstep_sound = Get<AudioSource>();
        characterControl = Owner.GetInParents<CharacterController>();
    }

    protected override void OnUpdate()
    {
        if (characterControl is not { IsGrounded: true }) return;
        if (characterControl.Velocity.Flat() == Vector3.Zero)
        {
            accumulated_Distance = 0f;
            return;
        }

        accumulated_Distance += GameTime.Delta;
        if (accumulated_Distance <= step_Distance) return;
        accumulated_Distance = 0f;
        if (footstep_sound is null) return;
        // Not from the match's own luck: whoever walks about must not change it.
        footstep_sound.Volume = float.Lerp(Volum_min, Volum_max, Random.Shared.NextSingle());
        footstep_sound.Clip = footstep_clip[Random.Shared.Next(footstep_clip.Count)];
        footstep_sound.Play();
    }
}
