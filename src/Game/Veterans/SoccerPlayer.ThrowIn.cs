using System.Numerics;
using Whistlemark.Engine.Animation;

namespace Whistlemark.Veterans;

// Throw-ins.
public sealed partial class SoccerPlayer
{
    /// <summary>Seconds in which he must have reached the ball.</summary>
    private const double ThrowInPatience = 15;

    private IEnumerator<Wait> StartThrowIn()
    {
        double latest = GameTime.Now + ThrowInPatience;
        while (!legs.RunTo(Ball.Position, RunningSpeed, within: 0.5f))
        {
            yield return Wait.Frame;
            if (GameTime.Now < latest) continue;
            Log.Debug("Throw-in cancelled: Player couldn't reach the ball in time.", this);
            Ball.LetGo();
            ResetThrowStates();
            yield break;
        }

        var mate = PickMate();
        var taking = Ball.TakeInHand(Animator, Bone.LeftHand);
        while (taking.MoveNext()) yield return taking.Current;
        for (double turned = GameTime.Now + 0.6; GameTime.Now < turned; legs.Watch((mate?.Transform ?? MiddlePoint).Position)) yield return Wait.Frame;
        Animator.SetTrigger("ThrowIn");
        yield return Wait.Seconds(0.8f);
        ReleaseBall(mate);
        ResetThrowStates();
    }

    private void ReleaseBall(SoccerPlayer? mate)
    {
        Ball.LetGo();
        if (mate is null) Log.Warn("Taç atışı için takım arkadaşı bulunamadı!", this);
        else Kick((mate.Transform.Position - Transform.Position).NormalizedOrZero() * 15f + Vector3.UnitY * 3f, isShot: false);
    }
}
