using System.Numerics;
using Ringwise;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.UI;
using Button = Whistlemark.Engine.UI.Button;

namespace Whistlemark.Match;

/// <summary>
/// The referee's quick menu: a ring of what he can do right now, and a second ring for what is needed rarely.
/// </summary>
public sealed partial class MiniRadialMenu : Component
{
    private RectTransform? menuRect;
    private RectTransform? secondMenuRect;
    private Sequence? bindRoutine;
    private PageTransition pendingTransition;
    private Vector2 lastMenuScreenPosition;

    private enum PageTransition
    {
        None = 0,
        OpenMain = 1,
        OpenSecond = 2,
    }

    public CircleSelector? radialMenu { get; set; }
    public CircleSelector? secondRadialMenu { get; set; }
    public Button? openMenuButton { get; set; }
    public RectTransform? openMenuButtonRect { get; set; }
    public Canvas? rootCanvas { get; set; }
    public bool openInScreenCenter { get; set; } = true;
    public bool openAtButtonCenter { get; set; } = true;
    public bool openAtPointerWhenNoButton { get; set; } = true;
    public Key keyboardOpenKey { get; set; }
    public bool forceFlatUprightMenu { get; set; } = true;
    public float forcedZRotation { get; set; }
    public bool forceNoTilt { get; set; } = true;
    public bool forceNoButtonRotation { get; set; } = true;
    public float openDebounceSeconds { get; set; } = 0.12f;
    public float hideAfterSelectionDelay { get; set; } = 1f;
    public bool useUnscaledTimeForHideDelay { get; set; } = true;

    public void OpenMenu()
    {
        TryShowMenuTutorial();
        if (!radialMenu.IsAlive())
        {
            Log.Warn("MiniRadialMenu: CircleSelector reference is missing.", this);
            return;
        }

        bool secondShows = secondRadialMenu.IsAlive() && secondRadialMenu.Owner.ActiveSelf;
        if (radialMenu.IsOpened && radialMenu.Owner.ActiveInHierarchy && !secondShows) return;
        pendingTransition = PageTransition.None;
        secondRadialMenu.OrNone()?.CloseImmediately();
        radialMenu.Enabled = true;
        ApplyVisualOverrides(radialMenu);
        radialMenu.Warmup();
        if (ShouldAutoBindAnyRuntimeButtons()) TryBindRuntimeButtons();
        radialMenu.Owner.SetActive(true);
        lastMenuScreenPosition = ResolveOpenPosition();
        radialMenu.Open(lastMenuScreenPosition);
        SnapMenuToCanvas(menuRect, lastMenuScreenPosition);
    }

    public void CloseMenu()
    {
        pendingTransition = PageTransition.None;
        if (secondRadialMenu.IsAlive() && secondRadialMenu.Owner.ActiveSelf) secondRadialMenu.Close();
        else radialMenu.OrNone()?.Close();
    }

    public void CloseAllSelectors()
    {
        pendingTransition = PageTransition.None;
        radialMenu.OrNone()?.CloseImmediately();
        secondRadialMenu.OrNone()?.CloseImmediately();
    }

    public void ResetToMainSelector()
    {
        pendingTransition = PageTransition.None;
        secondRadialMenu.OrNone()?.CloseImmediately();
        radialMenu.OrNone()?.ResetInteractionState();
    }

    public void OpenMoreOptionsSelector() => SwitchTo(PageTransition.OpenSecond);

    public void OpenMainSelector() => SwitchTo(PageTransition.OpenMain);

    protected override void OnCreate()
    {
        radialMenu ??= Owner.GetInChildren<CircleSelector>(includeInactive: true);
        menuRect = radialMenu?.Transform as RectTransform;
        secondMenuRect = secondRadialMenu?.Transform as RectTransform;
        openMenuButtonRect ??= openMenuButton?.Rect;
        rootCanvas ??= (openMenuButton as Component ?? radialMenu)?.Owner.GetInParents<Canvas>(includeInactive: true);
        if (radialMenu is not null)
        {
            ApplyVisualOverrides(radialMenu);
            radialMenu.Warmup();
        }

        if (secondRadialMenu is not null)
        {
            ApplyVisualOverrides(secondRadialMenu);
            secondRadialMenu.Warmup();
            secondRadialMenu.ResetInteractionState();
            secondRadialMenu.Owner.SetActive(false);
        }

        ResolveMenuTutorialReferences();
        if (hideMenuTutorialOnStart) menuTutorialCanvas?.SetActive(false);
    }

