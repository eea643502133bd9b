/*
 * Drives buttons, sliders, dialogs and scrolling through scripted or directly fed input, and
 * compares what was chosen with what the player meant. Run starts the runtime, builds the screen
 * as a scene and plays a script, one script step before each frame. Buttons made by Add write
 * their names to a shared list in the order they are clicked, and most tests compare that list.
 * Tests that need several events within one frame feed them to UserInput and step the runtime
 * themselves.
 */
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.UI;

namespace Whistlemark.Engine.Tests.UI;

/// <summary>A small screen, operated by the same input that people give, and what it did.</summary>
public sealed class ScreenInputTests
{
    /// <summary>
    /// The test framework makes a new instance for each case, so the list starts empty every time.
    /// </summary>
    private readonly List<string> done = [];

    /// <summary>
    /// Focus starts on A, with B to its right and C below. A stick that trembles between -0.52 and
    /// -0.48 counts as one push, hence C. Slow needs 0.5 seconds, whether by pointer or by its key
    /// G, so 0.3 or a tap gives nothing. A drag that ends away from B doesn't click it.
    /// </summary>
    [Theory]
    [InlineData("click:B", "B")]
    [InlineData("click:Locked", "")]
    [InlineData("click:Shielded", "")]
    [InlineData("key:Enter", "A")]
    [InlineData("key:Right; key:Enter", "B")]
    [InlineData("key:Down; key:Enter", "C")]
    [InlineData("key:Down; key:Up; key:Enter", "A")]
    [InlineData("pad:DpadRight; pad:South", "B")]
    [InlineData("stick:LeftY,-1; wait:0.1; stick:LeftY,0; pad:South", "C")]
    [InlineData("stick:LeftY,-0.52; stick:LeftY,-0.48; stick:LeftY,-0.52; stick:LeftY,0; pad:South", "C")]
    [InlineData("hover:C; key:Enter", "C")]
    [InlineData("hold:Slow,0.3", "")]
    [InlineData("hold:Slow,0.7", "Slow")]
    [InlineData("key:G; wait:1", "")]
    [InlineData("key:G,0.7", "Slow")]
    [InlineData("key:F", "C")]
    [InlineData("key:Escape", "back")]
    [InlineData("key:E; key:Q", "tab 1 tab -1")]
    [InlineData("drag:B,0,-300", "")]
    public void The_player_gets_what_he_asks_for(string script, string expected)
    {
        Run(BuildScreen, script);
        Assert.Equal(expected, string.Join(' ', done));
    }

    /// <summary>
    /// Within 0.6 seconds the steps fall at 0, 0.35, 0.44 and 0.53, and the next would come at
    /// 0.62. Four steps of 5 make 20.
    /// </summary>
    [Fact]
    public void A_held_arrow_waits_and_then_repeats()
    {
        Slider slider = null!;
        Run(() => slider = BuildSlider(), "key:Right,0.6");
        // At once, after 350 ms, and then every 90 ms.
        Assert.Equal(20f, slider.Value);
    }

    [Fact]
    public void Every_quick_tap_counts_even_when_a_slow_computer_sees_it_only_once_it_is_over()
    {
        Slider slider = null!;
        Run(() => slider = BuildSlider(), "wait:0.1");
        for (int tap = 0; tap < 3; tap++)
        {
            // Press and release both arrive before the frame, so the key is already up when the
            // frame runs. Only the queued events can tell of the tap: three taps of 5 make 15.
            UserInput.Feed(InputEvent.Of(Key.Right, true));
            UserInput.Feed(InputEvent.Of(Key.Right, false));
            Runtime.Step();
        }

        Assert.Equal(15f, slider.Value);
    }

