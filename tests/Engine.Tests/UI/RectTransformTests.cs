/*
 * Checks where boxes land on a screen whose centre is (640, 360), and that hit tests follow
 * rotation and scale. Distances in AddRect run inwards from the chosen corner, while screen
 * positions count from the bottom left. Each test starts the runtime anew and builds its own
 * canvas.
 */
using System.Numerics;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.UI;

namespace Whistlemark.Engine.Tests.UI;

public sealed class RectTransformTests
{
    /// <summary>Centres on the screen, from the bottom left, of a 100 by 40 box in a 400 by 200 parent at (200, 100).</summary>
    [Theory]
    [InlineData(Corner.TopLeft, 10, 20, 260, 580)]
    [InlineData(Corner.TopRight, 10, 20, 540, 580)]
    [InlineData(Corner.BottomLeft, 10, 20, 260, 460)]
    [InlineData(Corner.BottomRight, 10, 20, 540, 460)]
    [InlineData(Corner.Centre, 0, 0, 400, 520)]
    [InlineData(Corner.Top, 0, 20, 400, 580)]
    public void A_box_keeps_its_distance_from_a_corner(Corner corner, float x, float y, float centreX, float centreY)
    {
        // The parent spans 200 to 600 across and 420 to 620 up. From the top left, x is 200 + 10 +
        // 50 = 260 and y is 620 - 20 - 20 = 580.
        Runtime.Start(seed: 1);
        var parent = Canvas.Create("Canvas").Transform.AddRect("Parent", 200, 100, 400, 200);
        var box = parent.AddRect("Box", x, y, 100, 40, corner);

        Assert.Equal(new Vector2(centreX, centreY), box.ScreenCentre);
        box.Resize(60, 20);
        var moved = box.ScreenCentre - new Vector2(centreX, centreY);
        var anchor = box.AnchorMin - new Vector2(0.5f);
        // A resize keeps the anchored corner still, so the centre moves by half the lost size: at
        // the top left by (-20, 10).
        Assert.Equal(anchor * new Vector2(40, 20), moved);
    }

    [Fact]
    public void A_turned_and_scaled_box_is_hit_where_it_is_seen()
    {
        Runtime.Start(seed: 1);
        var box = Canvas.Create("Canvas").Transform.AddRect("Box", 0, 0, 200, 20, Corner.Centre);
        box.LocalEulerAngles = new Vector3(0, 0, 90);
        box.LocalScale = new Vector3(2, 2, 1);

        // Doubled and turned, the box is 40 wide and 400 high, so 190 up is inside and 90 sideways
        // is outside. A point 100 up is 50 along the box's own X, as the scale is divided out.
        Assert.True(box.Contains(new Vector2(640, 360 + 190)));
        Assert.False(box.Contains(new Vector2(640 + 90, 360)));
        Assert.Equal(50f, box.ToLocal(new Vector2(640, 460)).X, 3);
    }
}
