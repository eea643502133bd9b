using System.Numerics;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using static Whistlemark.Tests.Match.Ball.Training;

namespace Whistlemark.Tests.Match.Ball;

/// <summary>The referee has the ball before him and shoots.</summary>
public sealed class ShotTests
{
    private readonly RigidBody ball = Begin();
    private readonly DivereKick kick = Player("referee", new Vector3(0f, 0f, -1f));
    private readonly DivereComponents things;
    private readonly LineRenderer line;

    public ShotTests()
    {
        things = kick.divereComponents!;
        var eyes = new SceneObject("camera", things.player!.Transform);
        things.playerCamera = eyes.Add<Camera>();
        things.shootSlider = new SceneObject("power", transform: new RectTransform()).Add<Slider>();
        things.shootingCenter = new SceneObject("center", things.player.Transform);
        things.shootingCenter.Transform.LocalPosition = new Vector3(0f, 0.5f, 1f);
        line = new SceneObject("preview").Add<LineRenderer>();
        line.Owner.SetActive(false);
        things.trajectoryLineRenderer = line.Owner.Add(new TrajectoryLineRenderer { trajectoryLine = line });
        Run(0.3f);
        Assert.True(things.isDribbling);
    }

    [Theory]
    [InlineData(70f, 1f)]
    [InlineData(80f, 0.75f)]
    [InlineData(90f, 0.5f)]
    [InlineData(110f, 0f)]
    [InlineData(170f, 0f)]
    [InlineData(0f, 1f)]
    public void The_higher_he_looks_the_higher_it_goes(float angleFromUp, float loft) =>
        Assert.Equal(loft, DivereKick.CalculateUpDownValue(angleFromUp), 0.0001f);

    /// <summary>Held for some physics steps, then let go: the ball leaves with 15 m/s for each 0.43 kg and power.</summary>
    [Theory]
    [InlineData(5, 25f)]
    [InlineData(20, 100f)]
    [InlineData(60, 100f)]
    public void Power_grows_while_the_button_is_held(int steps, float power)
    {
        kick.PowerShotDown();
        Run(steps * 0.02f);
        Assert.Equal(power, things.shootPower);
        Assert.Equal(power / 100f, things.shootSlider!.Value, 0.001f);

        kick.PowerShotUp();
        while (things.isDribbling) Runtime.Step();
        Assert.Equal(power * 0.02f * 7.5f / 0.43f, ball.Velocity.Z, 0.2f);
        Assert.Equal(0f, things.shootPower);
    }

    /// <summary>The ball lies to one side of him and he looks up or down: it leaves exactly where the preview points.</summary>
    [Theory]
    [InlineData(0f, 0f)]
    [InlineData(0.3f, 0f)]
    [InlineData(-0.2f, -15f)]
    [InlineData(0f, 15f)]
    public void The_ball_flies_where_the_preview_points(float side, float lookDown)
    {
        ball.Position = new Vector3(side, BallRadius, 0f);
        things.playerCamera!.Transform.LocalEulerAngles = new Vector3(lookDown, 0f, 0f);
        kick.PowerShotDown();
        Run(0.2f);
        Assert.True(line.Owner.ActiveSelf);
        Assert.Equal(14, line.Points.Count);
        Assert.Equal(things.shootingCenter!.Transform.Position, line.Points[0]);
        var promised = kick.ShotDirection;
        Assert.Equal(side * -5f, promised.X, 0.01f);

        // A ball in the air keeps its line until the first step of its fall.
        kick.PowerShotUp();
        while (things.isDribbling) Runtime.Step();
        Assert.InRange(Vectors.Angle(promised, ball.Velocity), 0f, 3f);
        Runtime.Step();
        Assert.False(line.Owner.ActiveSelf);
    }

    [Theory]
    [InlineData("quick", true)]
    [InlineData("quick without the ball", false)]
    [InlineData("quick while not allowed", false)]
    [InlineData("released without the ball", false)]
    [InlineData("forbidden while charging", false)]
    public void A_shot_needs_the_ball_and_the_right_to_shoot(string how, bool shot)
    {
        if (how.EndsWith("without the ball")) ball.Position = new Vector3(0f, BallRadius, 20f);
        Run(0.4f);
        ball.Velocity = Vector3.Zero;
        if (how == "quick while not allowed") kick.canShoot = false;
        if (how.StartsWith("quick"))
        {
            kick.FireQuickShot();
        }
        else
        {
            kick.PowerShotDown();
            Run(0.2f);
            if (how.StartsWith("forbidden")) kick.canShoot = false;
            kick.PowerShotUp();
        }

        Run(0.1f);
        Assert.Equal(shot ? 70f * 0.02f * 7.5f / 0.43f : 0f, ball.Velocity.Z, 0.2f);
        Assert.Equal(0f, things.shootPower);
        Assert.Equal(!shot && !how.EndsWith("without the ball"), kick.HasBallPossession);
    }

    [Fact]
    public void The_ball_can_be_called_back()
    {
        ball.Position = new Vector3(0f, 5f, 40f);
        ball.Velocity = new Vector3(9f, 9f, 9f);
        kick.ResetBall();
        Run(1.5f);
        Assert.InRange(Vectors.FlatDistance(new Vector3(0f, 0f, 1f), ball.Position), 0f, 0.1f);
        Assert.Equal(0f, ball.Velocity.Length(), 0.5f);
    }
}
