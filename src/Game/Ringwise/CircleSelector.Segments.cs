using System.Globalization;
using System.Numerics;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.UI;

namespace Ringwise;

/// <summary>The parts of the ring: where the segments lie, and which one is selected.</summary>
public sealed partial class CircleSelector
{
    private const int MostSegments = 10;
    private readonly List<Button> buttonsInstances = [];
    private Image? cursor;
    private Graphic? background;
    private float desiredFill;
    private int startButCount;
    private SceneObject? selectedSegment;
    private float audioCoolDown;

    /// <summary>The segment that the player points at. A real change ticks, but not faster than can be heard.</summary>
    public SceneObject? SelectedSegment
    {
        get => selectedSegment.OrNone();
        set
        {
            if (value is null || value == selectedSegment) return;
            selectedSegment = value;
            if (SegmentChangedSound is null || audioCoolDown > 0f) return;
            localAudioSource?.PlayOneShot(SegmentChangedSound);
            audioCoolDown = 0.05f;
        }
    }

    /// <summary>True while a segment is pointed at.</summary>
    public bool IsHovering => IsOpened && cursor is { Enabled: true };

    public void RebuildButtons()
    {
        foreach (var button in buttonsInstances)
        {
            // Out of the ring at once; it goes for good at the end of the frame.
            button.Owner.SetActive(false);
            button.Transform.SetParent(null, keepWorld: false);
            button.Owner.Destroy();
        }

        buttonsInstances.Clear();
        var separators = Transform.Find("Separators");
        while (separators is { Children.Count: > 0 })
        {
            var line = separators.Children[^1];
            line.SetParent(null, keepWorld: false);
            line.Owner.Destroy();
        }

        int count = startButCount = Buttons.Count;
        desiredFill = count is > 0 and <= MostSegments ? 1f / count : 0f;
        for (int i = 0; i < count && count <= MostSegments; i++) BuildSegment(i, 360f / count, separators);
        selectedSegment = null;
        if (buttonsInstances.Count > 0) SelectedSegment = buttonsInstances[^1].Owner;
        buttonsBuilt = true;
    }

    private void BuildSegment(int index, float span, Transform? separators)
    {
        var container = Transform.Find("Buttons") ?? Transform;
        var segment = buttonSource == ButtonSource.scene ? Buttons[index] : Buttons[index].Copy(container);
        segment.Transform.SetParent(container, keepWorld: false);
        segment.SetActive(true);
        float angle = (index + 0.5f) * span;
        var (sine, cosine) = MathF.SinCos(angle * Rotations.ToRadians);
        var rect = (RectTransform)segment.Transform;
        rect.AnchorMin = rect.AnchorMax = new Vector2(0.5f);
        rect.AnchoredPosition = new Vector2(sine, cosine) * radius;
        rect.LocalScale = Vector3.One;
        segment.Name = angle.ToString(CultureInfo.InvariantCulture);
        if (segment.Get<Button>() is { } button)
        {
            button.SetColor(button.useCustomColor ? button.customColor : AccentColor);
            if (buttonSource == ButtonSource.templates) buttonsInstances.Add(button);
        }
        else if (segment.Get<Graphic>() is { } picture)
        {
            picture.Colour = DisabledColor;
        }

        if (separators is null || separatorTemplate is null) return;
        var separator = separatorTemplate.Copy(separators);
        separator.SetActive(true);
        separator.Transform.LocalEulerAngles = new Vector3(0f, 0f, (index + 1) * span);
    }

    private SceneObject? SegmentAt(int index) => buttonSource == ButtonSource.scene
        ? index < Buttons.Count ? Buttons[index] : null
        : index < buttonsInstances.Count ? buttonsInstances[index].Owner : null;

    private float AngleAt(int index) => (index + 0.5f) * 360f / Math.Max(1, startButCount);

    private void EnsureInitialized()
    {
        if (initialized && localAudioSource is not null) return;
        cursor = Transform.Find("Cursor")?.Owner.Get<Image>();
        background = Transform.Find("Background")?.Owner.Get<Graphic>();
        localAudioSource ??= Get<AudioSource>();
        initialized = true;
    }

    private void RestCursor()
    {
        if (cursor is null) return;
        cursor.Enabled = false;
        cursor.Colour = Colour.Clear;
        cursor.Transform.LocalPosition = Vector3.Zero;
    }

    private void ChangeSeparatorsState()
    {
        if (Transform.Find("Separators") is { } separators) separators.Owner.SetActive(UseSeparators);
        else Log.Error("Can't find Separators", this);
    }
}
