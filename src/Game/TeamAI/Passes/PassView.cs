using Whistlemark.Players;

namespace Whistlemark.TeamAI;

/// <summary>A player with the ball looks up: his team, the field before him, and how much he is pressed.</summary>
internal readonly record struct PassView(AIPlayerController Passer, Team Team, FieldFrame Field, PassValues Values)
{
    public float Pressure { get; } = Danger.PressureOn(Passer.Place(), Team.Opponents.Available, Values);

    public List<AIPlayerController> Opponents => Team.Opponents.Available;
}
