using System.Numerics;
using Whistlemark.Engine.Physics;
using Whistlemark.Match;
using Whistlemark.Players;

namespace Whistlemark.TeamAI;

/// <summary>
/// Follows a pass through its first half second, for those who wonder why a ball didn't go where it was sent. It does
/// nothing until one of its switches is on: "TeamAIManager.passTrace.logPassExecutionToConsole=true".
/// </summary>
public sealed class PassTrace
{
    private static readonly float[] moments = [0f, 0.05f, 0.1f, 0.25f, 0.5f];

    private readonly string[] lines = new string[moments.Length + 1];
    private int lastId;

    /// <summary>Keeps the lines of the latest pass.</summary>
    public bool showPassExecutionDebug;

    public bool logPassExecutionToConsole;

    /// <summary>The latest pass: how it began, then how the ball was at each moment; empty where it hasn't come to that.</summary>
    public IReadOnlyList<string> Lines => lines;

    /// <summary>The ball has just left the foot.</summary>
    internal void Follow(AIPlayerController passer, AIPlayerController? receiver, RigidBody ball)
    {
        if (!showPassExecutionDebug && !logPassExecutionToConsole) return;
        int id = ++lastId;
        Array.Fill(lines, "");
        float distance = receiver is null ? 0f : Vectors.FlatDistance(passer.Position, receiver.Position);
        string whom = $"passer={passer.Name} receiver={receiver?.Name ?? "None"} distance={distance:F2}";
        Note(id, 0, $"[PassExecutionStart] passId={id} {whom} ballPosition={ball.Position:F2} initialVelocity={ball.Velocity:F2}", passer);
        passer.StartSequence(Sample(id, passer, ball, ball.Position, ball.Velocity.Flat()));
    }

    private IEnumerator<Wait> Sample(int id, AIPlayerController passer, RigidBody ball, Vector3 origin, Vector3 sent)
    {
        float speed = sent.Length();
        var way = sent.NormalizedOrZero();
        for (int i = 0; i < moments.Length; i++)
        {
            if (i > 0) yield return Wait.Seconds(moments[i] - moments[i - 1]);
            if (!ball.IsAlive()) yield break;
            float time = moments[i], now = ball.Velocity.Flat().Length(), least = time <= 0.1f ? 0.6f : time <= 0.25f ? 0.35f : 0.1f;
            var owner = BallPossessionArbiter.ResolveFromBall(ball, createIfMissing: false)?.CurrentOwner?.Owner.GetInParents<AIPlayerController>();
            bool isHeld = ball.IsKinematic;
            bool turnedBack = now > 0.1f && Vector3.Dot(ball.Velocity.Flat().NormalizedOrZero(), way) < -0.1f;
            bool isSlowed = isHeld || (owner is null && (now < least * speed || turnedBack));
            float gone = Vector3.Dot(ball.Position - origin, way);
            bool isPulledBack = isHeld || (time >= 0.04f && owner == passer && gone < MathF.Min(0.5f, time * speed * 0.25f));
            string how = $"isKinematic={isHeld} positionOverwritten={isPulledBack} velocityOverwritten={isSlowed}";
            Note(id, i + 1, $"[PassExecutionSample] passId={id} time={time:F2} speed={now:F2} owner={owner?.Name ?? "None"} {how}", passer);
        }
    }

    private void Note(int id, int place, string line, AIPlayerController passer)
    {
        if (id == lastId) lines[place] = line;
        if (logPassExecutionToConsole) Log.Info(line, passer);
    }
}
