/*
 * Runs a match step by step, records its sound into one stereo buffer and saves that as a wave
 * file. Each step yields exactly one slice of sound, which keeps the sound aligned with the
 * seconds printed for kicks and for the referee's deeds. Steps before --from are played and
 * recorded too, but their sound is dropped.
 */
using System.Globalization;
using System.Numerics;
using Whistlemark.App;
using Whistlemark.Engine.Audio;
using Whistlemark.Match;
using Whistlemark.Players;

namespace Whistlemark.Bench.Matches;

/// <summary>Saves what a match sounds like, and tells at which second the referee did what.</summary>
internal static class MatchSound
{
    /// <summary>
    /// Sample frames in one game step; a stereo frame takes two floats, hence the factor 2 in the
    /// buffers.
    /// </summary>
    private const int StepFrames = AudioClip.Rate / 60;

    public static int Run(Arguments arguments)
    {
        if (arguments[0] is not { } file) return 2;
        AudioOutput.OpenForRecording();
        SoundSettings.Apply();
        Runtime.Start(seed: (ulong)arguments.Number("seed", 1));
        SceneCatalogue.Register();
        MatchDay.Prepare(arguments);
        if (!SceneManager.Load("Divere")) return 1;
        Runtime.Step();
        Look(arguments.Text("camera", "shoulder"));

        int from = (int)arguments.Number("from", 0) * 60, steps = (int)arguments.Number("seconds", 60) * 60;
        // Seconds count from the start of the saved sound, so what happens during the lead-in is
        // printed with a negative time.
        var referee = new ScriptedReferee(what => Tell(GameTime.RealNow - from / 60.0, what), goalless: false);
        referee.Enter();
        var players = SceneManager.FindAll<AIDivereKick>();
        var heard = new float[steps * StepFrames * 2];
        // The lead-in overwrites this one slice again and again, so the output moves on with the
        // game without filling the file.
        var unheard = new float[StepFrames * 2];
        for (int step = 0; step < from + steps; step++)
        {
            Runtime.Step();
            referee.Act();
            foreach (var player in players)
            {
                if (player.LastKickTime != GameTime.Now) continue;
                float away = Vector3.Distance(player.Transform.Position, AudioListener.Current!.Transform.Position);
                Tell(GameTime.RealNow - from / 60.0, $"kick, {away:F0} m away");
            }

            // The first kept step fills the buffer from 0, and the one two steps later from 4 *
            // StepFrames.
            AudioOutput.Record(step < from ? unheard : heard.AsSpan((step - from) * StepFrames * 2, StepFrames * 2));
        }

        WaveFile.Save(file, heard, channels: 2);
        AudioOutput.Close();
        return 0;
    }

    /// <summary>
    /// A name that isn't listed falls back to the third-person view, the default shoulder among
    /// them.
    /// </summary>
    internal static void Look(string camera) => SceneManager.Find<CameraSwitcher>()!.SetMode(camera switch
    {
        "first" => CameraMode.FirstPerson,
        "television" => CameraMode.BroadcastTV,
        _ => CameraMode.ThirdPerson,
    });

    private static void Tell(double second, string what) => Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{second,7:F2}  {what}"));
}
