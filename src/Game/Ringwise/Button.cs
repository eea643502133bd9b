using Whistlemark.Engine.UI;

namespace Ringwise;

/// <summary>One segment of a <see cref="CircleSelector"/>: what it does and how it is coloured.</summary>
public sealed class Button : Component
{
    private Graphic? imageComponent;

    /// <summary>Runs when the segment is confirmed.</summary>
    public WiredEvent action { get; } = new();

    public Sprite? image { get; set; }

    /// <summary>A locked segment is grey and only closes the menu.</summary>
    public bool unlocked { get; set; }

    public string id { get; set; } = "";

    public bool useCustomColor { get; set; }

    public Colour customColor { get; set; }

    public bool useHoverColor { get; set; }

    public Colour hoverColor { get; set; } = Colour.White;

    public Colour currentColor => Picture?.Colour ?? Colour.Clear;

    private Graphic? Picture => imageComponent.IsAlive() ? imageComponent : imageComponent = Get<Graphic>();

    public void SetColor(Colour colour)
    {
        if (Picture is { } picture) picture.Colour = colour;
    }

    public void ExecuteAction() => action.Raise();

    protected override void OnFirstFrame()
    {
        if (image is not null && Picture is Image picture) picture.Sprite = image;
    }
}
