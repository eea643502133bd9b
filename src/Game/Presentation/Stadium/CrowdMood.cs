/*
 * Compares the score with that of the frame before and, when it has risen, sets the excitement of
 * both crowds' renderers, then calms them after a while. The first frame collects the renderers
 * and takes the score as it stands, so goals already on the board raise no cheer.
 */
using Whistlemark.Engine.Rendering;
using Whistlemark.Match;

namespace Whistlemark.Presentation;

/// <summary>A goal brings the people of one club to their feet for a while; the others sit still.</summary>
public sealed class CrowdMood : Component
{
    private const float Jumping = 1f, Watching = 0.5f, Dejected = 0.08f;
    private const float CheerSeconds = 12f;
    private readonly List<Renderer> home = [], visitors = [];
    private int homeGoals, awayGoals;
    private Sequence? calming;

    public required SceneObject Home { get; init; }

    public required SceneObject Visitors { get; init; }

    protected override void OnFirstFrame()
    {
        Home.GetAllInChildren(home, includeInactive: true);
        Visitors.GetAllInChildren(visitors, includeInactive: true);
        (homeGoals, awayGoals) = (FirstHalfData.HomeTeamGoals, FirstHalfData.AwayTeamGoals);
    }

    protected override void OnUpdate()
    {
        var (nowHome, nowAway) = (FirstHalfData.HomeTeamGoals, FirstHalfData.AwayTeamGoals);
        // Only a rise counts; a score that falls is just taken over. If both rise in one frame,
        // the home crowd alone cheers.
        if (nowHome > homeGoals)
        {
            Cheer(home, visitors);
            SceneManager.Find<Flares>()?.Burn(CheerSeconds * 0.7f);
        }
        else if (nowAway > awayGoals) Cheer(visitors, home);
        (homeGoals, awayGoals) = (nowHome, nowAway);
    }

    private void Cheer(List<Renderer> happy, List<Renderer> sad)
    {
        Set(happy, Jumping);
        Set(sad, Dejected);
        // Otherwise a second goal 5 seconds after the first would be calmed after 7 seconds
        // instead of 12.
        StopSequence(calming);
        calming = After(CheerSeconds, () =>
        {
            Set(home, Watching);
            Set(visitors, Watching);
        });
    }

    private static void Set(List<Renderer> people, float excitement)
    {
        foreach (var renderer in people) renderer.Overrides.SetFloat("_Excitement", excitement);
    }
}
