using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Physics;

namespace Whistlemark.Match;

/// <summary>Lets net, woodwork and grass be heard when the ball hits them, and makes the net hold it.</summary>
public sealed class BallCollisionHandler : Component
{
    private const float NetSpeed = 3f;
    private const float AudibleSpeed = 1f;

    public RigidBody? ball;
    public AudioSource? netAudioSource, crossbarAudioSource, ballBounceAudioSource;
    public AudioClip? netAudioClip, crossbarAudioClip, ballBounceAudioClip;

    protected override void OnCreate() => ball ??= Get<RigidBody>();

    protected override void OnCollisionEnter(Collision collision)
    {
        if (!ball.IsAlive()) return;
        float speed = collision.VelocityBefore.Length();
        switch (Layers.NameOf(collision.Layer))
        {
            case MatchLayers.NetsName:
                BallSoundPlayer.PlaySoundByVelocity(netAudioSource, netAudioClip, 12f / speed + 1f, speed, NetSpeed);
                while (ball.Velocity.Length() > NetSpeed) ball.Velocity *= 0.9f;
                break;
            case MatchLayers.WoodworkName:
                BallSoundPlayer.PlaySoundByVelocity(crossbarAudioSource, crossbarAudioClip, 5f / speed + 1f, speed, AudibleSpeed);
                break;
            case MatchLayers.GrassName when collision.VelocityAfter.Y > AudibleSpeed:
                BallSoundPlayer.PlaySoundByVelocity(ballBounceAudioSource, ballBounceAudioClip, 3f / speed + 1f, speed, AudibleSpeed);
                break;
        }
    }
}
