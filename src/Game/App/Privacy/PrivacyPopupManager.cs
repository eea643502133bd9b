using Whistlemark.App.Advertising;
using Whistlemark.Engine.Storage;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.App.Privacy;

/// <summary>
/// Says on the first start what happens with the player's data, and stays away once he has agreed. Later it can be
/// read again, together with whom the game has to thank.
/// </summary>
public sealed class PrivacyPopupManager : Component
{
    private const string PrivacyKey = "privacyAccepted";
    private const int OverTheMenu = 400;

    public required SceneObject popupPanel;
    public required Button acceptButton;
    public required Button privacyPolicyButton;

    /// <summary>Builds the popup; it opens by itself where nobody has agreed yet.</summary>
    public static PrivacyPopupManager Create()
    {
        var canvas = Canvas.Create("PrivacyCanvas", OverTheMenu);
        canvas.Transform.AddStretched("Dim").Add(new Image { Colour = Look.Ink900.WithOpacity(0.6f), BlocksPointer = true });
        var frame = canvas.AddFrame();
        var page = frame.AddPage("PrivacyPage", 320f, 112f, 640f, 492f);
        page.AddText("Title", "", Lettering.Heading, 36f, 46f, 568f, 32f).InTheirLanguage("privacy_title", capitals: true);
        page.AddParagraph("Text", "", Lettering.Body, 36f, 92f, 568f, 132f).InTheirLanguage("privacy_text");
        page.AddRule(36f, 232f, 568f);
        page.AddText("Credits", "", Lettering.Label, 36f, 248f, 568f, 24f).InTheirLanguage("credits_title");
        page.AddParagraph("CreditsText", "", Lettering.Note, 36f, 280f, 568f, 110f, colour: Look.Pen2).InTheirLanguage("credits_text");
        var accept = page.AddButton("AcceptPrivacy", "", 36f, 416f, 568f, icon: Icon.Tick).InTheirLanguage("privacy_accept");
        var options = page.AddButton("PrivacyOptions", "", 328f, 416f, 276f).InTheirLanguage("manage_consent");
        frame.Add(new FocusArea { Modal = true, First = accept });

        var manager = new PrivacyPopupManager { popupPanel = canvas.Owner, acceptButton = accept, privacyPolicyButton = options };
        new SceneObject("PrivacyPopup").Add(manager);
        return manager;
    }

    public void Open()
    {
        // The second button is there only for those whom the law gives a choice.
        bool hasOptions = AdsManager.I?.IsPrivacyOptionsRequired() == true;
        privacyPolicyButton.Owner.SetActive(hasOptions);
        acceptButton.Rect.Place(36f, 416f, hasOptions ? 276f : 568f, 48f);
        popupPanel.SetActive(true);
    }

    public void Accept()
    {
        Settings.Set(PrivacyKey, 1);
        Settings.Save();
        popupPanel.SetActive(false);
    }

    protected override void OnFirstFrame()
    {
        acceptButton.Click.Add(Accept);
        privacyPolicyButton.Click.Add(static () => AdsManager.I?.ShowPrivacyOptionsForm());
        popupPanel.GetInChildren<FocusArea>(includeInactive: true)!.Back.Add(Accept);
        if (Settings.Has(PrivacyKey)) popupPanel.SetActive(false);
        else Open();
    }
}