    protected override void OnEnable()
    {
        openMenuButton?.Click.AddOnce(OpenMenu);
        menuTutorialCloseButton?.Click.AddOnce(CloseMenuTutorial);
        Listen(radialMenu, OnMainSelectorClosed);
        Listen(secondRadialMenu, OnSecondSelectorClosed);
        if (ShouldAutoBindAnyRuntimeButtons() && bindRoutine is null) bindRoutine = StartSequence(BindRuntimeButtonsWhenReady());

        void Listen(CircleSelector? page, Action whenClosed)
        {
            if (page is null) return;
            page.Closed -= whenClosed;
            page.Closed += whenClosed;
            ApplyVisualOverrides(page);
            page.Warmup();
        }
    }

    protected override void OnDisable()
    {
        openMenuButton?.Click.Remove(OpenMenu);
        menuTutorialCloseButton?.Click.Remove(CloseMenuTutorial);
        if (radialMenu is not null) radialMenu.Closed -= OnMainSelectorClosed;
        if (secondRadialMenu is not null) secondRadialMenu.Closed -= OnSecondSelectorClosed;
        StopSequence(bindRoutine);
        bindRoutine = null;
    }

    protected override void OnUpdate()
    {
        if (UserInput.Pressed(keyboardOpenKey) || UserInput.Pressed(padOpenButton)) OpenByKey();
        AimAndConfirm();
    }

    private void ApplyVisualOverrides(CircleSelector selector)
    {
        if (forceNoTilt) selector.tiltTowardsMouse = false;
        if (forceNoButtonRotation) selector.rotateButtons = false;
        if (forceFlatUprightMenu) selector.zRotation = forcedZRotation;
        selector.closeOnSelection = selector.deactivateObjectAfterCloseDelay = true;
        selector.useCloseDelay = hideAfterSelectionDelay > 0f;
        selector.useUnscaledTimeForCloseDelay = useUnscaledTimeForHideDelay;
        selector.closeDelaySeconds = MathF.Max(0f, hideAfterSelectionDelay);
        selector.minOpenIntervalSeconds = MathF.Max(0f, openDebounceSeconds);
    }

    private void SwitchTo(PageTransition page)
    {
        if (radialMenu.IsAlive() && secondRadialMenu.IsAlive()) pendingTransition = page;
    }

    private void OnMainSelectorClosed() => Follow(PageTransition.OpenSecond, secondRadialMenu, secondMenuRect, radialMenu);

    private void OnSecondSelectorClosed() => Follow(PageTransition.OpenMain, radialMenu, menuRect, secondRadialMenu);

    /// <summary>After a page has closed, the other one opens where that was what the player chose.</summary>
    private void Follow(PageTransition awaited, CircleSelector? next, RectTransform? nextRect, CircleSelector? closed)
    {
        var chosen = pendingTransition;
        pendingTransition = PageTransition.None;
        if (!next.IsAlive()) return;
        if (chosen == awaited) StartSequence(OpenNextFrame(next, nextRect, closed));
        else
        {
            next.CloseImmediately();
            CloseMenuTutorial();
        }
    }

    private IEnumerator<Wait> OpenNextFrame(CircleSelector page, RectTransform? rect, CircleSelector? other)
    {
        yield return Wait.Frame;
        other.OrNone()?.CloseImmediately();
        ApplyVisualOverrides(page);
        page.Owner.SetActive(true);
        page.Warmup();
        TryBindRuntimeButtons();
        page.Open(lastMenuScreenPosition);
        SnapMenuToCanvas(rect, lastMenuScreenPosition);
    }
}
