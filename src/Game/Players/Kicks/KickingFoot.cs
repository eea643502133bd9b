using System.Numerics;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Physics;
using Whistlemark.Match;

namespace Whistlemark.Players;

/// <summary>Leads the foot that swings to where the ball is. The motion alone would bring it to where a ball usually lies.</summary>
internal sealed class KickingFoot
{
    /// <summary>From the ankle to where the boot meets the ball, and how much higher than the ball's middle the ankle is then.</summary>
    private const float Instep = 0.12f, AnkleLift = 0.03f;

    private const float LetsGoSeconds = 0.08f;

    private readonly Animator animator;
    private readonly RigidBody ball;
    private readonly Limb foot;
    private readonly double begun, contact;
    private Vector3 place;

    public KickingFoot(Animator animator, RigidBody ball, bool isRight, float seconds)
    {
        (this.animator, this.ball, foot) = (animator, ball, isRight ? Limb.RightFoot : Limb.LeftFoot);
        (begun, contact) = (GameTime.Now, GameTime.Now + seconds);
        animator.Reaching += Reach;
    }

    public void LetGo() => animator.Reaching -= Reach;

    private void Reach()
    {
        double now = GameTime.Now;
        if (now > contact + LetsGoSeconds)
        {
            LetGo();
            return;
        }

        float share = now < contact ? (float)((now - begun) / (contact - begun)) : 1f - (float)((now - contact) / LetsGoSeconds);
        var goal = animator.GetGoal(foot);
        // Once it is gone the foot swings on from where it met it.
        if (now <= contact + GameTime.StepSeconds / 2f) place = ball.Position;
        var way = (place - animator.Transform.Position).Flat().NormalizedOrZero();
        goal.Position = place - way * (MatchBall.Radius + Instep) + Vector3.UnitY * AnkleLift;
        goal.PositionWeight = share * share;
        animator.SetGoal(foot, goal);
    }
}
