/*
 * Tests the CircleSelector ring alone on an empty canvas: how it lays out its segments, which one
 * a pointer picks, and how it opens and closes. The constructor builds the page with its named
 * children, and Open adds a ring of numbered buttons to it. Presses and closings are written to
 * the happened list in the order they occur, so a test can compare the whole course of events as
 * one string. Feed and Wait step the runtime by hand, and nothing moves between them.
 */
using System.Numerics;
using Ringwise;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.UI;
using Button = Ringwise.Button;

namespace Whistlemark.Tests;

/// <summary>The ring by itself, with plain segments and a pointer.</summary>
public sealed class CircleSelectorTests
{
    private readonly List<string> happened = [];
    private readonly RectTransform templates, page;

    public CircleSelectorTests()
    {
        Runtime.Start(seed: 1);
        SceneManager.Register(new SceneDefinition("Ring", static _ => Canvas.Create("RingCanvas")));
        SceneManager.Load("Ring");
        // The step lets the scene load before its canvas is looked up by name.
        Runtime.Step();
        var root = (RectTransform)SceneManager.FindByName("RingCanvas")!.Transform;
        templates = root.AddRect("Templates", 0f, 0f, 0f, 0f);
        // The templates are inactive, so only what the ring makes on the page can be seen.
        templates.Owner.SetActive(false);
        page = root.AddRect("Page", 0f, 0f, 360f, 360f, Corner.Centre);
        page.AddStretched("Background").Add(new Image());
        page.AddStretched("Cursor").Add(new Image());
        page.AddStretched("Separators");
        page.AddStretched("Buttons");
    }

    /// <summary>
    /// Four entries take 90 degrees each: centres at 45, 135, 225 and 315, lines where each segment
    /// ends, and a cursor filling a quarter. Eleven are too many, so no segments are made and the
    /// cursor stays full.
    /// </summary>
    [Theory]
    [InlineData(1, "180", "360", 1f)]
    [InlineData(4, "45 135 225 315", "90 180 270 360", 0.25f)]
    [InlineData(10, "18 54 90 126 162 198 234 270 306 342", "36 72 108 144 180 216 252 288 324 360", 0.1f)]
    [InlineData(11, "", "", 1f)]
    public void Segments_lie_clockwise_with_a_line_behind_each(int count, string centres, string lines, float share)
    {
        var ring = Open(count);
        Wait(1f);
        var segments = Parts("Buttons");
        Assert.Equal(centres, string.Join(' ', segments.Select(static segment => segment.Owner.Name)));
        foreach (var segment in segments)
        {
            float angle = float.Parse(segment.Owner.Name) * Rotations.ToRadians;
            // Angles run clockwise from the top, so sine gives X and cosine gives Y: at 90 degrees
            // a segment lies straight to the right.
            var expected = ring.radius * new Vector2(MathF.Sin(angle), MathF.Cos(angle));
            Assert.True(Vector2.Distance(expected, segment.AnchoredPosition) < 0.01f);
        }

        // The line at the end of the last segment has a full turn, which reads as 0.
        var turns = Parts("Separators").Select(static line => MathF.Round(line.LocalEulerAngles.Z)).Select(static turn => turn == 0f ? 360f : turn);
        Assert.Equal(lines, string.Join(' ', turns));
        Assert.Equal(share, page.Owner.Child("Cursor")!.Get<Image>()!.RadialFill, 0.001f);

        // One entry less or more, and the open ring is made anew.
        if (count != 4) return;
        ring.Buttons.RemoveAt(3);
        Wait(0.1f);
        // Three entries take 120 degrees each. Inactive parts are left out, as the old ones may
        // still be there.
        Assert.Equal("60 180 300", string.Join(' ', Parts("Buttons").Where(static part => part.Owner.ActiveSelf).Select(static part => part.Owner.Name)));
    }

    /// <summary>
    /// The ring's turn is added to the pointer's angle. With 180, pointing at 100 gives 280 and
    /// segment 3; with 300 it gives 400, which is 40, and segment 0.
    /// </summary>
    [Theory]
    [InlineData("", 100, 120, "1 closed")]
    [InlineData("", 359, 120, "3 closed")]
    [InlineData("turned", 100, 120, "3 closed")]
    [InlineData("turned far", 100, 120, "0 closed")]
    [InlineData("", 190, 120, "closed")] // Locked.
    [InlineData("", 100, 80, "closed")] // In the hole.
    [InlineData("", 100, 185, "closed")] // Beyond the rim.
    [InlineData("stays", 100, 120, "1")]
    [InlineData("stays", 100, 185, "closed")]
    [InlineData("vector", 100, 185, "3 closed")]
    [InlineData("button was down", 100, 120, "")]
    public void Letting_go_takes_the_segment_pointed_at(string how, float angle, float distance, string expected)
    {
        // A button pressed before the ring opened does not belong to it, so letting go later must
        // neither choose nor close.
        if (how == "button was down") Feed(PointerPhase.Down, 0f, 0f);
        var ring = Open(4);
        ring.zRotation = how == "turned" ? 180f : how == "turned far" ? 300f : 0f;
        ring.closeOnSelection = how != "stays";
        // The vector points to about 297 degrees, in segment 3. The pointer beyond the rim must
        // then make no difference.
        if (how == "vector") (ring.controlType, ring.CustomInputVector) = (ControlType.customVector, new Vector2(-1f, 0.5f));
        Wait(0.5f);
        Feed(how == "button was down" ? PointerPhase.Move : PointerPhase.Down, angle, distance);
        Feed(PointerPhase.Up, angle, distance);
        Assert.Equal(expected, string.Join(' ', happened));
        Assert.Equal(!expected.Contains("closed"), ring.IsOpened);
    }

