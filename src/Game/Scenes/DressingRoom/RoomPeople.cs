using Whistlemark.Art.Animation;
using Whistlemark.Art.Bodies;
using Whistlemark.Match;
using Whistlemark.Scenes.Divere;

namespace Whistlemark.Scenes.DressingRoom;

/// <summary>The referee and an assistant get their breath back on the bench, in the shirts they have on today.</summary>
internal static class RoomPeople
{
    public static void Build()
    {
        var outfit = Outfit.RefereeBeside(MatchDataTransfer.HomeTeam, MatchDataTransfer.AwayTeam);
        Seat("Referee", Person.Referee, outfit, x: 0f, yaw: 172f);
        Seat("Assistant", Person.Named("assistantRefereeA"), outfit, x: 1.52f, yaw: 196f);
    }

    private static void Seat(string name, Person person, Outfit outfit, float x, float yaw)
    {
        var owner = new SceneObject(name).At(new(x, 0f, RoomModel.BenchFront), yaw);
        var animator = Footballer.AddTo(owner, person, outfit).Animator;
        animator.Controller = People.Player;
        animator.SetTrigger("sitDown");
    }
}
