using System.Numerics;
using Whistlemark.Art.Ball;
using Whistlemark.Art.Sounds;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Match;

/// <summary>The ball as it is put into a scene, with all that makes it a match ball.</summary>
public static class MatchBall
{
    public const float Radius = Pitch.BallRadius;
    public const float Mass = 0.43f;

    /// <summary>Metres: everybody in the ground listens for what happens in a goal.</summary>
    private const float GoalCarries = 25f;

    public static RigidBody Place(Vector3 center, bool onSnow = false)
    {
        var ball = new SceneObject("Ball") { Tag = "Ball" };
        ball.Transform.Position = center;
        ball.Add(new SphereCollider { Radius = Radius });
        var body = ball.Add(new RigidBody { Mass = Mass });
        // Who leads the ball isn't robbed by whoever gets a foot a little nearer to it.
        ball.Add(new BallPossessionArbiter { switchDistanceMargin = 0.45f });
        ball.Add(new BallCollisionHandler
        {
            netAudioSource = Sound("Net sound", GoalCarries),
            crossbarAudioSource = Sound("Woodwork sound", GoalCarries),
            ballBounceAudioSource = Sound("Bounce sound", 13f),
            netAudioClip = GameSounds.Net,
            crossbarAudioClip = GameSounds.Post,
            ballBounceAudioClip = GameSounds.Bounce,
        });

        var view = new SceneObject("Ball view", ball.Transform);
        view.Transform.LocalScale = new Vector3(Radius);
        view.Add(new MeshRenderer
        {
            Mesh = BallModel.Mesh, Coarse = BallModel.Coarse, SharedMaterial = onSnow ? BallModel.SnowLeather : BallModel.Leather, CastsShadow = true,
        });
        view.Add<BodyView>();
        BallShade.AddTo(view);
        return body;

        AudioSource Sound(string name, float carries) => BallSoundPlayer.AddTo(new SceneObject(name, ball.Transform), carries: carries);
    }

    /// <summary>Takes the ball out of somebody's hands, if it is in any. There it has grown and shrunk with him.</summary>
    public static void LeaveHands(this Transform ball, float size = 1f)
    {
        if (ball.Parent is null) return;
        ball.SetParent(null);
        ball.LocalScale = new Vector3(size);
    }
}
