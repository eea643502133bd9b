/*
 * Sets up one ring menu in the middle of a dark screen and opens it at once. The pictures are
 * drawn by code from the two radii Rim and Hole, so the ring, the lines and the selector's
 * thickness stay in agreement. Buttons and the separator are made as templates under a hidden
 * parent and handed to CircleSelector, which is added last, when the page has its layers.
 */
using Ringwise;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;
using Button = Ringwise.Button;

namespace Whistlemark.Bench.Scenes;

/// <summary>A ring with all that it can do: copied segments, a cursor and lines between them, and it leans towards the pointer.</summary>
internal static class RingDemo
{
    public static readonly SceneDefinition Definition = new("Ring", static _ => Build());

    private const float Rim = 170f, Hole = 70f;
    /// <summary>
    /// The brush takes the middle of the band and its thickness: radius 120 and thickness 100 cover
    /// 70 to 170, from Hole to Rim.
    /// </summary>
    private static readonly Sprite disc = new(2f * Rim, 2f * Rim, static brush => brush.Ring(Rim, Rim, (Rim + Hole) / 2f, Rim - Hole, Colour.White));
    /// <summary>
    /// As long as the outer radius but painted over 100 of its 170, which leaves the part across
    /// the hole blank.
    /// </summary>
    private static readonly Sprite line = new(2f, Rim, static brush => brush.Box(0f, 0f, 2f, Rim - Hole, 0f, Colour.White));
    private static readonly Icon[] icons = [Icon.Whistle, Icon.Talk, Icon.Watch, Icon.Camera, Icon.Medics, Icon.Lock];

    private static void Build()
    {
        var canvas = Canvas.Create("RingCanvas");
        canvas.Transform.AddStretched("Backdrop").Add(new Image { Colour = Look.Ink900 });
        var templates = canvas.Transform.AddRect("Templates", 0f, 0f, 0f, 0f);
        // Hides the templates themselves, which would otherwise lie in a corner of the screen.
        templates.Owner.SetActive(false);
        var page = canvas.Transform.AddRect("Ring", 0f, 0f, 2f * Rim, 2f * Rim, Corner.Centre);
        page.AddStretched("Background").Add(new Image { Sprite = disc });
        page.AddStretched("Cursor").Add(new Image { Sprite = disc });
        page.AddStretched("Separators");
        page.AddStretched("Buttons");
        var separator = templates.AddRect("Line", 0f, 0f, 2f, Rim, Corner.Centre);
        // The pivot is at one end, so the line turns about the ring's centre like the hand of a
        // clock.
        separator.Pivot = new(0.5f, 0f);
        separator.Add(new Image { Sprite = line, Colour = Look.Ash });
        page.Add(new CircleSelector
        {
            Buttons = [.. icons.Select(icon => templates.AddRect("Template", 0f, 0f, 44f, 44f).Add(new Button
            {
                image = icon.At(44f), unlocked = icon != Icon.Lock,
            }))],
            separatorTemplate = separator.Owner,
            BackgroundColor = Look.Ink600,
            DisabledColor = Look.InkDisabled,
            AccentColor = Look.Chalk,
            zRotation = 0f,
            pieThickness = Hole,
            tiltTowardsMouse = true,
            tiltAmount = 40f,
            closeOnSelection = false,
        }).Open();
    }
}
