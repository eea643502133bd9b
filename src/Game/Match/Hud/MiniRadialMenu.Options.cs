using Whistlemark.Engine.UI;

namespace Whistlemark.Match;

/// <summary>The entries by their place in the ring.</summary>
public sealed partial class MiniRadialMenu
{
    public WiredEvent option1Event => Foul.action;
    public WiredEvent option2Event => Talk.action;
    public WiredEvent option3Event => Yellow.action;
    public WiredEvent option4Event => Red.action;
    public WiredEvent option5Event => Time.action;
    public WiredEvent option6Event => Camera.action;
    public WiredEvent option7Event => Medics.action;
    public WiredEvent secondSettingsEvent => Settings.action;

    public void OnOption1Selected() => Foul.ExecuteAction();

    public void OnOption2Selected() => Talk.ExecuteAction();

    public void OnOption3Selected() => Yellow.ExecuteAction();

    public void OnOption4Selected() => Red.ExecuteAction();

    public void OnOption5Selected() => Time.ExecuteAction();

    public void OnOption6Selected() => Camera.ExecuteAction();

    public void OnOption7Selected() => Medics.ExecuteAction();

    public void OnSecondSettingsSelected() => Settings.ExecuteAction();

    public void OnSecondVARSelected() => Review.ExecuteAction();

    public void OnUndoRedCardSelected() => UndoRed.ExecuteAction();

    public void OnUndoYellowCardSelected() => UndoYellow.ExecuteAction();
}
