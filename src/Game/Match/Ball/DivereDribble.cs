using Whistlemark.Engine.Physics;

namespace Whistlemark.Match;

/// <summary>Lets a dribbling character's touches be heard.</summary>
public sealed class DivereDribble : Component
{
    /// <summary>He touches the ball more often than he strides, but one hears his boot only every second step.</summary>
    private const float Stride = 0.38f;

    private double nextAt;

    /// <summary>The character's things; those of his parents when none are set.</summary>
    public DivereComponents? divereComponents;

    internal void PlayTouch()
    {
        if (divereComponents is not { isDribbling: true, footballSound: { } sound } || GameTime.Now < nextAt) return;
        nextAt = GameTime.Now + Stride;
        sound.Pitch = 1.5f;
        sound.Volume = 0.4f;
        sound.Play();
    }

    protected override void OnCreate() => divereComponents ??= Owner.GetInParents<DivereComponents>(includeInactive: true);

    protected override void OnCollisionEnter(Collision collision)
    {
        if (collision.Tag == "Ball") PlayTouch();
    }
}
