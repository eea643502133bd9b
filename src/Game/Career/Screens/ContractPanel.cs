/*
 * Builds the hidden dialog for leaving a season early and gives its changing parts to the
 * LeagueEndChecker. Staying and Back both lead to HideContractPanel. The two ways of leaving, the
 * status line and the canvas are stored in the season's fields, and Build itself attaches no
 * action to the leaving buttons.
 */
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Career.Screens;

/// <summary>The way out of a season that isn't over: for coins, or for a word from the sponsors.</summary>
public static class ContractPanel
{
    private const float Width = 600f, Margin = 36f;

    public static void Build(LeagueEndChecker season)
    {
        var canvas = Canvas.Create("ContractPanel", order: 15);
        canvas.Transform.AddStretched("Dim").Add(new Image { Colour = Look.Ink900.WithOpacity(0.7f), BlocksPointer = true });
        var frame = canvas.AddFrame();
        var page = frame.AddPage("Contract", 340f, 150f, Width, 420f);
        page.Add(new Entrance());
        page.AddText("Title", "", Lettering.Heading, Margin, 46f, Width - 2f * Margin, 36f).InTheirLanguage("leave_title", capitals: true);
        page.AddParagraph("Text", "", Lettering.Body, Margin, 92f, Width - 2f * Margin, 72f).InTheirLanguage("leave_text");

        var stay = page.AddButton("StayButton", "", Margin, 176f, Width - 2f * Margin, icon: Icon.Whistle).InTheirLanguage("leave_stay");
        stay.Click.Wire(season.HideContractPanel);
        season.leavePaidButton = page.AddButton("LeavePaidButton", Texts.Get("UITexts", "leave_paid"), Margin, 238f, Width - 2f * Margin, icon: Icon.Coin);
        // Leaving for coins takes half a second of holding, so that a stray press doesn't spend
        // them.
        season.leavePaidButton.HoldSeconds = 0.5f;
        // The price becomes text here, once, so terminateCost must have its value before Build
        // runs. The button must also carry a ButtonFace, or this line throws.
        season.leavePaidButton.Get<ButtonFace>()!.Aside = Texts.Get("UITexts", "currencyLabel", season.terminateCost);
        season.freeByAdButton = page.AddButton("LeaveFreeButton", "", Margin, 300f, Width - 2f * Margin, icon: Icon.Monitor).InTheirLanguage("leave_free");
        season.statusText = page.AddText("Status", "", Lettering.Strong, Margin, 362f, Width - 2f * Margin, 32f, colour: Look.Pen2);

        frame.Add(new FocusArea { Modal = true, First = stay }).Back.Wire(season.HideContractPanel);
        season.contractTerminatePanel = canvas.Owner;
        // Hidden last, once all parts are in place and the season holds the canvas.
        canvas.Owner.SetActive(false);
    }
}
