using System.Numerics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Widgets;

namespace Whistlemark.Refereeing;

/// <summary>A few words above somebody's head or, while he is out of view, at the nearest edge of the screen.</summary>
[RunOrder(MatchOrder.Screens)]
public sealed class AssistantBubble : Graphic
{
    private const float Height = 64f, TailHeight = 9f, TextX = 56f, Gap = 8f, Ceiling = 100f;
    private const float HeadHeight = 2.7f;
    private static readonly TextStyle quote = new(Face.Bold, 18f, 24f);
    private static readonly Sprite tail = new(20f, TailHeight, brush => brush.Shape("M0 0h20L10 9z", 0f, 0f, 1f, Look.Paper));
    private Transform? speaker;
    private string text = "", title = "";
    private bool isInView;

    public CameraSwitcher? cameras;

    /// <summary>In place of the assistant's flag.</summary>
    public Icon? Icon { get; set; }

    public static AssistantBubble Add(Transform layer, string name)
    {
        var bubble = layer.AddRect(name, 0f, 0f, 300f, Height, Corner.BottomLeft).Add(new AssistantBubble());
        bubble.Owner.Add(new FlatWords());
        return bubble;
    }

    public void Speak(Transform who, string title, string message)
    {
        speaker = who;
        text = message;
        this.title = title;
        Rect.Size = new Vector2(MathF.Min(460f, TextX + Painter.Measure(message, quote) + 24f), Height);
        Follow();
    }

    protected override void OnUpdate() => Follow();

    protected override void Paint(Painter painter)
    {
        painter.Sprite(Boxes.Round6, 0f, 0f, painter.Width, Height, Look.Paper);
        if (isInView) painter.Sprite(tail, painter.Width / 2f - 10f, Height - 0.5f, Colour.White);
        if (Icon is null) FocusFlag.PaintMarker(painter, 38f, 54f, 46f, paper: true);
        else painter.Sprite(Icon.At(28f), 16f, 18f, Look.Pen);
        painter.Text(title, Lettering.StrongNote, Look.Pen2, TextX, 9f, painter.Width - TextX - 12f, 20f);
        painter.Text(text, quote, Look.Pen, TextX, 30f, painter.Width - TextX - 12f, 26f);
    }

    private void Follow()
    {
        if (speaker is null || speaker.Owner.IsDestroyed || (cameras.OrNone()?.CurrentCamera ?? Camera.Main) is not { } camera) return;
        var size = ScreenSpace.CanvasSize;
        var seen = camera.WorldToViewport(speaker.Position + Vector3.UnitY * HeadHeight);
        // Behind the camera left and right are swapped: there he speaks at the edge towards which one has to turn.
        var wanted = (seen.Z > 0f ? new Vector2(seen.X, seen.Y) : new Vector2(seen.X < 0.5f ? 1f : 0f, 0.5f)) * size + new Vector2(0f, TailHeight + Height / 2f);
        var half = Rect.Size / 2f + new Vector2(24f);
        var place = Vector2.Clamp(wanted, new Vector2(half.X, 270f + half.Y), size - half with { Y = half.Y + Ceiling });
        isInView = seen.Z > 0f && place == wanted;
        if (ScreenSpace.RightToLeft) place.X = size.X - place.X;
        var free = MakeWay(place, size.Y - Ceiling);
        // Below a tall page he speaks beside the buttons in the corner.
        float corner = MathF.Min(MatchHud.Margin + MatchHud.SideWidth + Gap + Rect.Size.X / 2f, size.X / 2f);
        if (free.Y - Height / 2f < MatchHud.SideRow(3)) free.X = Math.Clamp(free.X, corner, size.X - corner);
        Rect.AnchoredPosition = free;
        // Away from his head, the tail would point at the other's words.
        isInView &= Rect.AnchoredPosition == place;
    }

    /// <summary>
    /// Pages on the screen and those who come before him in the layer stay where they are; he goes above them or, without
    /// room there, below.
    /// </summary>
    private Vector2 MakeWay(Vector2 place, float ceiling)
    {
        var layer = Transform.Parent!.Children;
        for (int i = 0; i < FlatWords.Shown.Count; i++)
        {
            if (FlatWords.Shown[i].Transform is not RectTransform page || page.Parent == Transform.Parent) continue;
            var middle = page.ScreenCentre / ScreenSpace.Scale;
            if (ScreenSpace.RightToLeft) middle.X = ScreenSpace.CanvasSize.X - middle.X;
            place = MakeWay(place, middle, page.ActualSize, ceiling);
        }

        for (int i = 0; i < layer.Count && layer[i] != Transform; i++)
            if (layer[i].Owner.ActiveInHierarchy && layer[i] is RectTransform other) place = MakeWay(place, other.AnchoredPosition, other.Size, ceiling);

        return place;
    }

    private Vector2 MakeWay(Vector2 place, Vector2 other, Vector2 size, float ceiling)
    {
        var (apart, room) = (Vector2.Abs(place - other), (Rect.Size + size) / 2f + new Vector2(Gap));
        if (apart.X >= room.X || apart.Y >= room.Y) return place;
        float above = other.Y + room.Y;
        return place with { Y = above + Height / 2f <= ceiling ? above : other.Y - room.Y };
    }
}
