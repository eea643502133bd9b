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
        float first = room.Lift(Vector2.Zero, 0.2f, 0.1f), second = room.Lift(Vector2.Zero, 0.2f, 0.1f);
        Assert.InRange(first, 0.05f, 0.07f);
        Assert.InRange(second, first + 0.1f, first + 0.12f);

        flat.Owner.SetActive(false);
        room.Begin();
        Assert.Equal(0f, room.Lift(Vector2.Zero, 0.2f, 0.1f));
    }
}
