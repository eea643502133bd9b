using System.Numerics;

namespace Whistlemark.Players;

/// <summary>What all takers of set pieces do alike: they walk round the ball, never through it, and wait behind it.</summary>
internal abstract class Taking(AIPlayerController player)
{
    private Sequence? swing;
    private bool isRunning;

    protected AIPlayerController Player { get; } = player;

    protected SetPieceValues Values => Player.setPieceValues;

    protected Vector3 Ball => Player.ball!.Transform.Position;

    /// <summary>There is a ball to take and he can walk to it.</summary>
    protected bool CanTake => Player.ball.IsAlive() && Player.agent.IsAlive();

    /// <summary>The ball lies there; one that rolls has been played.</summary>
    protected bool CanKick => CanTake && !(Player.ballRb.OrNone()?.Velocity.Length() > 1f);

    protected static Vector3 RightOf(Vector3 way) => new(way.Z, 0f, -way.X);

    /// <summary>From the ball to a goal, along the ground.</summary>
    protected Vector3 WayTo(SceneObject? goal)
    {
        var way = goal.IsAlive() ? (goal.Transform.Position - Ball).Flat() : Vector3.Zero;
        return way.Length() > 0.03f ? way.NormalizedOrZero() : Player.Forward;
    }

    /// <summary>
    /// Runs up and strikes the ball in his stride, from wherever behind it he stands; from elsewhere he first comes round it.
    /// To be called in each frame. The ball lies there until the foot is at it.
    /// </summary>
    protected void RunUp(Vector3 way, bool isShot, Action contact)
    {
        if (swing is { IsDone: false })
        {
            Player.FollowKick(way);
            Player.Walk(Ball + way);
            return;
        }

        var toBall = (Ball - Player.Position).Flat();
        bool isBehind = Vectors.Angle(toBall, way) <= Values.RunUpAngle;
        if (!isRunning && !(isBehind && toBall.Length() >= Values.ShortestRunUp && toBall.Length() <= Values.LongestRunUp))
        {
            ReachRound(Ball - way * Values.freeKickWaitBackOffset, Values.freeKickWaitArriveDist, 1f, Values.freeKickOrbitRadius);
            return;
        }

        // Pushed off his way he begins anew.
        isRunning = isBehind && toBall.Length() <= Values.LongestRunUp;
        if (Player.aiDivereKick.OrNone() is not { } foot) return;
        var stance = Player.AtOwnHeight(Ball - way * foot.values.FootAhead - RightOf(way) * foot.values.FootAside);
        Player.agent!.StoppingDistance = 0f;
        Player.Walk(stance);
        Player.Face(Ball);
        if (Vectors.FlatDistance(Player.Position, stance) > MathF.Max(1f, Player.agent.Velocity.Length()) * AIDivereKick.Swing) return;
        foot.SwingLeg(isShot);
        swing = Player.After(AIDivereKick.Swing, () =>
        {
            isRunning = false;
            contact();
        });
    }

    protected void ForgetRunUp()
    {
        isRunning = false;
        Player.StopSequence(swing);
        swing = null;
    }

    /// <summary>Walks to a place, looking at the ball. True once he is there.</summary>
    protected bool Reach(Vector3 place, float within, SceneObject? thenFaces = null)
    {
        place = Player.AtOwnHeight(place);
        if (Vector3.Distance(Player.Position, place) > within)
        {
            Player.agent!.StoppingDistance = MathF.Max(MathF.Min(Player.stopDist, within / 2f), within - Values.StopsWithin);
            Player.WalkUpTo(place);
            Player.Face(Ball);
            return false;
        }

        Player.Halt();
        Player.Face(thenFaces.OrNone()?.Transform.Position ?? Ball);
        return true;
    }

    /// <summary>The same on a circle round the ball until the place lies straight ahead.</summary>
    protected bool ReachRound(Vector3 place, float within, float smallest, float largest, SceneObject? thenFaces = null)
    {
        var offset = (Player.Position - Ball).Flat();
        float from = Bearing(offset), to = Bearing((place - Ball).Flat());
        float left = Scalars.DeltaAngle(from, to);
        float turn = Math.Clamp(left, -Values.OrbitAhead, Values.OrbitAhead);
        if (MathF.Abs(left - turn) <= Values.AngleTolerance) return Reach(place, within, thenFaces);

        float radius = MathF.Max(MathF.Min(offset.Length(), largest), smallest), bearing = (from + turn) * Rotations.ToRadians;
        Player.Walk(Ball + new Vector3(MathF.Sin(bearing), 0f, MathF.Cos(bearing)) * radius);
        Player.Face(Ball);
        return false;

        static float Bearing(Vector3 way) => MathF.Atan2(way.X, way.Z) * Rotations.ToDegrees;
    }
}
