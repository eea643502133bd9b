using Whistlemark.Art.Animation;
using Whistlemark.Art.Bodies;
using Whistlemark.Match;
using Whistlemark.Scenes.Divere;

namespace Whistlemark.Scenes.DressingRoom;

/// <summary>The referee and an assistant get their breath back on the bench, in the shirts they have on today.</summary>
internal static class RoomPeople
{
    /// <summary>The motion sits with its feet on the step of a shelter beside the pitch, which this room hasn't.</summary>
    private const float Step = 0.12f;

    public static void Build()
    {
        var outfit = Outfit.RefereeBeside(MatchDataTransfer.HomeTeam, MatchDataTransfer.AwayTeam);
        Seat("Referee", Person.Referee, outfit, x: 0f, yaw: 172f);
        Seat("Assistant", Person.Named("assistantRefereeA"), outfit, x: 1.52f, yaw: 196f);
    }

    private static void Seat(string name, Person person, Outfit outfit, float x, float yaw)
    {
        var owner = new SceneObject(name).At(new(x, -Step, RoomModel.BenchFront), yaw);
        var animator = Footballer.AddTo(owner, person, outfit).Animator;
        animator.Controller = People.Player;
        animator.SetTrigger("sitDown");
    }
}
