using Whistlemark.Engine.Animation;
using Whistlemark.Match;

namespace Whistlemark.Dialogue;

/// <summary>Makes a player, keeper or coach somebody to talk with, as soon as it is known who he is.</summary>
public sealed class DialogueActor : Component, IHasIdentity
{
    private static readonly List<DialogueActor> RegisteredActors = [];
    private float nextNpcInitiationTime;
    private Transform? bubbleAnchor;

    public DialogueActor() => InteractionMotion = new DialogueInteractionMotion(this);

    /// <summary>Everybody on and beside the pitch. A list, because it is gone through while the match runs.</summary>
    public static List<DialogueActor> All => RegisteredActors;

    public DialogueActorRole Role { get; set; }

    public string DisplayName { get; set; } = "";

    /// <summary>What he thinks of the referee; none while nobody knows who he is.</summary>
    public MatchDialogueNpcState? NpcState { get; set; }

    public MatchDialogueNpcIdentity Identity => NpcState?.Identity ?? default;

    public DialogueInteractionMotion InteractionMotion { get; }

    /// <summary>He is calling out to the referee.</summary>
    public bool IsActivelySpeaking { get; set; }

    public bool CanInteract => IsActiveAndEnabled && NpcState is not null;

    /// <summary>His head, where he has one.</summary>
    public Transform BubbleAnchor => bubbleAnchor ??= Owner.GetInChildren<Animator>(includeInactive: true)?.BoneTransform(Bone.Head) ?? Transform;

    public bool CanShowWorldReactionAt(float unscaledTime) => CanInteract && unscaledTime >= nextNpcInitiationTime;

    public void BeginNpcInitiationCooldown(float unscaledTime, float cooldown) => nextNpcInitiationTime = unscaledTime + MathF.Max(cooldown, 0f);

    protected override void OnEnable() => RegisteredActors.Add(this);

    protected override void OnDisable()
    {
        RegisteredActors.Remove(this);
        IsActivelySpeaking = false;
        InteractionMotion.End();
    }
}
