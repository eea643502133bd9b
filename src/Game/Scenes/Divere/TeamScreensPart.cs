using Whistlemark.Engine.Input;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Refereeing;
using Whistlemark.TeamAI;
using Whistlemark.Widgets;

namespace Whistlemark.Scenes.Divere;

/// <summary>What the teams want of the referee, at the left edge of his screen.</summary>
internal static class TeamScreensPart
{
    /// <summary>Substitutes may wait for long: over the stands their button hides nobody who plays. The review's tag has room above it.</summary>
    private const float BelowTheScore = 160f;

    public static void Build(TeamAIManager teams, FourthOfficialPanelController official, MatchHud hud)
    {
        var substitutes = Add("FourthOfficialBenchPanel", "team_let_on", Icon.Substitution, Key.U, PadButton.LeftShoulder, BelowTheScore, Corner.TopLeft);
        // They come in from the touchline.
        var entrance = substitutes.Get<Entrance>()!;
        (entrance.Slide, entrance.Rise, entrance.InSeconds, entrance.OutSeconds) = (-400f, 0f, 0.35f, 0.3f);
        new SceneObject("Team requests").Add(new TeamRequests
        {
            teams = teams,
            IsOfficialAsking = () => official.IsPanelOpen,
            LetOn = substitutes,
            WaveOff = Add("WaveOffButton", "team_wave_off", Icon.Talk, Key.K, PadButton.LeftShoulder, MatchHud.RowAboveTheDesk(0), Corner.BottomLeft),
        });

        Button Add(string name, string text, Icon icon, Key key, PadButton pad, float y, Corner corner)
        {
            var button = hud.Canvas.Transform.AddButton(name, "", MatchHud.Margin, y, TeamRequests.Width, 48f, icon, corner: corner).InTheirLanguage(text);
            button.Owner.Add(new Entrance());
            button.Owner.Add(new FlatWords());
            (button.Shortcut, button.PadShortcut, button.Focusable) = (key, pad, false);
            button.Owner.SetActive(false);
            return button;
        }
    }
}
