using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Physics;
using Whistlemark.Match;
using Whistlemark.Scenes.Divere;
using Whistlemark.Veterans;

namespace Whistlemark.Scenes.OldPitch;

/// <summary>What notices that the ball is out: strips beyond the lines, and the room in both goals.</summary>
internal static class LinesPart
{
    /// <summary>The whole ball must be over the line.</summary>
    private const float FromLine = 0.35f;

    private const float Depth = 12f, Height = 30f;

    private static readonly float halfWidth = (OldGround.Right - OldGround.Left) / 2f;

    public static void Build(RigidBody ball, MatchHud hud)
    {
        foreach (float side in (ReadOnlySpan<float>)[-1f, 1f])
        {
            // As long as the strips beyond the goal lines are deep: nothing gets out between them.
            var strip = new Vector3(Depth, Height, OldGround.HighLine - OldGround.LowLine + 2f * (FromLine + Depth));
            var middle = new Vector3(side * (halfWidth + FromLine + Depth / 2f), Height / 2f, 0f);
            Add("Touchline", OldGround.Centre + middle, strip).Add(new ThrowInController { Panel = hud.ThrowDecision });
        }

        BuildGoalLine(ball, hud, isHigh: true);
        BuildGoalLine(ball, hud, isHigh: false);
    }

    private static void BuildGoalLine(RigidBody ball, MatchHud hud, bool isHigh)
    {
        const float Frame = Pitch.GoalWidth / 2f + 0.2f, Bar = Pitch.GoalHeight + 0.2f;
        float outwards = isHigh ? 1f : -1f, line = isHigh ? OldGround.HighLine : OldGround.LowLine;
        var middle = OldGround.Centre.WithZ(line + outwards * (FromLine + Depth / 2f));
        float beside = halfWidth - Frame;
        AddCorner("right", -(Frame + beside / 2f), Height / 2f, new(beside, Height, Depth), OldGround.Left);
        AddCorner("left", Frame + beside / 2f, Height / 2f, new(beside, Height, Depth), OldGround.Right);
        AddCorner("top", 0f, (Height + Bar) / 2f, new(2f * Frame, Height - Bar, Depth), isHigh ? OldGround.Left : OldGround.Right);

        const float Room = 1.6f;
        var inGoal = new Vector3(middle.X, OldGround.GroundHeight + Pitch.GoalHeight / 2f, line + outwards * (FromLine + Room / 2f));
        Add(isHigh ? "Goal A Trigger" : "Goal B Trigger", inGoal, new(Pitch.GoalWidth, Pitch.GoalHeight, Room))
            .Add(new GoalTrigger { Ball = ball, Panel = hud.GoalDecision, IsGoalA = isHigh });

        void AddCorner(string side, float aside, float height, Vector3 size, float corner) =>
            Add($"cornerfor{(isHigh ? "home" : "away")}team{side}", middle + new Vector3(aside, height, 0f), size).Add(new CornerManager
            {
                Ball = ball, Panel = hud.CornerDecision, CornerPosition = new(corner, OldGround.BallHeight, line),
                NoCornerPosition = isHigh ? OldGround.HighGoalKick : OldGround.LowGoalKick,
            });
    }

    private static SceneObject Add(string name, Vector3 place, Vector3 size)
    {
        var volume = new SceneObject(name).At(place);
        volume.Add(new BoxCollider { Size = size, IsTrigger = true });
        return volume;
    }
}
