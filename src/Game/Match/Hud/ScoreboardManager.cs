using Whistlemark.Engine.UI;

namespace Whistlemark.Match;

/// <summary>The score on the screen.</summary>
public sealed class ScoreboardManager : Component
{

    public ITextLabel? homeText { get; set; }
    public ITextLabel? awayText { get; set; }

    /// <summary>The scene's scoreboard, or none.</summary>
    public static ScoreboardManager? Instance => Single<ScoreboardManager>.Existing;

    public int HomeScore { get; private set; }

    public int AwayScore { get; private set; }

    /// <summary>Takes the score from the match so far; whoever changes it calls this.</summary>
    public void SetFromFirstHalfData()
    {
        HomeScore = FirstHalfData.HomeTeamGoals;
        AwayScore = FirstHalfData.AwayTeamGoals;
        RefreshUI();
    }

    public void RefreshUI()
    {
        if (homeText.IsAlive()) homeText.Text = HomeScore.ToString();
        if (awayText.IsAlive()) awayText.Text = AwayScore.ToString();
    }

    protected override void OnCreate() => Single<ScoreboardManager>.Claim(this);

    protected override void OnFirstFrame() => SetFromFirstHalfData();

    protected override void OnUpdate()
    {
        // A goal may be given or taken back by many hands; the board follows them all.
        if (HomeScore != FirstHalfData.HomeTeamGoals || AwayScore != FirstHalfData.AwayTeamGoals) SetFromFirstHalfData();
    }
}
