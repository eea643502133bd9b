using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Widgets;

namespace Whistlemark.Scenes.Divere;

/// <summary>What the referee sees of his own shot: how far it is charged, and where it will go.</summary>
internal static class ShotPart
{
    public static void Build(DivereComponents referee, MatchHud hud)
    {
        var panel = hud.Canvas.Transform.AddInkPanel("ShotPower", 0f, 112f, 240f, 24f, Corner.Bottom);
        var bar = panel.AddProgress("Charge", 12f, 8f, 216f);
        referee.shootSlider = panel.AddRect("Slider", 0f, 0f, 0f, 0f).Add(new Slider { Focusable = false, Interactable = false });
        panel.Owner.SetActive(false);
        hud.Canvas.Owner.Add(new ShotMeter { Referee = referee, Panel = panel.Owner, Bar = bar, Desk = hud.Desk });

        var line = new SceneObject("Shot preview");
        var ribbon = line.Add(new LineRenderer { StartWidth = 0.05f, EndWidth = 0.16f, StartColour = Colour.White.WithOpacity(0.2f), EndColour = Look.Flag });
        referee.trajectoryLineRenderer = line.Add(new TrajectoryLineRenderer { trajectoryLine = ribbon });
        line.SetActive(false);
    }
}
