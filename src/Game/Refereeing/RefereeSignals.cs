using System.Numerics;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Audio;

namespace Whistlemark.Refereeing;

/// <summary>What people see and hear of a decision: the referee's whistle and his arms.</summary>
public sealed class RefereeSignals : Component
{
    /// <summary>So long the whistle stays at his mouth before he points.</summary>
    private const float WhistleSeconds = 0.7f;

    private int blows;
    private double mayPointAt;
    private Sequence? pointing;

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

        StopSequence(pointing);
        mayPointAt = GameTime.Now + WhistleSeconds;
        animator.OrNone()?.SetTrigger("whistle");
    }

    /// <summary>Shows the way: for a throw-in, a free kick, a corner, a goal kick or to the centre. What lies aside or behind he shows with the nearer arm.</summary>
    public void Point(Vector3 place) => Point(place, "point");

    /// <summary>Down at the spot, unless it lies aside or behind.</summary>
    public void PointAtSpot(Vector3 spot) => Point(spot, "pointAtSpot");

    private void Point(Vector3 place, string ahead)
    {
        StopSequence(pointing);
        pointing = StartSequence(PointOnceBlown(place, ahead));
    }

    private IEnumerator<Wait> PointOnceBlown(Vector3 place, string ahead)
    {
        while (GameTime.Now < mayPointAt) yield return Wait.Frame;
        if (!animator.IsAlive()) yield break;
        float aside = Vectors.SignedAngle(animator.Transform.Forward.Flat(), (place - animator.Transform.Position).Flat(), Vector3.UnitY);
        animator.SetTrigger(MathF.Abs(aside) < 50f ? ahead : aside > 0f ? "pointRight" : "pointLeft");
    }
}
