using System.Numerics;
using Rewindle;
using Rewindle.Formatters;
using Rewindle.Recorders;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Match;
using Whistlemark.Refereeing;
using Whistlemark.TeamAI;

namespace Whistlemark.Scenes.Divere;

/// <summary>The video review: who is recorded, which cameras look on, and the monitor at the touchline.</summary>
internal static class ReviewPart
{
    /// <summary>Metres from the monitor's front within which the referee has reached it, from whichever side he comes.</summary>
    private const float BesideMonitor = 2.8f;

    private static readonly string[] names = ["review_cam_ball", "review_cam_line", "review_cam_post", "review_cam_high", "review_cam_referee"];

    public static VARFlowManager Build(
        SceneObject desk, BallDecisionReferee decisions, TeamAIManager teams, Cast cast, PitchsidePlaces places, Controls controls, MatchHud hud)
    {
        var (ball, referee) = (decisions.ballRb!, cast.Officials.Referee);
        Record(ball, cast);
        var screen = ReviewScreen.Build(new PlayScreen(hud.Canvas, controls.Cameras), BuildCameras(ball.Owner, referee), names);
        var panels = ReviewPanels.Add(hud, controls.Cameras);
        var replay = desk.Add(new RewindleBridge { cameras = screen.cameras });
        var flow = desk.Add(new VARFlowManager
        {
            replay = replay,
            decisions = decisions, teamAIManager = teams, panels = panels, screen = screen, referee = referee,
            varMonitorPoint = places.BeforeMonitor, reachDistance = BesideMonitor, cameraInputRouter = controls.Router,
            cameraClearance = controls.Cameras.Get<CameraClearance>(), arrowObj = BuildArrow(places.Monitor),
            // As long as a team celebrates: nobody comes to see a match stand still.
            minCheck = 10f, maxCheck = 14f,
        });
        var view = SceneManager.Find<PlayInView>()!;
        view.Errand = () =>
            flow is { state: VARFlowManager.State.WalkingToMonitor, IsForced: false } ? places.BeforeMonitor.Transform.Position : null;
        view.KeepsBoth = () => flow is { state: VARFlowManager.State.WalkingToMonitor, IsForced: true };
        hud.Pause.ServeIn(screen.Focus);
        screen.Replay = replay.Replay;
        hud.Desk.Lay(panels.Call, DeskRequest.ReviewCall);
        hud.Desk.Lay(panels.Tutorial.Owner, DeskRequest.Explanation);
        hud.Desk.Lay(panels.Way.Owner, DeskRequest.WayToMonitor);
        hud.Buttons.IsReviewUnderWay = hud.Result.IsReviewUnderWay = () => flow.IsVARBusy;
        decisions.varFlowManager = flow;
        decisions.varCanvas = screen.Owner;
        panels.Go.Click.Wire(flow.OnGoVar);
        panels.Ignore.Click.Wire(flow.OnIgnoreVar);
        screen.Approve.Click.Wire(flow.OnApproveGoal);
        screen.Cancel.Click.Wire(flow.OnCancelGoal);
        screen.Exit.Click.Wire(flow.ExitVARWithoutDecision);
        // After the whistle for half-time nobody would get to see what he has paid for.
        hud.Menu.Review.Offer(SecretVARRequestController.Add(hud, desk, flow).OpenPanel,
            () => !flow.IsVARBusy && (TimerController.IsMatchOn || MatchDataTransfer.IsPenaltyShootoutActive));
        return flow;
    }

    /// <summary>Everybody, the fourth official's board, the referee's cards, and the ball in whoever's hands.</summary>
    private static void Record(RigidBody ball, Cast cast)
    {
        var fourthOfficial = cast.Officials.Board;
        foreach (var person in cast.Everybody)
        {
            person.Add<ReplayObject>();
            person.Add<ReplayTransform>();
            // The fourth official and the referee never leave, but the board and the cards come and go.
            var card = person.GetInChildren<InHand>(includeInactive: true)?.Owner;
            (person == fourthOfficial.Owner ? fourthOfficial.boardPlaneObject : card ?? person).Add<ReplayEnabledState>();
            card?.Add<ReplayMaterial>();
            var body = person.GetInChildren<Animator>()!.Owner;
            body.Add(new ReplayAnimator { ReplayConditions = false, ReplayIK = ReplayIKFlags.Position | ReplayIKFlags.Weights });
        }

        ball.Owner.Add<ReplayObject>();
        ball.Owner.Add<ReplayTransform>();
        ball.Owner.Add<ReplayParentChange>();
    }

    private static Camera[] BuildCameras(SceneObject ball, SceneObject referee)
    {
        return
        [
            Add("Ball camera", 42f, new VARCameraFollowTarget { target = ball, followOffset = new Vector3(11f, 7f, 0f) }),
            Add("Line camera", 13f, new GoalCamera { Ball = ball, Place = new Vector3(-36.5f, 2.6f, 0f) }),
            Add("Goal camera", 58f, new GoalCamera { Ball = ball, Place = new Vector3(3f, 3.2f, 5.5f) }),
            Add("High camera", 17f, new VARCameraFollowTarget { target = ball, followTarget = false }, new Vector3(44f, 19f, Pitch.Centre.Z)),
            Add("Referee camera", 44f, new RefereeEyes { Referee = referee, Ball = ball }),
        ];

        static Camera Add(string name, float fieldOfView, Component operating, Vector3 place = default, Transform? parent = null)
        {
            var camera = new SceneObject(name, parent);
            camera.Transform.LocalPosition = place;
            camera.Add(operating);
            return camera.Add(new Camera { FieldOfView = fieldOfView, Near = 0.15f, Far = 500f, CullingMask = ~(1u << MatchLayers.Medics) });
        }
    }

    /// <summary>Hangs over the monitor and points down at it.</summary>
    private static SceneObject BuildArrow(SceneObject monitor)
    {
        var shape = new MeshData();
        var blue = Colour.Hex("#62CAFF");
        shape.AddBox(new(0f, 0.75f, 0f), new(0.22f, 0.7f, 0.22f), blue);
        for (int i = 0; i < 4; i++)
        {
            var (one, other) = (Corner(i), Corner(i + 1));
            shape.AddTriangle(Add(one), Add(other), Add(Vector3.Zero));
        }

        var arrow = new SceneObject("Review arrow").At(monitor.Transform.Position + Vector3.UnitY * 2.3f);
        arrow.Show(new Mesh("Review arrow", shape), new Material("Review arrow") { Faces = Faces.Both });
        arrow.Add<Bobbing>();
        arrow.SetActive(false);
        return arrow;

        int Add(Vector3 point) => shape.Add(point, Vector3.UnitY, default, blue);

        static Vector3 Corner(int i) => Vector3.Transform(new Vector3(0.42f, 0.42f, 0f), Rotations.Euler(0f, i * 90f + 45f, 0f));
    }
}
