using System.Numerics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Match;
using Whistlemark.Widgets;

namespace Whistlemark.Dialogue;

/// <summary>A speech bubble that stays over somebody's head, whatever he does.</summary>
public sealed class DialogueWorldBubbleView : Component
{
    private Transform? followAnchor;

    public required float HeightOffset { get; init; }

    public required WorldLabel Label { get; init; }

    /// <summary>A bubble without words, to be used again and again.</summary>
    public static DialogueWorldBubbleView Create(string name, Transform parent, float heightOffset)
    {
        var bubble = new SceneObject(name, parent) { Layer = MatchLayers.Calls };
        var view = bubble.Add(new DialogueWorldBubbleView { HeightOffset = heightOffset, Label = bubble.Add(new WorldLabel()) });
        bubble.SetActive(false);
        return view;
    }

    public void Show(DialogueActor actor, string line)
    {
        followAnchor = actor.BubbleAnchor;
        Label.Text = line;
        Label.Plate = new SpeechPlate(Look.Paper, Look.Pen) { Speaker = actor.DisplayName, SpeakerInk = Look.Pen2 };
        Owner.SetActive(true);
        Follow();
    }

    public void Hide()
    {
        followAnchor = null;
        Owner.SetActive(false);
    }

    protected override void OnAfterFrame() => Follow();

    private void Follow()
    {
        if (followAnchor is { Owner.IsDestroyed: false }) Transform.Position = followAnchor.Position + Vector3.UnitY * HeightOffset;
        else Hide();
    }
}
