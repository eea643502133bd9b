using Whistlemark.Aiming;
using Whistlemark.Art.Sounds;
using Whistlemark.Benches;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Navigation;
using Whistlemark.Engine.Physics;
using Whistlemark.Match;
using Whistlemark.Players;

namespace Whistlemark.TeamAI;

/// <summary>Makes a player out of somebody who has only sat on the bench so far, after the model of the one he comes on for.</summary>
internal static class SubstituteSetup
{
    /// <summary>Gives him all that a player needs. He still does nothing with it.</summary>
    public static AIPlayerController Equip(SceneObject bench, AIPlayerController model, TeamAIManager manager, Team team)
    {
        if (bench.Get<AIPlayerController>() is { } known) return known;
        var animator = bench.GetInChildren<Animator>(includeInactive: true);
        BodyShapes.AddPlayer(bench);
        var agent = bench.Add(new NavigationAgent { Enabled = false, UpdateRotation = false });
        if (model.agent.OrNone() is { } legs)
        {
            (agent.Radius, agent.Height, agent.BaseOffset, agent.StoppingDistance) = (legs.Radius, legs.Height, legs.BaseOffset, legs.StoppingDistance);
            (agent.Acceleration, agent.AngularSpeed, agent.Speed) = (legs.Acceleration, legs.AngularSpeed, legs.Speed);
            (agent.AutoBraking, agent.Avoidance) = (legs.AutoBraking, legs.Avoidance);
        }

        var sound = bench.Get<AudioSource>() ?? BallSoundPlayer.AddTo(bench, GameSounds.KickOf(bench.Name));
        var components = bench.Add(new DivereComponents { player = bench, ballRigidbody = manager.ballRb, footballSound = sound, divereAnimator = animator });
        bench.Add<DivereDribble>();
        bench.Add<AIComponents>();
        var feet = DivereKick.AddTo(bench);
        var kick = feet.Owner.Add(new AIDivereKick { targetGoal = team.TargetGoal, passSpeed = model.aiDivereKick.OrNone()?.passSpeed ?? 15f,
            teammates = team.Teammates });
        var player = bench.Add(new AIPlayerController
        {
            Enabled = false, teamAIManager = manager, ball = manager.ball, ballRb = manager.ballRb, ourGoal = team.OwnGoal, opponentGoal = team.TargetGoal,
            animator = animator, agent = agent, divereComponents = components, divereKick = feet, aiDivereKick = kick,
        });
        CopyHabits(model, player);
        bench.GetInChildren<DynamicPlayerName>(includeInactive: true)?.RefreshPlayerReference(player);
        Show(player, isOnPitch: false, plays: false);
        return player;
    }

    /// <summary>On the bench he is only looked at; on his way he has a body; on the pitch he plays.</summary>
    public static void Show(AIPlayerController player, bool isOnPitch, bool plays)
    {
        foreach (var part in player.Owner.GetAllInChildren<Collider>(includeInactive: true)) part.Enabled = isOnPitch;
        if (isOnPitch)
        {
            player.Get<BenchPlayerExit>()?.LeaveBench();
            player.Get<LoopRunner>()?.Enabled = false;
        }

        player.agent.OrNone()?.Enabled = isOnPitch;
        player.divereKick.OrNone()?.Enabled = plays;
        player.aiDivereKick.OrNone()?.Enabled = plays;
        player.Enabled = isOnPitch;
    }

    private static void CopyHabits(AIPlayerController from, AIPlayerController to)
    {
        (to.jogSpeed, to.sprintSpeed, to.dribblerSpeed, to.accel, to.turnDegPerSec, to.stopDist) =
            (from.jogSpeed, from.sprintSpeed, from.dribblerSpeed, from.accel, from.turnDegPerSec, from.stopDist);
        (to.defendingValues, to.dribblingValues, to.positioningValues, to.tackleValues) =
            (from.defendingValues, from.dribblingValues, from.positioningValues, from.tackleValues);
        (to.setPieceValues, to.throwInValues, to.departureValues, to.injuryValues) =
            (from.setPieceValues, from.throwInValues, from.departureValues, from.injuryValues);
    }
}
