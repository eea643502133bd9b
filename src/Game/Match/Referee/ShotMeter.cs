using Whistlemark.Widgets;

namespace Whistlemark.Match;

/// <summary>Shows how far the referee's shot is charged, while he charges it.</summary>
[RunOrder(MatchOrder.Screens)]
public sealed class ShotMeter : Component
{
    public required DivereComponents Referee { get; init; }

    public required SceneObject Panel { get; init; }

    public required ProgressBar Bar { get; init; }

    /// <summary>Has its place while it lays something before him.</summary>
    public required RefereeDesk Desk { get; init; }

    protected override void OnUpdate()
    {
        float charged = Referee.isDribbling ? Referee.shootSlider!.Share : 0f;
        Panel.SetActive(charged > 0f && !Desk.IsWanted(DeskRequest.KickOff));
        Bar.Share = charged;
    }
}
