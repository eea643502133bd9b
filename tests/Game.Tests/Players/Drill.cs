using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Scenes;
using Whistlemark.Players;
using Whistlemark.Refereeing;
using Whistlemark.Tests.TeamAI;

namespace Whistlemark.Tests.Players;

/// <summary>A few players of the real scene, without a team that leads them or a referee; the others have gone home.</summary>
public abstract class Drill : MatchInPlay
{
    protected Drill()
    {
        HasReferee = false;
        Clear();
    }

    private protected AIPlayerController Home { get; private set; } = null!;

    private protected AIPlayerController Away { get; private set; } = null!;

    /// <summary>Starts anew with two opponents and a ball in the middle.</summary>
    private protected void Clear()
    {
        Teams.StartKickoff();
        Run(4);
        // Play is live: from here on nobody gives roles any more.
        Teams.Enabled = false;
        SceneManager.Find<BallDecisionReferee>()!.Enabled = false;
        (Home, Away) = (Teams.teamA[4], Teams.teamB[4]);
        foreach (var player in Everybody)
        {
            player.ClearDynamicTeamShapeTarget();
            if (player != Home && player != Away) player.Owner.SetActive(false);
        }

        PutBall(Pitch.KickOffSpot);
        foreach (var player in new[] { Home, Away }) player.SetRole(AIPlayerController.AIRole.Idle);
    }

    private protected static void Place(AIPlayerController player, Vector3 place, Vector3 facing)
    {
        player.SafeWarp(place);
        player.Transform.Rotation = Engine.Maths.Rotations.Look(facing);
    }
}
