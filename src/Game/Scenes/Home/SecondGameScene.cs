using Whistlemark.App;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Storage;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Scenes.Home;

/// <summary>What a second game shows while the first one has the career. It goes on by itself when that one is closed.</summary>
public static class SecondGameScene
{
    public static readonly SceneDefinition Definition = new("SecondGame", static _ => Build());

    private static void Build()
    {
        var canvas = Canvas.Create("SecondGameCanvas");
        Backdrop.AddTo(canvas);
        var frame = canvas.AddFrame();
        var page = frame.AddPage("Notice", 340f, 220f, 600f, 260f);
        page.AddText("Title", "", Lettering.Heading, 36f, 46f, 528f, 36f).InTheirLanguage("second_game_title", capitals: true);
        page.AddParagraph("Text", "", Lettering.Body, 36f, 92f, 528f, 72f).InTheirLanguage("second_game_text");
        var quit = page.AddButton("QuitButton", "", 36f, 180f, 528f, icon: Icon.Door).InTheirLanguage("quit_game");
        quit.Click.Wire(Runtime.Quit);
        frame.Add(new FocusArea { First = quit });
        LocalizedHints.AddTo(frame, ("Enter", PadButton.South, "hint_choose"));
        canvas.Owner.Add(new Turn());
    }

    /// <summary>Waits for its turn.</summary>
    private sealed class Turn : Component
    {
        protected override void OnCreate() => StartSequence(WaitForIt());

        private static IEnumerator<Wait> WaitForIt()
        {
            do yield return Wait.RealSeconds(1f);
            while (!DataFolder.TryClaim());

            // The other one may have changed them.
            Settings.Reload();
            PlayerLanguage.Restore();
            SceneManager.Load(SceneNumbers.Home);
        }
    }
}
