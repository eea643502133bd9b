using Whistlemark.Engine.Audio;

namespace Whistlemark.Match;

/// <summary>Plays the ball's sounds over one another, since one bounce may follow the last before it has faded.</summary>
public static class BallSoundPlayer
{
    public static void PlaySound(AudioSource? source, AudioClip? clip, float pitch)
    {
        if (!source.IsAlive()) return;
        source.Pitch = pitch;
        source.PlayOneShot(clip);
    }

    public static void PlaySoundByVelocity(AudioSource? source, AudioClip? clip, float pitch, float ballVelocity, float audibleVelocityLimit)
    {
        if (ballVelocity > audibleVelocityLimit) PlaySound(source, clip, pitch);
    }
}
