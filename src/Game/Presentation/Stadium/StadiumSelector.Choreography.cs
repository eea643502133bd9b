/*
 * Shows the home club's banner once at the opening of a match. ApplyHomeTeamChoreography stops a
 * running show, hides the banners of both stadiums, and then, if the match and the club call for
 * it, dresses the active stadium's banner and starts PlayChoreography. That sequence waits for the
 * kit screen, lights the flares, raises, holds and lowers the banner and switches it off.
 * choreographySequence holds the running show, so that a later call can stop it.
 */
using Whistlemark.Engine.Rendering;
using Whistlemark.Match;

namespace Whistlemark.Presentation;

/// <summary>The home crowd's banner, which rises when the match begins and sinks again.</summary>
public sealed partial class StadiumSelector
{
    private const string ChoreographyName = "choreographyflag";
    private Sequence? choreographySequence;

    public string teamFlagPath = "TeamFlag";
    public string choreographyFlagPath = "TeamFlag/choreographyflag";
    public float choreographyHiddenY = -17f;
    public float choreographyRaisedY = 9.18f;
    public float choreographyRiseDuration = 3.5f;
    public float choreographyHoldDuration = 2f;
    public float choreographyFallDuration = 3.5f;

    private void ApplyHomeTeamChoreography(SceneObject? activeStadium)
    {
        // Comes first, since a sequence still running would go on moving a banner that has just
        // been hidden and put back.
        StopChoreographyAnimation();
        foreach (var stadium in BothStadiums()) HideChoreography(stadium, resetPosition: true);
        if (!ShouldShowOpeningChoreography() || TryGetHomeTeamPresentation(activeStadium) is not { } home) return;
        if (FindChoreographyTransform(activeStadium) is not { } flag)
        {
            Miss($"{activeStadium!.Name} içinde '{choreographyFlagPath}' bulunamadı.");
            return;
        }

        if (home.GetChoreographyMaterial() is not { } banner)
        {
            Miss($"{home.teamName} için kareografi materyali tanımlı değil.");
            return;
        }

        foreach (var renderer in flag.GetAllInChildren<Renderer>(includeInactive: true)) renderer.SharedMaterial = banner;
        flag.SetActive(true);
        // The sequence may wait a while before its first move, so the banner has to be out of
        // sight at its hidden height already.
        SetLocalY(flag, choreographyHiddenY);
        choreographySequence = StartSequence(PlayChoreography(flag));
    }

    /// <summary>
    /// Never in a second half; a knockout match must also be in RegulationFirstHalf.
    /// </summary>
    private bool ShouldShowOpeningChoreography() => enableHomeTeamPresentations && !TeamSetup.isSecondHalf
        && (!MatchDataTransfer.IsWorldCupKnockoutMatch || MatchDataTransfer.CurrentKnockoutPhase == MatchDataTransfer.KnockoutMatchPhase.RegulationFirstHalf);

    /// <summary>
    /// Tries the full path, then the group at teamFlagPath, and last the whole stadium by name.
    /// Within the group the name goes first; an only child is taken whatever it is called, but
    /// among several unnamed ones there is no telling which is meant.
    /// </summary>
    private SceneObject? FindChoreographyTransform(SceneObject? stadiumRoot)
    {
        if (FindRelativeTransform(stadiumRoot, choreographyFlagPath) is { } flag) return flag;
        if (FindRelativeTransform(stadiumRoot, teamFlagPath) is { } group)
        {
            if (FindChildRecursive(group, ChoreographyName) is { } named) return named;
            if (group.Transform.Children.Count == 1) return group.Transform.Children[0].Owner;
        }

        return FindChildRecursive(stadiumRoot, ChoreographyName);
    }

    private void HideChoreography(SceneObject stadiumRoot, bool resetPosition)
    {
        if (FindChoreographyTransform(stadiumRoot) is not { } flag) return;
        if (resetPosition) SetLocalY(flag, choreographyHiddenY);
        flag.SetActive(false);
    }

    private IEnumerator<Wait> PlayChoreography(SceneObject flag)
    {
        // Nobody is to miss it while he looks at the kits.
        var kits = SceneManager.Find<PreMatchCanvasSwitcher>();
        while (kits.IsAlive() && kits.ShowsKits) yield return Wait.Frame;
        // With the default times the flares burn for 3.5 + 2 = 5.5 seconds, until the banner
        // begins to sink.
        flag.Transform.Parent?.Owner.GetInChildren<Flares>()?.Burn(choreographyRiseDuration + choreographyHoldDuration);

        // Not sequences of their own: stopping this one leaves the banner where it is.
        for (var rise = MoveChoreographyY(flag, choreographyHiddenY, choreographyRaisedY, choreographyRiseDuration); rise.MoveNext();)
            yield return rise.Current;
        if (choreographyHoldDuration > 0f) yield return Wait.Seconds(choreographyHoldDuration);
        for (var fall = MoveChoreographyY(flag, choreographyRaisedY, choreographyHiddenY, choreographyFallDuration); fall.MoveNext();)
            yield return fall.Current;
        // The banner may have been destroyed during the waits.
        if (flag.IsAlive())
        {
            SetLocalY(flag, choreographyHiddenY);
            flag.SetActive(false);
        }

        choreographySequence = null;
    }

    /// <summary>
    /// Moves by elapsed time, one step a frame, so the duration doesn't depend on the frame rate. A
    /// duration of zero or less skips the loop, and with it the division, and goes straight to toY.
    /// The loop also ends when the flag dies.
    /// </summary>
    private static IEnumerator<Wait> MoveChoreographyY(SceneObject flag, float fromY, float toY, float duration)
    {
        for (float elapsed = 0f; elapsed < duration && flag.IsAlive();)
        {
            elapsed += GameTime.Delta;
            SetLocalY(flag, Scalars.SmoothStep(fromY, toY, elapsed / duration));
            yield return Wait.Frame;
        }

        // The last step rarely falls exactly on the duration, so the end height is set outright;
        // SetLocalY passes over a dead flag.
        SetLocalY(flag, toY);
    }

    private static void SetLocalY(SceneObject? target, float y)
    {
        if (target.IsAlive()) target.Transform.LocalPosition = target.Transform.LocalPosition.WithY(y);
    }

    private void StopChoreographyAnimation()
    {
        StopSequence(choreographySequence);
        choreographySequence = null;
    }
}
