using System.Numerics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.UI;

namespace Whistlemark.Engine.Tests.Rendering;

public sealed class PlateRoomTests
{
    [Fact]
    public void Words_in_the_world_lie_neither_on_each_other_nor_on_those_of_the_flat_screen()
    {
        FlatWords flat = null!;
        Runtime.Start(seed: 1);
        SceneManager.Register(new SceneDefinition("Screen", _ =>
            flat = Canvas.Create("Canvas").Transform.AddRect("Words", 0, 0, 300, 72, Corner.Centre).Add(new FlatWords())));
        SceneManager.Load("Screen");
        Runtime.Step();
        var room = new PlateRoom();

        room.Begin();
        // The flat words reach a twentieth of the picture above its middle.
        float first = room.Lift(1, Vector2.Zero, 0.2f, 0.1f), second = room.Lift(2, Vector2.Zero, 0.2f, 0.1f);
        Assert.InRange(first, 0.05f, 0.07f);
        Assert.InRange(second, first + 0.1f, first + 0.12f);

        flat.Owner.SetActive(false);
        for (int picture = 0; picture < 60; picture++)
        {
            room.Begin();
            first = room.Lift(1, Vector2.Zero, 0.2f, 0.1f);
        }

        Assert.Equal(0f, first, 0.0001f);
    }

    /// <summary>In whatever order they are drawn.</summary>
    [Fact]
    public void Who_begins_to_speak_makes_way_for_who_speaks_already()
    {
        Runtime.Start(seed: 1);
        var room = new PlateRoom();
        room.Begin();
        room.Lift(1, Vector2.Zero, 0.2f, 0.1f);
        for (int picture = 0; picture < 3; picture++)
        {
            room.Begin();
            float late = room.Lift(2, Vector2.Zero, 0.2f, 0.1f), early = room.Lift(1, Vector2.Zero, 0.2f, 0.1f);
            Assert.InRange(late, 0.1f, 0.12f);
            Assert.Equal(0f, early);
        }
    }

    [Fact]
    public void Where_there_is_no_room_above_words_go_below_those_that_were_there()
    {
        Runtime.Start(seed: 1);
        var room = new PlateRoom();
        room.Begin();
        room.Lift(1, Vector2.Zero, 0.2f, 0.1f, ceiling: 0.15f);
        Assert.InRange(room.Lift(2, Vector2.Zero, 0.2f, 0.1f, ceiling: 0.15f), -0.12f, -0.1f);
        Assert.InRange(room.Lift(3, Vector2.Zero, 0.2f, 0.1f, ceiling: 0.15f), -0.24f, -0.2f);
    }

    /// <summary>Between a page beside them and a question below, they would otherwise go under both and out of the picture.</summary>
    [Fact]
    public void Words_move_closer_to_others_before_they_leave_the_picture()
    {
        Runtime.Start(seed: 1);
        var room = new PlateRoom();
        room.Begin();
        room.Lift(1, new Vector2(0.25f, -0.2f), 0.2f, 0.6f, ceiling: 0.45f);
        room.Lift(2, new Vector2(0f, -0.48f), 1f, 0.25f, ceiling: 0.45f);
        Assert.InRange(room.Lift(3, new Vector2(0f, -0.3f), 0.2f, 0.1f, ceiling: 0.45f), 0.07f, 0.1f);
    }

    [Fact]
    public void Words_never_lie_on_others_while_they_make_way()
    {
        Runtime.Start(seed: 1);
        var room = new PlateRoom();
        for (int picture = 0; picture < 40; picture++)
        {
            room.Begin();
            // Who speaks already runs past as fast as the picture turns.
            float aside = 1f - picture * 0.05f;
            room.Lift(1, new Vector2(aside, 0f), 0.2f, 0.1f);
            float lift = room.Lift(2, Vector2.Zero, 0.2f, 0.1f);
            if (MathF.Abs(aside) < 0.2f) Assert.InRange(lift, 0.1f, 0.12f);
        }
    }
}
