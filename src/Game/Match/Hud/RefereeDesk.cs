using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.UI;

namespace Whistlemark.Match;

/// <summary>
/// Lays before the referee what is wanted of him, one thing at a time. Whoever wants something switches its panel on, and
/// off when it is settled; only the desk decides when the panel is seen. What isn't seen has no keys and loses no time.
/// </summary>
[RunOrder(MatchOrder.Screens)]
public sealed class RefereeDesk : Component, IStopsWithTheMatch
{
    /// <summary>Real seconds before the last whistle takes the place, and the key, of something else: one press too many mustn't end the half.</summary>
    private const double BeforeLastWhistle = 0.4;

    private readonly List<Paper> papers = [];
    private double coveredAt = double.NegativeInfinity;

    /// <summary>The most urgent thing that is wanted now, seen or not.</summary>
    public DeskRequest? Top => papers.Find(static paper => paper.IsWanted && paper.Request != DeskRequest.Card)?.Request;

    /// <summary>Takes a panel into the desk's care. It keeps its place on the screen.</summary>
    public void Lay(SceneObject panel, DeskRequest request)
    {
        var sheet = panel.Transform.Parent!.AddStretched($"{panel.Name}Sheet");
        panel.Transform.SetParent(sheet, keepWorld: false);
        // What people say beside it can be read, too.
        panel.Add(new FlatWords());
        int place = papers.FindIndex(paper => paper.Request > request);
        papers.Insert(place < 0 ? papers.Count : place, new Paper(panel, sheet.Owner, request));
    }

    /// <summary>Something is wanted that is at least as urgent.</summary>
    public bool IsWanted(DeskRequest least) => Top <= least;

    /// <summary>Gives a panel that was just switched on so many real seconds in which it is seen.</summary>
    public void Limit(SceneObject panel, float seconds, Action whenOver)
    {
        if (papers.Find(paper => paper.Panel == panel) is { } limited) (limited.SecondsLeft, limited.WhenOver) = (seconds, whenOver);
    }

    public float SecondsLeft(SceneObject panel) => papers.Find(paper => paper.Panel == panel)?.SecondsLeft ?? 0f;

    /// <summary>With the half everything is over that somebody wanted in it.</summary>
    public void StopForMatchEnding()
    {
        foreach (var paper in papers) paper.Panel.SetActive(false);
    }

    protected override void OnAfterFrame()
    {
        // One takes the keys, one lies at the bottom and one in the upper right.
        bool isAnswering = false, isBottomTaken = false, isCornerTaken = false;
        foreach (var paper in papers)
        {
            ref bool isTaken = ref paper.Request is DeskRequest.Card or >= DeskRequest.WayToMonitor ? ref isCornerTaken : ref isBottomTaken;
            bool waits = paper.Request switch
            {
                DeskRequest.WayToMonitor => false,
                DeskRequest.Explanation => isTaken,
                _ => isAnswering || isTaken,
            };
            if (paper is { Request: DeskRequest.TimeIsUp, IsWanted: true })
            {
                if (waits) coveredAt = GameTime.RealNow;
                waits |= GameTime.RealNow - coveredAt < BeforeLastWhistle;
            }

            paper.Sheet.SetActive(!waits || !paper.IsWanted);
            if (waits || !paper.IsWanted) continue;
            isAnswering |= paper.Panel.Get<FocusArea>() is not null;
            isTaken |= paper.Request != DeskRequest.FirstSteps;
        }

        // Another picture may fill the window: a conversation, or the monitor.
        if (Get<Canvas>() is not { Enabled: true }) return;
        for (int i = 0; i < papers.Count; i++) papers[i].PassTime();
    }

    private sealed class Paper(SceneObject panel, SceneObject sheet, DeskRequest request)
    {
        public SceneObject Panel => panel;

        /// <summary>Round the panel: off while it waits.</summary>
        public SceneObject Sheet => sheet;

        public DeskRequest Request => request;

        public bool IsWanted => panel.ActiveSelf;

        public float SecondsLeft { get; set; }

        public Action? WhenOver { get; set; }

        public void PassTime()
        {
            if (SecondsLeft <= 0f || !panel.ActiveInHierarchy) return;
            SecondsLeft -= GameTime.RealDelta;
            if (SecondsLeft <= 0f) WhenOver?.Invoke();
        }
    }
}
