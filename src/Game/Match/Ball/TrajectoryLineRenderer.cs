using System.Numerics;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Match;

/// <summary>Shows where a shot will go: the first half of a curve from the foot over the ball to the target.</summary>
public sealed class TrajectoryLineRenderer : Component
{
    public LineRenderer? trajectoryLine;
    public int totalBezierPointsCount = 25;
    public int renderingBezierPointsCount = 14;

    public void CreateTrajectoryLine(Vector3 p1, Vector3 p2, Vector3 p3)
    {
        if (!trajectoryLine.IsAlive()) return;
        trajectoryLine.Points.Clear();
        for (int i = 0; i < Math.Min(totalBezierPointsCount, renderingBezierPointsCount); i++)
        {
            float t = i / (float)totalBezierPointsCount;
            trajectoryLine.Points.Add(Vector3.Lerp(Vector3.Lerp(p1, p2, t), Vector3.Lerp(p2, p3, t), t));
        }
    }
}
