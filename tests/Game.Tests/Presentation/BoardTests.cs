using System.Numerics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Presentation;

namespace Whistlemark.Tests.Presentation;

public sealed class BoardTests
{
    private readonly Material own = new("Sponsor");
    private readonly Material[] goal = [new("M0"), new("M1"), new("M2")];
    private readonly SceneObject board;

    public BoardTests()
    {
        Runtime.Start(seed: 1);
        board = new SceneObject("Board");
        // Not in the order in which they lie.
        foreach (float x in new[] { 4f, 0f, 2f })
        {
            var panel = new SceneObject($"Panel {x}", board.Transform);
            panel.Transform.LocalPosition = new Vector3(x, 0f, 0f);
            panel.Add(new MeshRenderer { SharedMaterial = own });
        }
    }

    [Fact]
    public void Panels_run_as_on_a_belt()
    {
        board.Add(new BillboardLedScroller());
        for (int i = 0; i < 61; i++) Runtime.Step();
        Assert.Equal([3f, 5f, 1f], new[] { 0f, 2f, 4f }.Select(x => MathF.Round(Panel(x).Transform.LocalPosition.X, 1)));
    }

    [Fact]
    public void Goals_show_along_the_board_and_the_sponsors_come_back()
    {
        board.Add(new BillboardGoalLedDisplay { goalMaterials = goal });
        BillboardGoalLedDisplay.ShowGoalOnAll();
        Assert.Equal(["M0", "M1", "M2"], Shown());

        Steps(4);
        BillboardGoalLedDisplay.ShowGoalOnAll();
        Assert.Equal(["M1", "M2", "M0"], Shown());

        // The second goal has its own ten seconds.
        Steps(9);
        Assert.Equal(["M1", "M2", "M0"], Shown());
        Steps(2);
        Assert.Equal(["Sponsor", "Sponsor", "Sponsor"], Shown());
    }

    [Fact]
    public void Neighbours_differ_where_they_can()
    {
        board.Add(new BillboardGoalLedDisplay { goalMaterials = [goal[0], goal[0], goal[1]] }).ShowGoal();
        Assert.Equal(["M0", "M1", "M0"], Shown());
    }

    private SceneObject Panel(float x) => board.Child($"Panel {x}")!;

    private string[] Shown() => [.. new[] { 0f, 2f, 4f }.Select(x => Panel(x).Get<Renderer>()!.SharedMaterial!.Name)];

    private static void Steps(int seconds)
    {
        for (int i = 0; i < seconds * 60; i++) Runtime.Step();
    }
}
