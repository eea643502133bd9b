using Whistlemark.Engine.Input;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Refereeing;
using Whistlemark.TeamAI;
using Whistlemark.Widgets;

namespace Whistlemark.Scenes.Divere;

/// <summary>What the teams want of the referee, at the left edge of his screen.</summary>
internal static class TeamScreensPart
{
    public static void Build(TeamAIManager teams, FourthOfficialPanelController official, MatchHud hud)
    {
        var substitutes = Add("FourthOfficialBenchPanel", "team_let_on", MatchHud.AboveTheDesk, Icon.Substitution, Key.U, PadButton.DpadRight);
        // They come in from the touchline.
        var entrance = substitutes.Get<Entrance>()!;
        (entrance.Slide, entrance.Rise, entrance.InSeconds, entrance.OutSeconds) = (-400f, 0f, 0.35f, 0.3f);
        new SceneObject("Team requests").Add(new TeamRequests
        {
            teams = teams,
            IsOfficialAsking = () => official.IsPanelOpen,
            LetOn = substitutes,
            WaveOff = Add("WaveOffButton", "team_wave_off", MatchHud.AboveTheDesk + 56f, Icon.Talk, Key.K, PadButton.DpadLeft),
        });

        Button Add(string name, string text, float y, Icon icon, Key key, PadButton pad)
        {
            var button = hud.Canvas.Transform.AddButton(name, "", 24f, y, 304f, 48f, icon, corner: Corner.BottomLeft).InTheirLanguage(text);
            button.Owner.Add(new Entrance());
            (button.Shortcut, button.PadShortcut, button.Focusable) = (key, pad, false);
            button.Owner.SetActive(false);
            return button;
        }
    }
}
