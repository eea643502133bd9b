using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Navigation;
using Whistlemark.Engine.Physics;

namespace Whistlemark.Match;

/// <summary>What the pitch is for those on it: grass that carries ball and players, and two goals that hold the ball.</summary>
public static class PitchGround
{
    /// <summary>Where the grass lies and everybody stands.</summary>
    public const float Height = Pitch.GroundHeight;

    private const float PostRadius = 0.06f;
    private const float HalfWidth = Pitch.GoalWidth / 2f + PostRadius;
    private const float BarHeight = Pitch.GoalHeight + PostRadius;

    // The net hangs from behind the bar down to the ground further back.
    private const float RoofDepth = 1.45f;
    private const float FloorDepth = 2.1f;

    /// <summary>How far beyond the lines one can walk: to the benches, the boards and the video monitor.</summary>
    private const float Surroundings = 8f;

    /// <summary>Thick enough for any shot, and on the outside, where nobody sees it.</summary>
    private const float NetThickness = 0.3f;

    public static (SceneObject Ground, SceneObject GoalA, SceneObject GoalB) Build()
    {
        MatchLayers.Define();
        var ground = new SceneObject("Pitch ground") { Layer = MatchLayers.Grass };
        ground.Transform.Position = new Vector3(0f, Height, 0f);
        ground.Add(new GroundCollider { Surface = BallSurfaces.Grass });
        ground.Add<NavigationGround>().Walkable(
            Pitch.Left - Surroundings, Pitch.GoalLineA - Surroundings, Pitch.Right + Surroundings, Pitch.GoalLineB + Surroundings);
        var goalA = BuildGoal(ground, "Goal A frame", new Vector3(Pitch.Centre.X, 0f, Pitch.GoalLineA), 0f);
        var goalB = BuildGoal(ground, "Goal B frame", new Vector3(Pitch.Centre.X, 0f, Pitch.GoalLineB), 180f);
        return (ground, goalA, goalB);
    }

    /// <summary>Puts a goal on a ground, the middle of its line at a place; unturned it opens towards higher z.</summary>
    public static SceneObject BuildGoal(SceneObject ground, string name, Vector3 place, float turn)
    {
        var goal = new SceneObject(name, ground.Transform);
        goal.Transform.LocalPosition = place;
        goal.Transform.LocalEulerAngles = new Vector3(0f, turn, 0f);
        goal.Add(new NavigationObstacle { Center = new Vector3(0f, 0f, -FloorDepth / 2f), Size = new Vector3(2f * HalfWidth, BarHeight, FloorDepth) });

        var frame = new SceneObject("Woodwork", goal.Transform) { Layer = MatchLayers.Woodwork };
        foreach (float side in (ReadOnlySpan<float>)[-HalfWidth, HalfWidth])
            Bar(new Vector3(side, BarHeight / 2f, 0f), Vector3.UnitY, BarHeight);
        Bar(new Vector3(0f, BarHeight, 0f), Vector3.UnitX, 2f * HalfWidth);

        float slope = MathF.Atan2(FloorDepth - RoofDepth, BarHeight) * Rotations.ToDegrees;
        float length = MathF.Sqrt((FloorDepth - RoofDepth) * (FloorDepth - RoofDepth) + BarHeight * BarHeight);
        Panel("Roof", new Vector3(0f, BarHeight, -RoofDepth / 2f), 0f, new Vector3(2f * HalfWidth, NetThickness, RoofDepth), Vector3.UnitY);
        Panel("Back", new Vector3(0f, BarHeight / 2f, -(RoofDepth + FloorDepth) / 2f), slope, new Vector3(2f * HalfWidth, length, NetThickness),
            -Vector3.UnitZ);
        foreach (float side in (ReadOnlySpan<float>)[-1f, 1f])
            Panel("Side", new Vector3(side * HalfWidth, BarHeight / 2f, -FloorDepth / 2f - PostRadius), 0f, new Vector3(0.1f, BarHeight, FloorDepth),
                Vector3.Zero);
        return goal;

        void Bar(Vector3 center, Vector3 axis, float length) => frame.Add(new CapsuleCollider
        {
            Center = center,
            Axis = axis,
            Height = length + 2f * PostRadius,
            Radius = PostRadius,
            Surface = BallSurfaces.Woodwork,
        });

        void Panel(string panelName, Vector3 center, float tilt, Vector3 size, Vector3 outward)
        {
            var panel = new SceneObject(panelName, goal.Transform) { Layer = MatchLayers.Nets };
            panel.Transform.LocalPosition = center;
            panel.Transform.LocalEulerAngles = new Vector3(tilt, 0f, 0f);
            panel.Add(new BoxCollider { Center = outward * (NetThickness / 2f), Size = size, Surface = BallSurfaces.Net });
        }
    }
}
