using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.App.Options;

/// <summary>One setting of the panel: what it is, a remark below, and room for its control at the right.</summary>
internal sealed class SettingsRow
{
    public const float Height = 62f;

    private const float Margin = 32f, ControlX = 452f;

    private readonly RectTransform place;
    private readonly Label title;
    private readonly Label remark;

    public SettingsRow(RectTransform panel, int index, string name, string key)
    {
        place = panel.AddRect(name, 0f, index * Height + 8f, 1136f, Height);
        title = place.AddText("Title", "", MenuRows.Lettering, Margin, 0f, ControlX - Margin - 12f, Height).InTheirLanguage(key);
        remark = place.AddText("Remark", "", Lettering.Note, Margin, 34f, ControlX - Margin - 12f, 18f, colour: Look.Ash);
        if (index > 0) MenuRows.AddLine(place, 0f, 0f, 1136f);
    }

    /// <summary>A line below the title; the title moves up to make room for it.</summary>
    public string Remark
    {
        set
        {
            remark.Text = value;
            title.Rect.Place(Margin, value.Length > 0 ? 8f : 0f, ControlX - Margin - 12f, value.Length > 0 ? 26f : Height);
        }
    }

    public Segments AddSegments(string name, int options) => place.AddSegments(name, new string[options], ControlX, (Height - 44f) / 2f);

    public Slider AddSlider(string name) => place.AddSlider(name, 0f, 100f, ControlX, (Height - 24f) / 2f);

    public Carousel AddCarousel(string name)
    {
        var carousel = MenuRows.AddCarousel(place, name, "", null, ControlX, (Height - MenuRows.Height) / 2f, 264f);
        carousel.ValueWidth = 264f;
        return carousel;
    }
}
