using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Audio;

namespace Whistlemark.Refereeing;

/// <summary>What people see and hear of a decision: the referee's whistle and his arms.</summary>
public sealed class RefereeSignals : Component
{
    private int blows;

    public Animator? animator;
    public AudioSource? voice;

    /// <summary>Blows a whistle with the gesture that goes with it.</summary>
    public void Blow(AudioClip whistle)
    {
        if (voice.IsAlive())
        {
            // Nobody blows twice with the same breath.
            voice.Pitch = 0.985f + 0.01f * (blows++ * 3 % 4);
            voice.PlayOneShot(whistle);
        }

        animator.OrNone()?.SetTrigger("whistle");
    }

    /// <summary>Shows the way: for a throw-in, a free kick, a corner, a goal kick or to the centre.</summary>
    public void Point() => animator.OrNone()?.SetTrigger("point");

    public void PointAtSpot() => animator.OrNone()?.SetTrigger("pointAtSpot");
}
