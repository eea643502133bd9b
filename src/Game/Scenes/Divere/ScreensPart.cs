using Whistlemark.Art.Sounds;
using Whistlemark.Dialogue;
using Whistlemark.Engine.Audio;
using Whistlemark.Match;
using Whistlemark.Refereeing;

namespace Whistlemark.Scenes.Divere;

/// <summary>The screens of the match, and the whistles that their buttons blow.</summary>
internal static class ScreensPart
{
    public static MatchHud Build(SceneObject referee, CameraSwitcher cameras)
    {
        var hud = MatchHud.Build();
        hud.Menu.option6Event.Wire(cameras.UI_SwitchCamera);

        var whistle = new SceneObject("Whistle", referee.Transform).Add(new AudioSource());
        var whistles = whistle.Owner.Add(new MatchWhistles
        {
            whistleSound2 = whistle, kickOffWhistle = GameSounds.WhistleKickOff, halfTimeWhistle = GameSounds.WhistleHalfTime,
        });
        hud.KickOff.Click.Wire(whistles.UI_Match_StartMatch);
        hud.HalfTime.Click.Wire(whistles.UI_Match_WhistleFirstHalfFinished);
        whistle.Clip = GameSounds.WhistleFullTime;
        hud.Result.finalWhistle = whistle;
        referee.Add<RefereeManagementStats>();
        return hud;
    }
}