    /// <summary>
    /// Distances of 0.5 and 1 both lie in the hole, where hovering depends on selectOnlyOnHover
    /// alone.
    /// </summary>
    [Theory]
    [InlineData(true, 0.5f)]
    [InlineData(false, 1f)]
    public void In_the_hole_the_cursor_rests_only_where_it_is_told_to(bool onlyOnHover, float distance)
    {
        var ring = Open(4);
        (ring.selectOnlyOnHover, ring.snap) = (onlyOnHover, true);
        Wait(0.5f);
        Feed(PointerPhase.Move, 100f, distance);
        Assert.Equal(!onlyOnHover, ring.IsHovering);
        Feed(PointerPhase.Move, 100f, 120f);
        Wait(1f);
        // The wedge reaches from one line to the next, whatever the pointer's exact place.
        var cursor = page.Owner.Child("Cursor")!;
        Assert.Equal(270f, cursor.Transform.LocalEulerAngles.Z, 0.5f);
        Assert.True(cursor.Get<Image>()!.Enabled);
    }

    [Theory]
    [InlineData(AnimationType.zoomIn, AnimationType.zoomOut)]
    [InlineData(AnimationType.zoomOut, AnimationType.zoomIn)]
    public void It_comes_and_goes_as_it_is_told(AnimationType opening, AnimationType closing)
    {
        var ring = Open(4, opening);
        (ring.CloseAnimation, ring.useCloseDelay, ring.closeDelaySeconds) = (closing, true, 0.5f);
        Wait(0.05f);
        // Shortly after opening, zoomOut is still larger than full size and zoomIn is not; both
        // end at 1.
        Assert.Equal(opening == AnimationType.zoomOut, page.LocalScale.X > 1f);
        Wait(1f);
        Assert.Equal(1f, page.LocalScale.X, 0.01f);
        ring.Close();
        // The delay is 0.5 seconds, so after 0.4 the closing is still under way and must not be
        // announced.
        Wait(0.4f);
        Assert.Equal(closing == AnimationType.zoomOut, page.LocalScale.X > 1f);
        Assert.Empty(happened);
        Wait(0.2f);
        Assert.Equal(["closed"], happened);
        Assert.False(page.Owner.ActiveSelf);

        ring.Open(new Vector2(300f, 200f));
        ring.CloseImmediately();
        // Straight after an immediate close the ring refuses to open; a quarter of a second later
        // it opens again.
        ring.Open();
        Assert.False(ring.IsOpened);
        Wait(0.25f);
        ring.Open(new Vector2(300f, 200f));
        Assert.True(ring.IsOpened);
        Assert.True(Vector2.Distance(new Vector2(300f, 200f), page.ScreenCentre) < 0.1f);
        // Still the one entry from the first closing, so CloseImmediately does not raise Closed.
        Assert.Single(happened);
    }

    private static void Wait(float seconds)
    {
        for (int i = 0; i < (int)MathF.Round(seconds * 60f); i++) Runtime.Step();
    }

    /// <summary>Opens a ring of copies; the third segment is locked.</summary>
    private CircleSelector Open(int count, AnimationType animation = AnimationType.zoomIn)
    {
        var line = templates.AddRect("Line", 0f, 0f, 2f, 180f);
        var ring = new CircleSelector { separatorTemplate = line.Owner, zRotation = 0f, OpenAnimation = animation };
        for (int i = 0; i < count; i++)
        {
            string id = i.ToString();
            // Only a ring of four has its third segment locked, so the layouts with other counts
            // are free of it.
            var button = templates.AddRect(id, 0f, 0f, 40f, 40f).Add(new Button { id = id, unlocked = i != 2 || count != 4 });
            button.action.Wire(() => happened.Add(id));
            ring.Buttons.Add(button);
        }

        // Wired before the ring is added and opened, so no event can be missed.
        ring.Closed += () => happened.Add("closed");
        page.Add(ring);
        ring.Open();
        return ring;
    }

    private RectTransform[] Parts(string name) => [.. page.Owner.Child(name)!.Transform.Children.Cast<RectTransform>()];

    /// <summary>
    /// Places the pointer clockwise from the top around the screen's centre, where the page lies.
    /// The distance is in canvas units and is scaled to the screen: the page is 360 wide, so 185 is
    /// just outside it. The steps afterwards let one event be handled before the next is fed.
    /// </summary>
    private static void Feed(PointerPhase phase, float angle, float distance)
    {
        var (sine, cosine) = MathF.SinCos(angle * Rotations.ToRadians);
        UserInput.Feed(InputEvent.Of(phase, ScreenSpace.Size / 2f + distance * ScreenSpace.Scale * new Vector2(sine, cosine)));
        Runtime.Step();
        Runtime.Step();
    }
}
