using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Navigation;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Match;
using Whistlemark.Players;

namespace Whistlemark.Bench.Simulation;

/// <summary>
/// Stands in for the teams' minds: the nearest of each side goes to the ball, and who has it plays it on towards the
/// other goal. A ball that goes out is put back, and goals are counted, because nobody else does it yet.
/// </summary>
internal sealed class StandInTeams
{
    private const float KickPause = 0.6f;
    private const float ShotRange = 22f;

    private readonly RigidBody ball = SceneManager.FindByTag("Ball")!.Get<RigidBody>()!;
    private readonly (AIPlayerController Mind, NavigationAgent Agent, Vector3 Home, bool SideA)[] players;
    private double nextKickAt;

    public StandInTeams() => players =
    [
        .. SceneManager.FindAll<AIPlayerController>().Where(static mind => mind.Enabled)
            .Select(static mind => (mind, mind.Get<NavigationAgent>()!, mind.Transform.Position, mind.Name.StartsWith("home", StringComparison.Ordinal))),
    ];

    public int Kicks { get; private set; }

    public int Outs { get; private set; }

    /// <summary>Real seconds without a kick, at the worst.</summary>
    public double LongestPause { get; private set; }

    /// <summary>Off, nobody shoots at a goal, and the score stays as it is.</summary>
    public bool MayShoot { get; init; } = true;

    /// <summary>Called with true for a goal of the side that began in the home half.</summary>
    public Action<bool>? Scored { get; init; }

    public void Step()
    {
        var place = ball.Position;
        if (MathF.Abs(place.X - Pitch.Centre.X) > Pitch.HalfWidth || place.Z < Pitch.GoalLineA || place.Z > Pitch.GoalLineB) PutBack(place);
        Chase(sideA: true);
        Chase(sideA: false);
    }

    private void Chase(bool sideA)
    {
        var place = ball.Position;
        int nearest = -1;
        float least = float.MaxValue;
        for (int i = 0; i < players.Length; i++)
        {
            if (players[i].SideA != sideA) continue;
            float distance = Vectors.FlatDistanceSquared(players[i].Mind.Transform.Position, place);
            if (distance < least) (nearest, least) = (i, distance);
        }

        for (int i = 0; i < players.Length; i++)
        {
            if (players[i].SideA != sideA) continue;
            var (mind, agent, home, _) = players[i];
            agent.SetDestination(i == nearest ? place : home);
            var way = i == nearest ? place - mind.Transform.Position : agent.Velocity;
            if (way.Flat().LengthSquared() > 0.01f) mind.Transform.Rotation = Rotations.Blend(mind.Transform.Rotation, Rotations.Look(way.Flat()), 12f * GameTime.Delta);
            if (i == nearest && mind.divereKick!.HasBallPossession && GameTime.Now >= nextKickAt) Kick(mind, sideA);
        }
    }

    private void Kick(AIPlayerController mind, bool sideA)
    {
        float line = sideA ? Pitch.GoalLineB : Pitch.GoalLineA;
        var goal = new Vector3(Pitch.Centre.X, 0f, line);
        bool shoots = Vectors.FlatDistance(ball.Position, goal) < ShotRange;
        var target = shoots && MayShoot
            ? goal + new Vector3(Chance.Range(-5f, 5f), 0f, 0f)
            : ball.Position + new Vector3(Chance.Range(-16f, 16f), 0f, (shoots ? -1f : 1f) * MathF.Sign(line - ball.Position.Z) * Chance.Range(4f, 18f));
        mind.divereKick!.ReleaseDribbleOwnership(0.3f);
        MatchDataTransfer.RecordAppliedKick(mind);
        ball.Velocity = (target - ball.Position).Flat().NormalizedOrZero() * (shoots && MayShoot ? 20f : Chance.Range(9f, 14f));
        if (Kicks > 0) LongestPause = Math.Max(LongestPause, GameTime.Now - nextKickAt + KickPause);
        nextKickAt = GameTime.Now + KickPause;
        Kicks++;
    }

    private void PutBack(Vector3 place)
    {
        bool betweenThePosts = MathF.Abs(place.X - Pitch.Centre.X) < Pitch.GoalWidth / 2f && place.Y < Pitch.GoalHeight;
        bool overTheSide = MathF.Abs(place.X - Pitch.Centre.X) > Pitch.HalfWidth;
        if (betweenThePosts && !overTheSide) Scored?.Invoke(place.Z > Pitch.Centre.Z);
        else Outs++;
        ball.Sleep();
        ball.Position = Pitch.KickOffSpot;
    }
}
