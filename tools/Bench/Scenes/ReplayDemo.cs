/*
 * Gives the recorder a heavy load: a crowd that circles the middle of the pitch and a ball that
 * keeps being kicked. Build creates the people and the ball, marks them for recording and adds the
 * panel that controls it. RestlessRunner has two halves that meet in the animator: the KeepBusy
 * sequence starts gestures and pastimes, and OnUpdate reads the animator's state to decide whether
 * the runner moves on. KickAbout works alone on the ball's body.
 */
using System.Numerics;
using Rewindle;
using Rewindle.Recorders;
using Whistlemark.Art.Bodies;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Match;
using Whistlemark.Scenes.Divere;

namespace Whistlemark.Bench.Scenes;

/// <summary>Thirty-two people and a ball who never rest, recorded as they go, and a panel to play it all back.</summary>
public static class ReplayDemo
{
    public const int People = 32;

    public static readonly SceneDefinition Definition = new("ReplayDemo", Build);

    private static void Build(Scene scene)
    {
        GroundPart.Build();
        var (home, away) = PlayersPart.DefaultClubs();
        for (int i = 0; i < People; i++)
        {
            var person = Record(new SceneObject($"Runner {i + 1}"));
            var body = Footballer.AddTo(person, Person.Named(person.Name), i % 2 == 0 ? home : away);
            body.Animator.Controller = Art.Animation.People.Player;
            // Record covers the place of the whole person; the pose needs a recorder of its own
            // beside the animator.
            body.Owner.Add(new ReplayAnimator { ReplayConditions = false });
            person.Add(new RestlessRunner { Number = i, Animator = body.Animator });
        }

        var ball = MatchBall.Place(Pitch.KickOffSpot);
        Record(ball.Owner);
        ball.Owner.Add(new KickAbout());

        var camera = new SceneObject("Camera");
        camera.Transform.SetPose(Pitch.Centre + new Vector3(24f, 8f, -17f), Rotations.Look(new Vector3(-24f, -7.6f, 17f)));
        camera.Add(new Camera { FieldOfView = 42f });
        ReplayPanel.Build();
    }

    private static SceneObject Record(SceneObject target)
    {
        target.Add<ReplayObject>();
        target.Add<ReplayTransform>();
        return target;
    }
}

/// <summary>Runs a round of his own, now faster and now slower, and does something else from time to time.</summary>
internal sealed class RestlessRunner : Component
{
    private static readonly string[] pastimes = ["Soccer Tackle", "3D_jump_head", "Hip Hop Dancing", "Soccer Pass New", "Cartwheel", "Flat Fall"];
    private static readonly string[] gestures = ["Waving", "Yelling", "Pointing Forward", "Angry Gesture"];
    private const string GestureLayer = "Protest Upper Body";
    private float turned;
    private float speed;

    public required int Number { get; init; }

    public required Animator Animator { get; init; }

    protected override void OnFirstFrame()
    {
        // Starting angles 2.4 radians apart spread neighbours in number around the circle.
        turned = Number * 2.4f;
        StartSequence(KeepBusy());
    }

    protected override void OnUpdate()
    {
        // A pastime takes the animator out of this state, and the wanted speed drops to zero until
        // it is back. Otherwise it swings between 0.4 and 6.8, shifted by Number so that the crowd
        // isn't in step.
        bool runs = Animator.CurrentState().Is("Dribble Blend Tree") && !Animator.IsInTransition();
        float wanted = runs ? 3.6f + 3.2f * MathF.Sin((float)GameTime.Now * 0.7f + Number) : 0f;
        speed = Scalars.MoveTowards(speed, wanted, 9f * GameTime.Delta);
        float radius = 4f + Number * 0.45f;
        // Way divided by radius is the angle in radians: 3.6 metres a second on the innermost
        // circle of 4 metres turns 0.9 radians a second.
        turned += speed / radius * GameTime.Delta;
        var (x, z) = MathF.SinCos(turned);
        // The place is (sin, cos) of the angle, so 90 degrees more is the direction of the run
        // along the circle.
        Transform.SetPose(Pitch.Centre.WithY(PitchGround.Height) + new Vector3(x, 0f, z) * radius, Rotations.Euler(0f, turned * Rotations.ToDegrees + 90f, 0f));
        Animator.SetFloat("x", speed);
        Animator.SetBool("isRunning", speed > 0.1f);
    }

    private IEnumerator<Wait> KeepBusy()
    {
        int gesturing = Animator.LayerIndex(GestureLayer);
        // Starting at Number gives neighbours different things to do. Number 7 waits 4 seconds,
        // makes gesture 7 % 4 = 3, "Angry Gesture", for 2 seconds, waits 2 more and does pastime 7
        // % 6 = 1, "3D_jump_head".
        for (int turn = Number; ; turn++)
        {
            yield return Wait.Seconds(2f + Number % 5);
            Animator.CrossFade(gestures[turn % gestures.Length], 0.3f, gesturing);
            // The gesture shows while its layer has weight; taking the weight back to 0 uncovers
            // the run beneath.
            Animator.SetLayerWeight(gesturing, 1f);
            yield return Wait.Seconds(2f);
            Animator.SetLayerWeight(gesturing, 0f);
            yield return Wait.Seconds(1f + Number % 3);
            Animator.CrossFade(pastimes[turn % pastimes.Length], 0.15f);
        }
    }
}

/// <summary>Somebody always kicks the ball on.</summary>
internal sealed class KickAbout : Component
{
    protected override void OnFirstFrame() => StartSequence(Kick());

    private IEnumerator<Wait> Kick()
    {
        var ball = Get<RigidBody>()!;
        while (true)
        {
            // Aims at a random point around the centre, not around the ball, which brings a stray
            // ball back.
            var way = Pitch.Centre + new Vector3(Chance.Range(-12f, 12f), 0f, Chance.Range(-12f, 12f)) - ball.Position;
            // The speed grows with the distance: 10 metres to go gives 7 metres a second along the
            // ground.
            ball.Velocity = way.Flat() * 0.7f + Vector3.UnitY * Chance.Range(1f, 7f);
            // This axis lies flat and square to the way, so the ball spins forwards as if it
            // rolled.
            ball.AngularVelocity = new Vector3(way.Z, 0f, -way.X);
            yield return Wait.Seconds(1.8f);
        }
    }
}