    [Fact]
    public void A_dialog_takes_the_focus_and_gives_it_back()
    {
        Run(() =>
        {
            BuildScreen();
            var dialog = Canvas.Create("Dialog", order: 1).Transform.AddRect("Box", 0, 0, 300, 100, Corner.Centre);
            dialog.Add(new FocusArea { Modal = true });
            Add(dialog, "Yes", 0, 0).Click.Wire(() => dialog.Owner.SetActive(false));
            // The dialog is hidden only after its area and button are in place, so that it is
            // complete when B shows it.
            dialog.Owner.SetActive(false);
            // The canvas from BuildScreen was created first, hence root 0. Add has already wired
            // the recording of B's name, and this second handler joins it.
            SceneManager.BuildingOrActive.Roots[0].Get<Canvas>()!.Owner.Descendant("B")!.Get<Button>()!.Click.Wire(() => dialog.Owner.SetActive(true));
        }, "key:Right; key:Enter; click:C; wait:0.4; key:Enter; key:Enter; wait:0.4; key:Enter");
        // B opens the dialog; C can't be reached; Yes closes it; the focus is at B again, where a double press doesn't follow it.
        Assert.Equal("B Yes B", string.Join(' ', done));
    }

    /// <summary>
    /// Presses that follow the opening one at once are swallowed, however many there are, and a
    /// quarter of a second is long enough for them to count again. On the page itself two quick
    /// presses both count, which gives Yes twice.
    /// </summary>
    [Theory]
    [InlineData("click:B; click:Yes; wait:0.4; click:Yes; click:Yes")]
    [InlineData("key:Right; key:Enter; key:Enter; wait:0.4; key:Enter; key:Enter")]
    [InlineData("pad:DpadRight; pad:South; pad:South; wait:0.4; pad:South; pad:South")]
    [InlineData("pad:DpadRight; pad:South; pad:South; pad:South; pad:South; wait:0.4; pad:South; pad:South")]
    [InlineData("pad:DpadRight; pad:South; wait:0.25; pad:South; pad:South")]
    public void A_double_click_or_press_chooses_nothing_on_the_page_that_it_opens(string script)
    {
        Run(() =>
        {
            BuildScreen();
            var dialog = Canvas.Create("Dialog", order: 1).AddFrame();
            dialog.Add(new FocusArea { Modal = true });
            // Yes has the same place as B, so that the second half of a double click really lands
            // on it.
            Add(dialog, "Yes", 400, 100);
            dialog.Owner.SetActive(false);
            SceneManager.BuildingOrActive.Roots[0].Get<Canvas>()!.Owner.Descendant("B")!.Get<Button>()!.Click.Wire(() => dialog.Owner.SetActive(true));
        }, script);
        Assert.Equal("B Yes Yes", string.Join(' ', done));
    }

    /// <summary>Its first button was dark for one picture.</summary>
    [Fact]
    public void What_a_key_opens_has_its_highlight_at_once()
    {
        Run(() =>
        {
            BuildScreen();
            var dialog = Canvas.Create("Dialog", order: 1).AddFrame();
            dialog.Add(new FocusArea { Modal = true });
            Add(dialog, "Yes", 0, 0);
            dialog.Owner.SetActive(false);
            SceneManager.BuildingOrActive.Roots[0].Get<Canvas>()!.Owner.Descendant("C")!.Get<Button>()!.Click.Wire(() => dialog.Owner.SetActive(true));
        }, "wait:0.1");
        // C's shortcut opens the dialog, and just one frame follows. The focus must therefore move
        // within the frame that handles the key.
        UserInput.Feed(InputEvent.Of(Key.F, true));
        Runtime.Step();
        Assert.Equal("Yes", Focus.Current?.Name);
    }

    [Fact]
    public void A_scrolled_row_is_brought_into_view_by_the_focus_and_hidden_rows_cannot_be_clicked()
    {
        ScrollView view = null!;
        Run(() =>
        {
            var frame = Canvas.Create("Canvas").AddFrame();
            frame.Add(new FocusArea());
            var window = frame.AddRect("Window", 100, 100, 300, 100);
            view = window.Add(new ScrollView());
            view.Content = window.AddRect("Content", 0, 0, 300, 250);
            // The window is 100 high and the rows lie 50 apart, so only Row0 and Row1 show at
            // first and the click on Row3 hits nothing. Three steps down from Row0 focus Row3,
            // whose lower edge is at 150 + 48 = 198; bringing it into view takes an offset of 198
            // - 100 = 98.
            for (int i = 0; i < 5; i++) Add(view.Content, $"Row{i}", 0, i * 50);
        }, "click:Row3; key:Down; key:Down; key:Down; key:Enter");
        Assert.Equal("Row3", string.Join(' ', done));
        Assert.Equal(98f, view.Offset, 1);
    }

