using Rewindle;
using Rewindle.Recorders;
using Whistlemark.Engine.Animation;

namespace Whistlemark.Scenes.Divere;

/// <summary>Marks whoever moves in the match, so that the video review can show it again.</summary>
internal static class ReplayPart
{
    public static void Build()
    {
        Record("Referee");
        Record("Ball");
        foreach (var (team, bench) in (ReadOnlySpan<(string, string)>)[("home", "Home"), ("away", "Away")])
        {
            for (int i = 1; i <= 11; i++) Record($"{team}Player{i}");
            // They may have come on.
            for (int i = 1; i <= 5; i++) Record($"bench{bench}Player{i}");
        }
    }

    private static void Record(string name)
    {
        if (SceneManager.FindByName(name) is not { } thing) return;
        thing.Add<ReplayObject>();
        thing.Add<ReplayTransform>();
        thing.Add<ReplayEnabledState>();
        thing.GetInChildren<Animator>()?.Owner.Add(new ReplayAnimator { ReplayConditions = false });
    }
}
