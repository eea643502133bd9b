using System.Numerics;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Physics;
using Whistlemark.Players;

namespace Whistlemark.TeamAI;

/// <summary>Who jumps for a cross: those of each side who stand where it comes down, when it does. The first whose head gets to it plays it.</summary>
internal sealed class CornerHeaders(TeamAIManager manager, CornerPosts posts)
{
    private const int EachSide = 2;

    /// <summary>Seconds from the start of the motion until the head meets the ball.</summary>
    private const float JumpSeconds = 0.55f;

    /// <summary>Metres above the grass between which a ball can be headed, and how near to him it must come by.</summary>
    private const float LowestHeader = 1.5f, HighestHeader = 3.2f, Reach = 1.2f;

    /// <summary>Metres between a forehead and the middle of a ball that it plays, and how far above the neck it is.</summary>
    private const float HeadReach = 0.55f, Forehead = 0.12f;

    private static readonly string[] states = ["3D_jump_head", "3D_jump_insidehead"];

    private readonly List<AIPlayerController> jumpers = [];
    private Sequence? watch;

    /// <summary>The corner for whose cross they jump; 0 for none.</summary>
    public int Session { get; private set; }

    public void Schedule(int session)
    {
        Clear("reschedule");
        Session = session;
        watch = manager.StartSequence(AwaitCross());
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

    private IEnumerator<Wait> AwaitCross()
    {
        while (true)
        {
            if (manager.ballRb.OrNone() is { } body)
            {
                if (jumpers.Find(player => IsAtHead(player, body)) is { } first)
                {
                    first.aiDivereKick.OrNone()?.PerformHeader(forGoal: posts.Attackers.Exists(attacker => attacker.Player == first));
                    yield break;
                }

                // Where the ball will be when the head of somebody who jumps now is at its highest.
                var place = body.Position + body.Velocity * JumpSeconds + PhysicsWorld.Gravity * (JumpSeconds * JumpSeconds / 2f);
                float height = place.Y - (PhysicsWorld.Ground?.Height ?? 0f);
                if (height is > LowestHeader and < HighestHeader)
                {
                    foreach (var attacker in posts.Attackers) TryJump(attacker.Player, place);
                    foreach (var defender in posts.Defenders) TryJump(defender.Player, place);
                }
            }

            yield return Wait.Frame;
        }
    }

    private static bool IsAtHead(AIPlayerController player, RigidBody ball)
    {
        if (!player.IsInPlay() || player.animator.OrNone() is not { } animator) return false;
        var head = animator.Transform.ToWorldPoint(animator.BoneMatrices[(int)Bone.Head].Translation);
        head += Vector3.UnitY * Forehead;
        float distance = Vector3.Distance(head, ball.Position);
        // As near as it gets, and not as soon as it comes within reach.
        return distance < HeadReach && Vector3.Distance(head, ball.Position + ball.Velocity * GameTime.Delta) >= distance - 0.02f;
    }

    private void TryJump(AIPlayerController player, Vector3 place)
    {
        if (!player.IsInPlay() || Vectors.FlatDistance(player.Place(), place) > Reach || jumpers.Contains(player)) return;
        if (jumpers.Count(other => other.opponentGoal == player.opponentGoal) >= EachSide) return;
        jumpers.Add(player);
        player.TryStartCornerAerialVisual(Session, states[Variation.Of(Session * 7919 + 1500 + jumpers.Count) < 0.75f ? 0 : 1]);
    }
}
