using Whistlemark.Engine.Audio;

namespace Whistlemark.Match;

/// <summary>Plays the ball's sounds over one another, since one bounce may follow the last before it has faded.</summary>
public static class BallSoundPlayer
{
    /// <summary>Lets something on the pitch be heard from where it is.</summary>
    /// <param name="thing">What sounds.</param>
    /// <param name="clip">Its sound, if it has only one.</param>
    /// <param name="carries">Metres over which a full ground doesn't drown it.</param>
    public static AudioSource AddTo(SceneObject thing, AudioClip? clip = null, float carries = 13f) =>
        thing.Add(new AudioSource { Clip = clip, SpatialBlend = 1f, FullUntil = carries, ReverbMix = 0.12f });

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
