using System.Numerics;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Physics;
using Whistlemark.Players;

namespace Whistlemark.TeamAI;

/// <summary>
/// Who jumps for a cross, from a corner or out of play: those of each side who stand where it comes down, when it does.
/// The first whose head gets to it plays it.
/// </summary>
internal sealed class Headers(TeamAIManager manager)
{
    private const int EachSide = 2;

    /// <summary>Seconds from the start of the motion until the head meets the ball.</summary>
    private const float JumpSeconds = 0.55f;

    /// <summary>Metres above the grass between which a ball can be headed, and how near to him it must come by.</summary>
    private const float LowestHeader = 1.5f, HighestHeader = 3.2f, Reach = 1.2f;

    /// <summary>Metres between a forehead and the middle of a ball that it plays, and how far above the neck it is.</summary>
    private const float HeadReach = 0.55f, Forehead = 0.12f;

    /// <summary>Seconds from the start of a dive to the ball, how high that may be then, and how far off the length of a dive.</summary>
    private const float DiveSeconds = 0.42f, LowestDive = 0.55f, HighestDive = 1.15f, DiveTolerance = 0.4f;

    /// <summary>Who makes the way from him to the ball longer by less than this stands in it.</summary>
    private const float DiveRoom = 0.25f;

    /// <summary>Cosine of how far to one side of his view, and of the other goal, he may dive.</summary>
    private const float MostTurn = 0.4f;

    /// <summary>How many of those who jump head it with the forehead, and not with the side.</summary>
    private const float Straight = 0.75f;

    private const double LongestCross = 4;

    private readonly List<AIPlayerController> jumpers = [];
    private Sequence? watch;

    /// <summary>Crosses are meant for heads, so high above the grass.</summary>
    public const float Height = 2.1f;

    /// <summary>Unless they are for somebody who dives: then so high, and so far before him.</summary>
    public const float LowHeight = 0.8f, DiveLength = 1.65f;

    /// <summary>The cross for which they jump; 0 for none.</summary>
    public int Session { get; private set; }

    private IEnumerable<AIPlayerController> Everybody => manager.A.Players.Concat(manager.B.Players);

    public void Schedule(int session, AIPlayerController kicker)
    {
        Clear("reschedule");
        Session = session;
        watch = manager.StartSequence(AwaitCross(kicker));
    }

    public void Clear(string reason)
    {
        if (Session == 0) return;
        Session = 0;
        manager.StopSequence(watch);
        foreach (var player in jumpers)
            if (player.IsAlive()) player.CancelCornerAerialVisual(restoreLocomotion: true, reason);
        jumpers.Clear();
    }

    private IEnumerator<Wait> AwaitCross(AIPlayerController kicker)
    {
        for (double until = GameTime.Now + LongestCross; GameTime.Now < until;)
        {
            if (manager.ballRb.OrNone() is { } body)
            {
                if (jumpers.Find(player => IsAtHead(player, body)) is { } first)
                {
                    first.aiDivereKick.OrNone()?.PerformHeader(forGoal: first.opponentGoal == kicker.opponentGoal);
                    yield break;
                }

                // Where the ball will be when the head of somebody who jumps now is at its highest.
                var place = After(body, JumpSeconds);
                if (HeightOf(place) is > LowestHeader and < HighestHeader)
                    foreach (var player in Everybody) TryJump(player, kicker, place);

                place = After(body, DiveSeconds);
                if (jumpers.Count == 0 && HeightOf(place) is > LowestDive and < HighestDive
                    && Everybody.Where(player => MayDive(player, kicker, place)).MinBy(player => Vectors.FlatDistance(player.Place(), place)) is { } diver)
                    Start(diver, "3D_diving_header", place);
            }

            yield return Wait.Frame;
        }
    }

    private static Vector3 After(RigidBody ball, float seconds) =>
        ball.Position + ball.Velocity * seconds + PhysicsWorld.Gravity * (seconds * seconds / 2f);

    private static float HeightOf(Vector3 place) => place.Y - (PhysicsWorld.Ground?.Height ?? 0f);

    private static bool IsAtHead(AIPlayerController player, RigidBody ball)
    {
        if (!player.IsInPlay() || player.animator.OrNone() is not { } animator) return false;
        var head = animator.Transform.ToWorldPoint(animator.BoneMatrices[(int)Bone.Head].Translation);
        head += Vector3.UnitY * Forehead;
        float distance = Vector3.Distance(head, ball.Position);
        // As near as it gets, and not as soon as it comes within reach.
        return distance < HeadReach && Vector3.Distance(head, ball.Position + ball.Velocity * GameTime.Delta) >= distance - 0.02f;
    }

    private void TryJump(AIPlayerController player, AIPlayerController kicker, Vector3 place)
    {
        if (!MayHead(player, kicker) || Vectors.FlatDistance(player.Place(), place) > Reach) return;
        Start(player, Chance.Happens(Straight) ? "3D_jump_head" : "3D_jump_insidehead");
    }

    /// <summary>For a ball that nobody jumps for, and that comes down too far before him for anything else.</summary>
    private bool MayDive(AIPlayerController player, AIPlayerController kicker, Vector3 place)
    {
        if (!MayHead(player, kicker) || player.opponentGoal.OrNone() is not { } goal) return false;
        var way = (place - player.Place()).Flat();
        float far = way.Length();
        if (MathF.Abs(far - DiveLength) > DiveTolerance) return false;
        // It is on its way to him, not past him already.
        if (Vectors.FlatDistance(player.Place(), manager.ballRb!.Position) < DiveLength) return false;
        var ahead = (goal.Transform.Position - player.Place()).Flat().NormalizedOrZero();
        way = way.NormalizedOrZero();
        return Vector3.Dot(way, player.Facing.Forward) >= MostTurn && Vector3.Dot(way, ahead) >= MostTurn
            && !Everybody.Any(other => other != player && IsBetween(other));

        // He would dive through him.
        bool IsBetween(AIPlayerController other) =>
            Vectors.FlatDistance(other.Place(), player.Place()) + Vectors.FlatDistance(other.Place(), place) < far + DiveRoom;
    }

    private bool MayHead(AIPlayerController player, AIPlayerController kicker) =>
        player != kicker && player.CanChallenge() && !jumpers.Contains(player)
        && jumpers.Count(other => other.opponentGoal == player.opponentGoal) < EachSide;

    private void Start(AIPlayerController player, string state, Vector3? towards = null)
    {
        jumpers.Add(player);
        player.TryStartCornerAerialVisual(Session, state, towards);
    }
}
