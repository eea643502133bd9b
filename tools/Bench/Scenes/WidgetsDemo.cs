using Whistlemark.Engine.Input;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Bench.Scenes;

/// <summary>Every widget on one screen, in every state: where a look is judged and a new one is tried.</summary>
internal static class WidgetsDemo
{
    public static readonly SceneDefinition Definition = new("Widgets", Build);

    private static readonly (string Name, Colour Colour)[] colours =
    [
        ("ink-900", Look.Ink900), ("ink-800", Look.Ink800), ("ink-700", Look.Ink700), ("ink-600", Look.Ink600), ("ink-line", Look.InkLine),
        ("ash", Look.Ash), ("chalk", Look.Chalk), ("paper", Look.Paper), ("paper-2", Look.Paper2),
        ("rule", Look.Rule), ("pen", Look.Pen), ("pen-2", Look.Pen2), ("flag", Look.Flag), ("card-yellow", Look.CardYellow),
        ("card-red", Look.CardRed), ("review", Look.Review), ("good", Look.Good), ("bad", Look.Bad),
    ];

    private static readonly Icon[] icons =
    [
        Icon.Whistle, Icon.Flag, Icon.Notebook, Icon.Watch, Icon.Coin, Icon.Talk, Icon.Authority, Icon.Respect, Icon.Speed, Icon.Vision, Icon.Energy,
        Icon.Envelope, Icon.Lock, Icon.Monitor, Icon.Camera, Icon.Medics, Icon.Spray, Icon.More, Icon.Ball, Icon.Cup, Icon.Globe, Icon.Settings,
        Icon.Cross, Icon.Tick, Icon.Play, Icon.Door, Icon.Warning, Icon.Net,
    ];

    private static void Build(Scene scene)
    {
        var canvas = Canvas.Create("WidgetsCanvas", keepsPicture: true);
        canvas.Transform.AddStretched("Backdrop").Add(new Image { Colour = Look.Ink900 });
        var frame = canvas.AddFrame();
        frame.Add(new FocusArea());
        AddColours(frame);
        AddInkWidgets(frame.AddInkPanel("Ink", 40f, 212f, 588f, 224f));
        AddPaperWidgets(frame.AddPage("Paper", 652f, 212f, 588f, 224f));
        for (int i = 0; i < icons.Length; i++)
            frame.AddIcon($"Icon{i}", icons[i], 40f + i % 14 * 86f + 25f, 456f + i / 14 * 49f, 32f);
        AddLettering(frame);
    }

    private static void AddColours(RectTransform frame)
    {
        for (int i = 0; i < colours.Length; i++)
        {
            float x = 40f + i % 9 * 134.4f, y = 24f + i / 9 * 90f;
            var (name, colour) = colours[i];
            frame.AddRect(name, x, y, 126f, 46f).Add(new Image { Sprite = Boxes.Round4, Colour = colour });
            frame.AddText("Name", name, Lettering.StrongNote, x, y + 46f, 126f, 18f);
            var (r, g, b, _) = colour.ToBytes();
            frame.AddText("Value", $"#{r:x2}{g:x2}{b:x2}", Lettering.Note, x, y + 64f, 126f, 18f, colour: Look.Ash);
        }
    }

    private static void AddInkWidgets(RectTransform ink)
    {
        var focused = ink.AddButton("Focused", "Focused", 36f, 16f, 246f, icon: Icon.Whistle);
        ink.AddButton("Normal", "Normal", 318f, 16f, 246f, icon: Icon.Whistle);
        ink.AddSegments("Segments", ["Off", "On"], 36f, 84f);
        ink.AddToggle("Toggle", "Toggle", 230f, 84f, 90f).SetQuietly(true);
        ink.AddSlider("Slider", 0f, 100f, 348f, 94f, 150f).SetQuietly(60f);
        ink.AddButton("Disabled", "Disabled", 36f, 148f, 246f, icon: Icon.Whistle).Interactable = false;
        ink.AddButton("Hold", "Hold to confirm", 318f, 148f, 246f).HoldSeconds = 0.5f;
        ink.Owner.GetInParents<FocusArea>(includeInactive: true)!.First = focused;
    }

    private static void AddPaperWidgets(RectTransform page)
    {
        page.AddButton("PaperFocused", "Focused", 36f, 38f, 246f, icon: Icon.Whistle);
        page.AddButton("PaperNormal", "Normal", 318f, 38f, 246f, icon: Icon.Notebook);
        page.AddButton("PaperDisabled", "Disabled", 36f, 100f, 246f, icon: Icon.Lock).Interactable = false;
        page.AddRect("YellowCard", 318f, 113f, 16f, 22f).Add(new CardShape { Kind = CardKind.Yellow });
        page.AddRect("RedCard", 342f, 113f, 16f, 22f).Add(new CardShape { Kind = CardKind.Red });
        page.AddRect("Hints", 366f, 112f, 40f, 24f).Add(new KeyHints { Hints = [new KeyHint("Esc", PadButton.East, "")], OnPaper = true });
        page.AddRect("Tag", 406f, 113f, 60f, 22f).Add(new Tag { Text = "Level 3" });
        page.AddRule(36f, 162f, 528f);
        page.AddSwatch("Club", Colour.Hex("#173F8A"), Look.Chalk, 36f, 171f, 18f);
        page.AddText("Row", "Rows sit on ruled lines", Lettering.Strong, 66f, 163f, 400f, 34f);
        page.AddText("Number", "26", Lettering.Number(18f), 464f, 163f, 100f, 34f, TextAlign.End);
    }

    private static void AddLettering(RectTransform frame)
    {
        frame.AddText("Display", "104", Lettering.Display, 48f, 576f, 190f, 104f);
        frame.AddText("Title", "Title 44", Lettering.Title, 243f, 621f, 170f, 48f);
        frame.AddText("Heading", "Heading 28", Lettering.Heading, 422f, 636f, 170f, 32f);
        frame.AddText("Label", "Label 20", Lettering.Label, 596f, 643f, 100f, 24f);
        frame.AddText("Button", "Button 18", Lettering.Button, 702f, 643f, 100f, 24f);
        frame.AddText("Body", "Body 16", Lettering.Body, 812f, 645f, 80f, 22f);
        frame.AddText("Note", "Note 14", Lettering.Note, 896f, 648f, 80f, 18f, colour: Look.Ash);
        frame.AddText("Numbers", "01234567", Lettering.Number(26f), 974f, 636f, 130f, 32f);
    }
}
