using System.Numerics;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.Players;

// Where to stand against a man with the ball.
internal sealed partial class Defending
{
    private void UpdatePrimaryDefense(AIPlayerController man)
    {
        man.GetDefensivePrediction(out var predicted, out var velocity);
        var place = player.AtOwnHeight(man.Position);
        predicted = player.AtOwnHeight(predicted);
        var toGoal = ToOwnGoal(place);
        float speed = velocity.Length();
        var run = speed > 0.25f ? velocity / speed : man.Forward == Vector3.Zero ? Vector3.UnitZ : man.Forward;

        var offset = player.Position - place;
        float ahead = Vector3.Dot(offset, run);
        var aside = offset - run * ahead;
        float room = Scalars.Blend(Values.containMinDistance, MathF.Max(Values.containMinDistance, Values.containMaxDistance),
            Scalars.ShareOf(0.5f, MathF.Max(Values.defensePredictionSprintSpeed, 0.51f), speed));
        var contain = predicted + toGoal * room;

        bool runs = speed >= Values.blockRunMinCarrierSpeed;
        if (runs && ahead < -MathF.Max(Values.recoveryBehindDistance, 0f))
        {
            Movement = DefensiveMovementState.RecoveryRun;
            Boost();
            MoveTo(RecoveryPlace(place, predicted, run, aside, toGoal), contain);
            return;
        }

        EndRecoveryBoost();
        if (runs && ahead > 0.15f && aside.Length() <= Values.blockRunMaxLateralDistance)
        {
            Movement = DefensiveMovementState.BlockRun;
            MoveTo(BlockingPlace(place, predicted, run, ahead, toGoal), contain);
            return;
        }

        Movement = offset.Length() > Values.engageDistance ? DefensiveMovementState.Engage : DefensiveMovementState.Contain;
        MoveTo(contain, contain);
    }

    /// <summary>Behind the one who attacks the ball, on the side to which it may go.</summary>
    private void UpdateCoverDefense(AIPlayerController man, AIPlayerController partner)
    {
        EndRecoveryBoost();
        Movement = DefensiveMovementState.Cover;
        man.GetDefensivePrediction(out var predicted, out var velocity);
        var toGoal = ToOwnGoal(predicted);
        var right = RightOf(toGoal, player.Facing.Right);

        float drift = Vector3.Dot(right, velocity), partnerAside = Vector3.Dot(right, (partner.Position - predicted).Flat());
        float side = MathF.Abs(drift) > 0.35f ? MathF.Sign(drift) : partnerAside > 0.1f ? -1f : 1f;
        // Never on his partner's heels.
        float depth = MathF.Max(coverDepth, 1f);
        MoveTo(partner.Position + toGoal * depth + right * (side * MathF.Max(coverLateral, 0f)), predicted + toGoal * (depth + Values.containMaxDistance));
    }

    /// <summary>Past the runner on the side where the defender already is.</summary>
    private Vector3 RecoveryPlace(Vector3 place, Vector3 predicted, Vector3 run, Vector3 aside, Vector3 toGoal)
    {
        var right = RightOf(run, RightOf(toGoal, player.Facing.Right));
        float side = Vector3.Dot(aside, right) >= 0f ? 1f : -1f;
        var offset = predicted + run * Values.recoveryExtraLead + right * (Values.recoveryLateralOffset * side) - place;
        return place + Vectors.ClampLength(offset, MathF.Max(Values.defenseMaxPredictionLead, 0.1f));
    }

    /// <summary>In the runner's way, a little towards the own goal.</summary>
    private Vector3 BlockingPlace(Vector3 place, Vector3 predicted, Vector3 run, float ahead, Vector3 toGoal)
    {
        float lead = MathF.Min(Values.blockRunLeadDistance + MathF.Max(ahead, 0f), MathF.Max(Values.defenseMaxPredictionLead, 0.1f));
        var inWay = place + run * lead;
        if (Vector3.Dot(run, predicted - inWay) > 0f) inWay = predicted;
        return inWay + toGoal * MathF.Min(0.5f * Values.containMinDistance, 0.75f);
    }

    private Vector3 ToOwnGoal(Vector3 from)
    {
        var way = player.ourGoal.IsAlive() ? (player.ourGoal.Transform.Position - from).Flat() : Vector3.Zero;
        return way.Length() > 0.03f ? way.NormalizedOrZero() : -player.Forward;
    }

    private static Vector3 RightOf(Vector3 forward, Vector3 otherwise)
    {
        var right = Vector3.Cross(Vector3.UnitY, forward).Flat().NormalizedOrZero();
        return right == Vector3.Zero ? otherwise : right;
    }
}
