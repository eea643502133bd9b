using System.Numerics;

namespace Whistlemark.Engine.Animation;

/// <summary>
/// The bones of one body, now and a step ago, and the objects that follow them. What the game turns by hand after the
/// pose, as a chest with a board held up, takes the limbs along.
/// </summary>
/// <param name="root">What the bones are measured from.</param>
/// <param name="poseIfDue">Makes the pose of this step, unless that has been done. Whoever reads a follower brings it about.</param>
internal sealed class PosedBody(Transform root, Action poseIfDue)
{
    /// <summary>What is held in a hand is placed along its fingers (y) and out of its palm (x).</summary>
    private static readonly Quaternion alongTheFingers = Rotations.About(Vector3.UnitZ, 180f);

    private readonly Quaternion[] turns = new Quaternion[Skeleton.BoneCount];
    private readonly Transform?[] followers = new Transform?[Skeleton.BoneCount];
    private Matrix4x4[] bones = new Matrix4x4[Skeleton.BoneCount];
    private Matrix4x4[] previous = new Matrix4x4[Skeleton.BoneCount];
    private Vector3 hips;

    public bool HasFollowers { get; private set; }

    public ReadOnlySpan<Matrix4x4> Bones
    {
        get
        {
            if (HasFollowers) AdoptTurnsByHand();
            return bones;
        }
    }

    public ReadOnlySpan<Matrix4x4> Previous => previous;

    /// <summary>Keeps the present bones as the previous ones before the next pose.</summary>
    public void KeepPrevious()
    {
        if (HasFollowers) AdoptTurnsByHand();
        (bones, previous) = (previous, bones);
    }

    public void Pose(ReadOnlySpan<float> pose)
    {
        Posing.Turn(pose, turns);
        hips = Posing.PlaceOnGround(pose, turns, bones);
        if (HasFollowers) LeadFollowers();
    }

    /// <summary>How high a pose would carry the hips. The body has to be posed afterwards.</summary>
    public float HeightOf(ReadOnlySpan<float> pose)
    {
        Posing.Turn(pose, turns);
        return Posing.PlaceOnGround(pose, turns, bones).Y;
    }

    /// <summary>The hips as they are placed and turned.</summary>
    public (Vector3 Position, Quaternion Rotation) Hips => (hips, turns[0]);

    /// <summary>Shows a pose at a given place instead of on the ground.</summary>
    public void Pose(ReadOnlySpan<float> pose, Vector3 position, Quaternion rotation)
    {
        Posing.Turn(pose, turns);
        (hips, turns[0]) = (position, rotation);
        Posing.Place(turns, hips, bones);
        if (HasFollowers) LeadFollowers();
    }

    public LimbGoal EndOf(Limb limb)
    {
        var end = bones[(int)LimbReach.EndOf(limb)];
        return new LimbGoal(root.ToWorldPoint(end.Translation), root.Rotation * Quaternion.CreateFromRotationMatrix(end));
    }

    public void Reach(Limb limb, LimbGoal goal)
    {
        goal.Position = root.ToLocalPoint(goal.Position);
        goal.Rotation = Quaternion.Conjugate(root.Rotation) * goal.Rotation;
        LimbReach.Reach(limb, goal, turns, hips, bones);
        if (HasFollowers) LeadFollowers();
    }

    /// <summary>The object that follows a bone, below those of the bones it hangs on. They come into being when first asked for.</summary>
    public Transform Follower(Bone bone)
    {
        if (followers[(int)bone] is { } known && known.Owner.IsAlive()) return known;
        int parent = Skeleton.Parents[(int)bone];
        var follower = new SceneObject(bone.ToString(), parent < 0 ? root : Follower((Bone)parent)).Transform;
        followers[(int)bone] = follower;
        HasFollowers = true;
        Lead(bone, follower);
        follower.BeforeReading = poseIfDue;
        return follower;
    }

    /// <summary>The body has moved on without being posed: where its followers are is open until somebody asks.</summary>
    public void NoteMotion()
    {
        // All others hang on the hips.
        if (followers[(int)Bone.Hips] is { } hipsFollower) hipsFollower.Touch();
    }

    private void LeadFollowers()
    {
        for (int i = 0; i < followers.Length; i++)
            if (followers[i] is { } follower) Lead((Bone)i, follower);
    }

    private void Lead(Bone bone, Transform follower) =>
        follower.SetLocalPose(bone == Bone.Hips ? hips : Skeleton.Offsets[(int)bone], IsHand(bone) ? turns[(int)bone] * alongTheFingers : turns[(int)bone]);

    private static bool IsHand(Bone bone) => bone is Bone.LeftHand or Bone.RightHand;

    private void AdoptTurnsByHand()
    {
        bool changed = false;
        for (int i = 0; i < followers.Length; i++)
        {
            if (followers[i] is not { } follower || IsHand((Bone)i) || follower.LocalRotation == turns[i]) continue;
            turns[i] = follower.LocalRotation;
            changed = true;
        }

        if (changed) Posing.Place(turns, hips, bones);
    }
}
