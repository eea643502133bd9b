using System.Numerics;
using Whistlemark.Art.Bodies;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Navigation;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Match;
using Whistlemark.TeamAI;

namespace Whistlemark.Players;

// When the keeper has been sent off, a player from the field takes his place.
public sealed partial class AIGoalkeeperController
{
    /// <summary>Makes him the keeper of a side, with the habits of the one before him. He should stand in his place already.</summary>
    public void InitializeAsReplacement(AIGoalkeeperController? source, TeamAIManager? manager, bool physicalTeamA,
        Vector3 homePosition, Vector3 homeFacingDirection, SceneObject? replacementOwnGoal, SceneObject? replacementOpponentGoal)
    {
        if (source.IsAlive()) values = source.values;
        teamAIManager = manager;
        ball = manager?.ball.OrNone() ?? source?.ball.OrNone() ?? ball;
        ballRb = manager?.ballRb.OrNone() ?? ball.OrNone()?.Get<RigidBody>();
        agent = Get<NavigationAgent>();
        animator = Owner.GetInChildren<Animator>(includeInactive: true);
        aiDivereKick = Owner.GetInChildren<AIDivereKick>(includeInactive: true);
        visual = Get<AIPlayerController>()?.visual;
        (ownGoal, opponentGoal) = (replacementOwnGoal, replacementOpponentGoal);
        (isTeamA, isTeamB) = (physicalTeamA, !physicalTeamA);

        cards.Stop();
        DropEverything();
        if (homeFacingDirection.Flat().LengthSquared() <= 0.0001f)
            homeFacingDirection = opponentGoal.IsAlive() ? opponentGoal.Transform.Position - homePosition : Transform.Forward;
        SetHome(homePosition, homeFacingDirection);
        Transform.Rotation = Facing.Rotation = Rotations.Look(HomeFacingDirection);
        GrowArms();
        TakeCharge();
    }

    /// <summary>Dresses him like the keeper before him. False when there is nobody to take the outfit from.</summary>
    public bool ApplyReplacementGoalkeeperMaterials(AIGoalkeeperController? materialSource)
    {
        var outfit = materialSource.OrNone()?.Owner.GetInChildren<Body>(includeInactive: true)?.Outfit;
        if (outfit is null || Owner.GetInChildren<Body>(includeInactive: true) is not { } body)
        {
            Log.Warn($"{Name}: Goalkeepersuit1 material could not be resolved from the outgoing goalkeeper.", this);
            return false;
        }

        body.Outfit = outfit;
        // What his club has printed on him would show through.
        foreach (var part in body.Owner.GetAllInChildren<Renderer>(includeInactive: true)) part.Overrides.Clear();
        return true;
    }

    /// <summary>A player in the field is in the ball's way as a whole; a keeper's arms count too.</summary>
    private void GrowArms()
    {
        if (Get<LimbCollider>() is not null || !animator.IsAlive()) return;
        Get<CapsuleCollider>()?.Destroy();
        BodyShapes.AddKeeper(Owner, animator);
    }
}
