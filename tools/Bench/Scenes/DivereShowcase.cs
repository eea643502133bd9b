/*
 * Fills the match scene with twenty outfield players who run without a match being played. The
 * definition builds the normal scene first, since the players must exist before a Jogger can be
 * added to them. Each Jogger splits its work in two: the Jog sequence gives the navigation agent a
 * speed and places to go, and OnUpdate turns the agent's velocity into rotation and animation.
 */
using System.Numerics;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Navigation;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.Refereeing;
using Whistlemark.Scenes.Divere;

namespace Whistlemark.Bench.Scenes;

/// <summary>The match scene with players who jog about their places and back, without a match.</summary>
public static class DivereShowcase
{
    public static readonly SceneDefinition Definition = new("DivereShowcase", static scene =>
    {
        DivereScene.Definition.Build(scene);
        // With nobody who plays, both teams would forfeit the match.
        SceneManager.Find<RedCardManagerNew>()!.Enabled = false;
        // Counts from 2, so Player1 of either side gets no Jogger. The names must match those in
        // the match scene, or the lookup finds nobody.
        foreach (string side in (string[])["home", "away"])
            for (int i = 2; i <= 11; i++) SceneManager.FindByName($"{side}Player{i}")!.Add<Jogger>();
    });

    private sealed class Jogger : Component
    {
        private const float Reach = 11f;
        private NavigationAgent agent = null!;
        private Animator animator = null!;
        private Vector3 home;

        protected override void OnCreate()
        {
            agent = Get<NavigationAgent>()!;
            animator = Get<DivereComponents>()!.divereAnimator!;
            home = Transform.Position;
            // The player's own controller is switched off so that it doesn't steer the same agent
            // as Jog.
            if (Get<AIPlayerController>() is { } mind) mind.Enabled = false;
        }

        protected override void OnFirstFrame() => StartSequence(Jog());

        protected override void OnUpdate()
        {
            var way = agent.Velocity;
            // Below 0.2 metres a second (0.04 squared) the old rotation stays, because so small a
            // velocity gives no steady direction to look in.
            if (way.LengthSquared() > 0.04f) Transform.Rotation = Rotations.Blend(Transform.Rotation, Rotations.Look(way), 9f * GameTime.Delta);
            // Here "x" is the speed forwards and "y" the speed to the right, both measured against
            // the rotation just set.
            animator.SetFloat("x", Vector3.Dot(way, Transform.Forward));
            animator.SetFloat("y", Vector3.Dot(way, Transform.Right));
        }

        private IEnumerator<Wait> Jog()
        {
            while (true)
            {
                yield return Wait.Seconds(Chance.Range(0.2f, 2.5f));
                agent.Speed = Chance.Range(2.4f, 6.2f);
                // The offset counts from home and not from the present place, so the trips don't
                // add up to a drift across the pitch.
                agent.SetDestination(home + new Vector3(Chance.Range(-Reach, Reach), 0f, Chance.Range(-Reach, Reach)));
                yield return Wait.Until(() => agent.RemainingDistance < 0.5f);
                agent.SetDestination(home);
                yield return Wait.Until(() => agent.RemainingDistance < 0.5f);
            }
        }
    }
}
