/*
 * Checks that the line for a free-kick wall can be aimed from the broadcast camera with keyboard,
 * mouse or gamepad. The test gives a foul, opens the wall step and then calls Steer repeatedly,
 * which feeds one round of input towards the ideal place and tells whether the line has arrived.
 */
using System.Numerics;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Refereeing;
using Whistlemark.TeamAI;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.Tests.Refereeing;

public sealed class WallTests : RefereeingTest
{
    /// <summary>Whatever he holds in his hands, and without a step of the referee.</summary>
    [Theory]
    [InlineData("keyboard")]
    [InlineData("mouse")]
    [InlineData("gamepad")]
    public void The_line_is_aimed_from_the_stand(string device)
    {
        Play();
        Press("CameraButton");
        Wait(5f);
        Press("FoulButton");
        Press("FoulHomeButton");
        Wait(3f);
        Press("StartFoulPanelWall");
        Wait(0.1f);
        var (wall, cameras) = (Get<FreeKickWall>(), Get<CameraSwitcher>());
        Assert.Equal(CameraMode.BroadcastTV, cameras.CurrentMode);
        var line = wall.WallSpreyQuad!.Transform;
        var referee = SceneManager.FindByTag("Referee")!.Transform;
        // Remembered because the same devices could also move the referee, who must stay where he
        // is while the line is aimed.
        var stood = referee.Position;
        Until(() => Steer(wall.ComputeIdealWallPos(Ball.Position, wall.Shooting!.Value)), 4f);
        Assert.True(Vectors.FlatDistance(stood, referee.Position) < 0.1f);
        Wait(0.2f);
        Press("WallTickButton");
        Assert.Equal(RestartPhase.FreeKickWallWait, Get<TeamAIManager>().CurrentRestartPhase);

        bool Steer(Vector3 wanted)
        {
            var way = wanted - line.Position;
            var camera = cameras.CurrentCamera!;
            // Splits the way into the camera's right and its forward direction laid flat on the
            // ground, since input is given as seen on the screen.
            var push = new Vector2(Vector3.Dot(way, camera.Transform.Right), Vector3.Dot(way, camera.Transform.Forward.Flat().NormalizedOrZero()));
            bool isThere = push.Length() < wall.wallGoodThreshold;
            // Once there, a zero push lets go of the keys or centres the stick, so the line does
            // not slide on.
            if (isThere) push = Vector2.Zero;
            switch (device)
            {
                case "keyboard":
                    // Keys are either down or up, so small offsets count as none. A push of (0.5,
                    // -0.1) holds only Right.
                    const float Near = 0.2f;
                    UserInput.Feed(InputEvent.Of(Key.Left, push.X < -Near));
                    UserInput.Feed(InputEvent.Of(Key.Right, push.X > Near));
                    UserInput.Feed(InputEvent.Of(Key.Down, push.Y < -Near));
                    UserInput.Feed(InputEvent.Of(Key.Up, push.Y > Near));
                    break;
                case "gamepad":
                    // A stick reaches no further than 1; shorter pushes stay as they are and slow
                    // the line near its goal.
                    if (push.Length() > 1f) push = push.NormalizedOrZero();
                    UserInput.Feed(InputEvent.Of(PadAxis.RightX, push.X));
                    UserInput.Feed(InputEvent.Of(PadAxis.RightY, push.Y));
                    break;
                default:
                    // The mouse points at the place itself: its viewport position times the screen
                    // size. The button is held while dragging and released on arrival.
                    var seen = camera.WorldToViewport(wanted with { Y = line.Position.Y });
                    var place = new Vector2(seen.X, seen.Y) * ScreenSpace.Size;
                    UserInput.Feed(InputEvent.Of(PointerPhase.Move, place));
                    UserInput.Feed(InputEvent.Of(isThere ? PointerPhase.Up : PointerPhase.Down, place));
                    break;
            }

            return isThere;
        }
    }
}
