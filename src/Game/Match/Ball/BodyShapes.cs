using System.Numerics;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Physics;

namespace Whistlemark.Match;

/// <summary>What the ball bounces off when it hits a person.</summary>
public static class BodyShapes
{
    private const float Height = 1.8f;

    /// <summary>A player in the field is in the ball's way as a whole; what he does with it is up to his feet.</summary>
    public static CapsuleCollider AddPlayer(SceneObject player) => player.Add(new CapsuleCollider
    {
        Center = new Vector3(0f, Height / 2f, 0f),
        Height = Height,
        Radius = 0.3f,
        Surface = BallSurfaces.Body,
    });

    /// <summary>A player who jumps meets the ball so much higher.</summary>
    public static void Raise(SceneObject player, float metres) => player.Get<CapsuleCollider>()?.Center = new Vector3(0f, Height / 2f + metres, 0f);

    /// <summary>A keeper saves with his limbs, wherever his dive takes them. His arms are thicker than they look: he has reflexes.</summary>
    public static void AddKeeper(SceneObject keeper, Animator animator)
    {
        Add(Bone.Spine, Bone.Neck, 0.18f);
        Add(Bone.Neck, Bone.Head, 0.12f, beyond: 0.1f);
        Add(Bone.LeftArm, Bone.LeftForearm, 0.14f);
        Add(Bone.LeftForearm, Bone.LeftHand, 0.14f, beyond: 0.08f);
        Add(Bone.RightArm, Bone.RightForearm, 0.14f);
        Add(Bone.RightForearm, Bone.RightHand, 0.14f, beyond: 0.08f);
        Add(Bone.LeftThigh, Bone.LeftShin, 0.1f);
        Add(Bone.LeftShin, Bone.LeftFoot, 0.1f);
        Add(Bone.RightThigh, Bone.RightShin, 0.1f);
        Add(Bone.RightShin, Bone.RightFoot, 0.1f);

        void Add(Bone from, Bone to, float radius, float beyond = 0f) => keeper.Add(new LimbCollider
        {
            Animator = animator,
            From = from,
            To = to,
            Beyond = beyond,
            Radius = radius,
            Surface = BallSurfaces.Keeper,
        });
    }
}
