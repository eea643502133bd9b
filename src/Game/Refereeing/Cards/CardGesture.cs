using System.Numerics;
using Rewindle;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Rendering;
using Whistlemark.Match;
using Whistlemark.Widgets;

namespace Whistlemark.Refereeing;

/// <summary>The referee's arm with the card in it. His legs go on with what they do.</summary>
public sealed class CardGesture : Component
{
    private const string Layer = "Card Show Upper Body", State = "Picking Up Object Upper Body", Parameter = "IsShowCard";

    /// <summary>Until the hand is out of the pocket, until it is back there, and the most that the whole may take.</summary>
    private const float Drawn = 0.16f, PutAway = 1.75f, Longest = 4f;

    private static readonly Mesh shape = new("Card", BuildCard());
    private Sequence? showing;

    public required Animator animator { get; init; }

    /// <summary>In his hand while he shows it.</summary>
    public required SceneObject Card { get; init; }

    public static CardGesture Add(SceneObject owner, Animator animator)
    {
        var card = new SceneObject("Card", animator.BoneTransform(Bone.RightHand));
        card.Transform.SetLocalPose(new Vector3(0.012f, 0.15f, 0f), Quaternion.Identity);
        card.Add(new MeshRenderer { Mesh = shape, SharedMaterial = new Material("Card") });
        card.Add(new InHand { Holder = animator });
        card.SetActive(false);
        return owner.Add(new CardGesture { animator = animator, Card = card });
    }

    /// <summary>A card during a card begins the gesture again.</summary>
    public void Show(CardType type)
    {
        StopSequence(showing);
        showing = StartSequence(Raise(type == CardType.Yellow ? Look.CardYellow : Look.CardRed));
    }

    protected override void OnDisable() => End(animator.LayerIndex(Layer));

    /// <summary>While the review shows what he did before, the card has to wait in his hand.</summary>
    private IEnumerator<Wait> Raise(Colour colour)
    {
        int layer = animator.LayerIndex(Layer);
        animator.SetLayerWeight(layer, 1f);
        animator.SetBool(Parameter, true);
        animator.CrossFade(State, 0.08f, layer);
        yield return Wait.Seconds(Drawn);
        yield return Wait.While(IsReplayed);
        Card.Get<MeshRenderer>()!.SharedMaterial!.Colour = colour;
        Card.SetActive(true);
        yield return Wait.Seconds(PutAway - Drawn);
        yield return Wait.While(IsReplayed);
        Card.SetActive(false);
        animator.SetBool(Parameter, false);
        double latest = GameTime.Now + Longest - PutAway;
        while (animator.CurrentState(layer).Is(State) && GameTime.Now < latest) yield return Wait.Frame;
        End(layer);
    }

    private bool IsReplayed() => animator.Owner.GetInParents<ReplayObject>() is { IsReplayingOrPaused: true };

    private void End(int layer)
    {
        Card.OrNone()?.SetActive(false);
        animator.SetBool(Parameter, false);
        animator.SetLayerWeight(layer, 0f);
    }

    private static MeshData BuildCard()
    {
        var data = new MeshData();
        data.AddBox(Vector3.Zero, new Vector3(0.004f, 0.125f, 0.09f), Colour.White);
        return data;
    }
}