    [Fact]
    public void What_comes_up_in_play_leaves_the_keys_to_the_dialog_above_it()
    {
        Run(() =>
        {
            var dialog = Canvas.Create("Dialog", order: 1).AddFrame();
            dialog.Add(new FocusArea { Modal = true });
            Add(dialog, "Yes", 0, 0);
            // The panel is built after the dialog but has no raised order. Coming later must not
            // win it the focus, so Enter still presses Yes.
            var panel = Canvas.Create("Play").AddFrame();
            panel.Add(new FocusArea { InPlay = true, LeavesConfirm = true });
            Add(panel, "Late", 300, 0);
        }, "wait:0.5; key:Enter");
        Assert.Equal("Yes", string.Join(' ', done));
    }

    [Fact]
    public void Who_loses_his_gamepad_with_a_button_down_sees_the_keys()
    {
        Run(BuildScreen, "wait:0.1");
        UserInput.Feed(InputEvent.Of(PadButton.South, true));
        Runtime.Step();
        // The device changes while the button is down. The release that follows comes from the
        // gamepad, yet it must not make the gamepad the last device again.
        UserInput.LastDevice = InputDevice.Keyboard;
        UserInput.Feed(InputEvent.Of(PadButton.South, false));
        Runtime.Step();
        Assert.Equal(InputDevice.Keyboard, UserInput.LastDevice);
    }

    /// <summary>
    /// Builds the screen that the scripts refer to: A and B side by side, C under A and Slow under
    /// B. Their places decide where the arrows lead, so moving one changes the expected results.
    /// </summary>
    private void BuildScreen()
    {
        var frame = Canvas.Create("Canvas").AddFrame();
        var area = frame.Add(new FocusArea());
        area.Back.Wire(() => done.Add("back"));
        area.TabChanged += by => done.Add($"tab {by}");
        Add(frame, "A", 100, 100);
        Add(frame, "B", 400, 100);
        Add(frame, "C", 100, 300).Shortcut = Key.F;
        var slow = Add(frame, "Slow", 400, 400);
        (slow.HoldSeconds, slow.Shortcut) = (0.5f, Key.G);
        Add(frame, "Locked", 800, 500).Interactable = false;
        Add(frame, "Shielded", 800, 300);
        // The shield covers 700 to 1000 across and 290 to 370 down, and so the whole of Shielded.
        // It is added later, lies on top and takes the pointer.
        frame.AddRect("Shield", 700, 290, 300, 80).Add(new Image { BlocksPointer = true });
    }

    private static Slider BuildSlider()
    {
        var frame = Canvas.Create("Canvas").AddFrame();
        frame.Add(new FocusArea());
        return frame.AddRect("Slider", 100, 100, 400, 24).Add(new Slider { Max = 100, Step = 5 });
    }

    /// <summary>
    /// The name is recorded by the first handler wired. What a test wires afterwards, such as
    /// opening a dialog, comes on top of the record and doesn't replace it.
    /// </summary>
    private Button Add(Transform parent, string name, float x, float y)
    {
        var button = parent.AddRect(name, x, y, 200, 48).Add(new Button());
        button.Click.Wire(() => done.Add(name));
        return button;
    }

    /// <summary>
    /// The build runs as a scene's own builder, which lets it find the scene under construction
    /// through BuildingOrActive.
    /// </summary>
    private static void Run(Action build, string script)
    {
        Runtime.Start(seed: 1);
        SceneManager.Register(new SceneDefinition("Screen", _ => build()));
        SceneManager.Load("Screen");
        var player = new InputScript(script);
        while (player.Step()) Runtime.Step();
        // One frame more, so that whatever the last move set off is finished before the test
        // looks.
        Runtime.Step();
    }
}
