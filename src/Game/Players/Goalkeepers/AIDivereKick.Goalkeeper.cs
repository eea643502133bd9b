using System.Numerics;
using Whistlemark.Engine.Navigation;

namespace Whistlemark.Players;

// How a goalkeeper finds somebody for the ball, and his pass along the ground.
public sealed partial class AIDivereKick
{
    /// <summary>To the nearest, with six metres in favour of those straight ahead. False when there is no ball at his feet or nobody to pass to.</summary>
    public bool PerformGoalkeeperPass()
    {
        if (!IsBallWithin(Reach) || PickReceiver(Forward, static (_, distance, ahead) => 6f * Scalars.Clamp01(ahead) - distance) is not { } mate) return false;
        PlayKickGesture();
        Launch(AlongGround((mate.Transform.Position - Ball!.Position).Flat(), passSpeed));
        Expect(mate, mate.Transform.Position);
        return true;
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
            player.SetOpenPlayReceiveTarget(selfCtrl, passId: 0, place, (float)GameTime.Now + 3f, useSprint: true, AIPlayerController.OpenPlayReceiveTargetSource.Ground);
    }

    private static Vector3 VelocityOf(SceneObject player) => player.Get<NavigationAgent>()?.Velocity ?? Vector3.Zero;
}
