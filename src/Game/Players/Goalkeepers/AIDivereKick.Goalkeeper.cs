using System.Numerics;
using Whistlemark.Engine.Navigation;

namespace Whistlemark.Players;

// How a goalkeeper finds somebody for the ball, and his pass along the ground.
public sealed partial class AIDivereKick
{
    /// <summary>From the beginning of his kick until the foot meets the ball, and until it is down again.</summary>
    internal const float Swing = 0.13f;

    private const float FollowThrough = 0.3f;

    private Sequence? goalkeeperAction;

    /// <summary>He is kicking or throwing, and needs both feet for it.</summary>
    public bool IsPlayingFromGoal => goalkeeperAction is { IsDone: false };

    /// <summary>To the nearest, with six metres in favour of those straight ahead. False when there is no ball at his feet or nobody to pass to.</summary>
    public bool PerformGoalkeeperPass()
    {
        if (!IsBallWithin(Reach) || PickReceiver(Forward, static (_, distance, ahead) => 6f * Scalars.Clamp01(ahead) - distance) is not { } mate) return false;
        CancelGoalkeeperAction();
        ReleaseOwnershipBeforeKick(Swing + FollowThrough);
        goalkeeperAction = StartSequence(PassTo(mate));
        return true;
    }

    /// <summary>Whatever keeps him from it, the ball is free again.</summary>
    public void CancelGoalkeeperAction()
    {
        if (!IsPlayingFromGoal) return;
        StopSequence(goalkeeperAction);
        StraightenUp();
        LetGo();
    }

    protected override void OnDisable() => CancelGoalkeeperAction();

    private IEnumerator<Wait> PassTo(SceneObject mate)
    {
        PlayKickGesture();
        yield return Wait.Seconds(Swing);
        if (!IsBallWithin(Reach)) yield break;
        Launch(AlongGround((mate.Transform.Position - Ball!.Position).Flat(), passSpeed));
        PlayPass();
        Expect(mate, mate.Transform.Position);
        yield return Wait.Seconds(FollowThrough);
    }

    private SceneObject? PickReceiver(Vector3 axis, Func<SceneObject, float, float, float> rate)
    {
        SceneObject? best = null;
        float bestScore = float.NegativeInfinity;
        foreach (var mate in teammates)
        {
            if (!mate.IsAlive() || !mate.ActiveInHierarchy || mate == selfCtrl?.Owner) continue;
            var way = (mate.Transform.Position - Transform.Position).Flat();
            float score = rate(mate, way.Length(), Vector3.Dot(way.NormalizedOrZero(), axis));
            if (score <= bestScore) continue;
            (best, bestScore) = (mate, score);
        }

        return best;
    }

    /// <summary>Lets the receiver know where the ball will come to.</summary>
    private void Expect(SceneObject mate, Vector3 place)
    {
        if (mate.Get<AIPlayerController>() is { } player)
            player.SetOpenPlayReceiveTarget(selfCtrl, passId: 0, place, (float)GameTime.Now + 3f, useSprint: true,
                AIPlayerController.OpenPlayReceiveTargetSource.Ground);
    }

    private static Vector3 VelocityOf(SceneObject player) => player.Get<NavigationAgent>()?.Velocity ?? Vector3.Zero;
}
