using System.Globalization;
using System.Numerics;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.UI;

namespace Ringwise;

/// <summary>What the ring is made of, and which of its segments is selected.</summary>
public sealed partial class CircleSelector
{
    private const int MostSegments = 10;
    private readonly List<Button> segments = [];
    private readonly List<SceneObject> copies = [];
    private bool isBuilt;
    private int builtCount;
    private float audioCoolDown;
    private Button? selectedSegment;
    private Image? cursor;
    private Graphic? background;
    private Transform? separators;

    /// <summary>The segment that was pointed at last. A real change ticks, but not faster than can be heard.</summary>
    public Button? SelectedSegment
    {
        get => selectedSegment;
        set
        {
            if (value is null || value == selectedSegment) return;
            selectedSegment = value;
            if (SegmentChangedSound is null || audioCoolDown > 0f) return;
            localAudioSource?.PlayOneShot(SegmentChangedSound);
            audioCoolDown = 0.05f;
        }
    }

    public Button? GetButtonWithId(string id) => (buttonSource == ButtonSource.scene ? Buttons : segments).Find(button => button.id == id);

    /// <summary>Makes the segments anew; needed after a change of <see cref="Buttons"/> that leaves their number as it was.</summary>
    public void RebuildButtons()
    {
        localAudioSource ??= Get<AudioSource>();
        cursor = Transform.Find("Cursor")?.Owner.Get<Image>();
        background = Transform.Find("Background")?.Owner.Get<Graphic>();
        separators = Transform.Find("Separators");
        if (UseSeparators && separators is null) Log.Error("Can't find Separators", this);
        foreach (var copy in copies)
        {
            // It goes for good at the end of the frame, which is too late for the picture.
            copy.SetActive(false);
            copy.Destroy();
        }

        copies.Clear();
        segments.Clear();
        builtCount = Buttons.Count;
        for (int i = 0; i < builtCount && builtCount <= MostSegments; i++) AddSegment(i);
        ResetInteractionState();
        if (buttonSource == ButtonSource.templates) SelectedSegment = segments.LastOrDefault();
        isBuilt = true;
    }

    private void AddSegment(int index)
    {
        float angle = AngleOf(index);
        var container = Transform.Find("Buttons");
        var segment = Buttons[index];
        if (buttonSource == ButtonSource.templates) segment = Copy(segment.Owner, container ?? Transform).Get<Button>()!;
        else if (container is not null) segment.Transform.SetParent(container, keepWorld: false);
        segment.Owner.Name = angle.ToString(CultureInfo.InvariantCulture);
        segment.Join(this, index, angle);
        segment.SetColor(IdleColour(segment));
        segments.Add(segment);
        if (separators is null || separatorTemplate is null) return;
        var line = (RectTransform)Copy(separatorTemplate, separators).Transform;
        line.AnchoredPosition = Vector2.Zero;
        line.LocalEulerAngles = new Vector3(0f, 0f, (index + 1) * 360f / builtCount);
    }

    private SceneObject Copy(SceneObject template, Transform parent)
    {
        var copy = template.Copy(parent);
        copy.SetActive(true);
        copies.Add(copy);
        return copy;
    }

    private float AngleOf(int index) => (index + 0.5f) * 360f / builtCount;

    private Colour IdleColour(Button button) => !button.unlocked ? DisabledColor : button.useCustomColor ? button.customColor : AccentColor;
}
