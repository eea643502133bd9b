using System.Numerics;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Input;

namespace Ringwise;

/// <summary>How a ring looks, moves and is steered.</summary>
public sealed partial class CircleSelector
{
    /// <summary>Clockwise from the top, ten at most.</summary>
    public List<Button> Buttons { get; init; } = [];

    public ButtonSource buttonSource { get; set; }

    /// <summary>The colour of a segment that isn't pointed at, and of the cursor.</summary>
    public Colour AccentColor { get; set; } = new(1f, 0f, 0f);

    public Colour DisabledColor { get; set; } = new(0.5f, 0.5f, 0.5f);

    /// <summary>Also what a segment without a colour of its own fades to while it is pointed at.</summary>
    public Colour BackgroundColor { get; set; } = Colour.White;

    public bool UseSeparators { get; set; } = true;

    /// <summary>A line from the middle straight up, copied to both edges of each segment.</summary>
    public SceneObject? separatorTemplate { get; set; }

    /// <summary>Share of the way that colours and turns cover each frame.</summary>
    public float LerpAmount { get; set; } = 0.145f;

    public AnimationType OpenAnimation { get; set; }
    public AnimationType CloseAnimation { get; set; }

    /// <summary>Scale of the open ring.</summary>
    public float Size { get; set; } = 1f;

    /// <summary>From the middle of the ring to the middle of a segment.</summary>
    public float radius { get; set; } = 120f;

    /// <summary>Radius of the hole in the middle, where nothing is confirmed.</summary>
    public float pieThickness { get; set; } = 85f;

    /// <summary>Nothing is selected in the hole either, or while the stick rests.</summary>
    public bool selectOnlyOnHover { get; set; }

    public bool closeOnSelection { get; set; } = true;

    /// <summary>The ring is seen to go before its object is switched off.</summary>
    public bool useCloseDelay { get; set; }

    public float closeDelaySeconds { get; set; } = 1f;
    public bool useUnscaledTimeForCloseDelay { get; set; } = true;
    public bool deactivateObjectAfterCloseDelay { get; set; } = true;

    /// <summary>In real seconds.</summary>
    public float minOpenIntervalSeconds { get; set; } = 0.2f;

    /// <summary>The cursor comes nearer while the button is held.</summary>
    public bool RaiseOnSelection { get; set; }

    /// <summary>The cursor lies on the selected segment in place of following the pointer.</summary>
    public bool snap { get; set; }

    public bool tiltTowardsMouse { get; set; }

    /// <summary>Degrees, with the pointer at the edge of the screen.</summary>
    public float tiltAmount { get; set; } = 15f;

    /// <summary>Degrees that the whole ring is turned anticlockwise.</summary>
    public float zRotation { get; set; } = 180f;

    /// <summary>Keeps what stands in the segments upright in a turned ring.</summary>
    public bool rotateButtons { get; set; }

    /// <summary>The named button that confirms when it is let go.</summary>
    public string activationButton { get; set; } = Bindings.Fire;

    public ControlType controlType { get; set; }
    public string gamepadAxisX { get; set; } = "";
    public string gamepadAxisY { get; set; } = "";

    /// <summary>The direction to point in with <see cref="ControlType.customVector"/>.</summary>
    public Vector2 CustomInputVector { get; set; }

    public AudioClip? SegmentChangedSound { get; set; }
    public AudioClip? SegmentClickedSound { get; set; }

    /// <summary>Without one, the ring's own object is asked for it.</summary>
    public AudioSource? localAudioSource { get; set; }
}
