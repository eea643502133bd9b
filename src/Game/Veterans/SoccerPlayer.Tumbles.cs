using System.Numerics;

namespace Whistlemark.Veterans;

// Slide tackles, and those who fall over them.
public sealed partial class SoccerPlayer
{
    /// <summary>Metres a second with which he goes into a slide.</summary>
    private const float SlidingSpeed = 5.5f;

    private static readonly string[] fallAnimations = ["Fall1", "Fall", "Fall2", "Fall3"];

    private PlayerState currentState;
    private double thinksAgainAt;

    /// <summary>Seconds on the ground.</summary>
    public float slideDuration = 3f;

    public float fallDuration = 10f;

    public bool IsDown => currentState != PlayerState.Normal;

    /// <summary>Knocks him down.</summary>
    public void PlayFallAnimation()
    {
        if (currentState == PlayerState.Falling) return;
        Animator.SetTrigger(Chance.Pick(fallAnimations));
        StartSequence(LieDown(PlayerState.Falling, fallDuration));
    }

    public void PerformSlide()
    {
        if (currentState != PlayerState.Normal) return;
        Animator.SetTrigger("Slide");
        legs.Push((Ball.Position - Transform.Position).Flat().NormalizedOrZero() * SlidingSpeed);
        StartSequence(LieDown(PlayerState.Sliding, slideDuration));
        InteractionManager.Instance.OrNone()?.TriggerFallAnimation(Transform.Position, isHomeTeamPlayer);
    }

    /// <summary>Once in a while, when he meets an opponent at the ball.</summary>
    private void ThinkOfTackling()
    {
        if (GameTime.Now < thinksAgainAt) return;
        thinksAgainAt = GameTime.Now + 1;
        if (Chance.Value < 0.2f) CheckForNearbyPlayers();
    }

    private void CheckForNearbyPlayers()
    {
        foreach (var other in all)
        {
            if (other.isHomeTeamPlayer == isHomeTeamPlayer || other.IsDown || other.ToBall > kickDistance) continue;
            if (Vector3.Distance(other.Transform.Position, Transform.Position) >= 2f || Chance.Value >= 0.8f) continue;
            PerformSlide();
            return;
        }
    }

    private IEnumerator<Wait> LieDown(PlayerState state, float seconds)
    {
        currentState = state;
        legs.IsLying = true;
        yield return Wait.Seconds(seconds);
        // Who is knocked over while he slides gets up from his fall.
        if (currentState != state) yield break;
        currentState = PlayerState.Normal;
        legs.IsLying = false;
    }
}
