using Whistlemark.App.Notices;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Menus.Home;

/// <summary>The button of a match against others, which is still to come and says so.</summary>
public sealed class OnlineButtonHandler : Component
{
    private const string ComingSoonKey = "comingSoonKey";

    private LiveText? promise;

    public void OnOnlineButtonClick() => Notice.Show(Texts.Get("UITexts", ComingSoonKey));

    protected override void OnCreate() => Get<Button>()!.Click.Add(OnOnlineButtonClick);

    protected override void OnEnable() => promise = new LiveText("UITexts", ComingSoonKey, text => Get<ButtonFace>()!.Aside = text);

    protected override void OnDisable() => promise?.Dispose();
}
