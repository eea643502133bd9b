using System.Globalization;
using System.Numerics;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.Refereeing;
using Whistlemark.TeamAI;

namespace Whistlemark.Bench.Matches;

/// <summary>Counts, view by view, how much the player has seen of what he is asked about.</summary>
internal static class Sight
{
    private const float Tall = 24f;

    public const string Help = """
        [--halves N]                          how much of what he is asked the player could see, in each view:
                                              the last touch may be in the picture and yet hidden behind somebody
        --view N                              only in this one, from 0
        --seconds N   --seed N
        FILE.png                              pictures of the questions as well
        """;

    public static int Run(Arguments arguments)
    {
        if (arguments[0] is not null) GameWindow.Open("Whistlemark bench", 960, 540);
        var pictures = new List<Raylib_cs.Image>();
        Console.WriteLine("view                    ball seen   lost for   at worst   touch shown   touch seen   foul seen   spot clear   referee clear   of");
        for (int view = 0; view < 5; view++)
            if (!arguments.Has("view") || (int)arguments.Number("view", 0) == view) Count(view, arguments, pictures);
        return arguments[0] is not { } file || Raylib_cs.Raylib.ExportImage(Shot.ContactSheet([.. pictures], 4), file) ? 0 : 1;
    }

    private static void Count(int view, Arguments arguments, List<Raylib_cs.Image> pictures)
    {
        int steps = 0, ballSeen = 0, questions = 0, touchesShown = 0, touchesSeen = 0, fouls = 0, foulsSeen = 0, panels = 0, ballClear = 0, refereeClear = 0;
        string name = "";
        var losses = new List<float>();
        for (int half = 0; half < (int)arguments.Number("halves", 1); half++)
        {
            Runtime.Start((ulong)arguments.Number("seed", 1) + (ulong)half);
            if (arguments[0] is not null) AppServices.Create();
            SceneCatalogue.Register();
            MatchDay.Prepare(arguments);
            SceneManager.Load("Divere");
            Runtime.Step();
            var script = new ScriptedReferee(static _ => { }, goalless: false) { Eye = new FairEye() };
            script.Enter();
            var cameras = SceneManager.Find<CameraSwitcher>()!;
            cameras.SetMode(CameraMode.BroadcastTV);
            for (int i = 0; i < view; i++) cameras.UI_SwitchCamera();
            name = cameras.CurrentCamera!.Name;
            var eye = new PlayersEye();
            var teams = SceneManager.Find<TeamAIManager>()!;
            var ball = SceneManager.FindByTag("Ball")!.Get<RigidBody>()!;
            var referee = SceneManager.FindByTag("Referee")!.Transform;
            var spot = SceneManager.FindByName("FoulPosBall", includeInactive: true)!.Transform;
            var players = SceneManager.FindAll<AIPlayerController>();
            string[] names = ["HomeThrowButton", "CornerButton", "GoalButton", "FoulHomeButton"];
            var answers = Array.ConvertAll(names, static name => SceneManager.FindByName(name, includeInactive: true)!.Get<Button>()!);
            Vector3 velocity = default;
            bool touchShown = false, touchSeen = false, wasAsked = false;
            AIPlayerController? victim = null;
            int askedFor = 0, lostFor = 0;
            for (int step = 0; step < arguments.Number("seconds", 180) * 60f; step++)
            {
                Runtime.Step();
                eye.Act();
                script.Act();
                var camera = cameras.CurrentCamera!;
                if ((ball.Velocity - velocity).Length() > 1.5f && FindToucher(players, ball.Position) is { } toucher)
                {
                    touchShown = PlayersEye.Sees(camera, toucher.Position, 1.8f, Tall);
                    touchSeen = touchShown && !IsHidden(camera.Transform.Position, ball.Position,
                        players.ConvertAll(static player => player.Transform).Append(referee).Where(person => person != toucher));
                }

                velocity = ball.Velocity;
                if (TimerController.Instance is not { isMatchStarted: true }) continue;
                steps++;
                bool sees = PlayersEye.Sees(camera, ball.Position, 0.22f, 2.5f);
                if (sees) ballSeen++;
                // Nobody looks for it while the scorers dance, and half a second is only a high ball.
                if (!sees && teams.CelebrationPlace is null)
                {
                    lostFor++;
                }
                else
                {
                    if (lostFor > 30) losses.Add(lostFor / 60f);
                    lostFor = 0;
                }

                if (AIPlayerController.TryGetLatestConfirmedFoulParticipants(out _, out var fouled) && fouled is { IsKnockedDown: true } && fouled != victim)
                {
                    victim = fouled;
                    fouls++;
                    if (PlayersEye.Sees(camera, fouled.Transform.Position, 1f, Tall / 2f)) foulsSeen++;
                }

                if (victim is { IsKnockedDown: false }) victim = null;
                int asked = Array.FindIndex(answers, static answer => answer.CanUse);
                if (asked >= 0)
                {
                    // The picture has a second to come round.
                    if (++askedFor == 60)
                    {
                        panels++;
                        if (IsClear(camera, (asked == 3 ? spot : ball.Transform).Position)) ballClear++;
                        if (IsClear(camera, referee.Position)) refereeClear++;
                        if (arguments[0] is not null && pictures.Count < 24) pictures.Add(MatchFilm.Take(bare: false));
                    }
                }
                else askedFor = 0;

                if (asked is 0 or 1 && !wasAsked)
                {
                    questions++;
                    if (touchShown) touchesShown++;
                    if (touchSeen) touchesSeen++;
                }

                wasAsked = asked >= 0;
            }
        }

        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{name,-22}{Share(ballSeen, steps)}{losses.DefaultIfEmpty().Average(),9:F1} s{losses.DefaultIfEmpty().Max(),9:F1} s{Share(touchesShown, questions),14}{Share(touchesSeen, questions),13}{Share(foulsSeen, fouls),12}{Share(ballClear, panels),13}{Share(refereeClear, panels),16}   {questions} out, {fouls} fouls, {panels} asked"));
    }

    private static Transform? FindToucher(List<AIPlayerController> players, Vector3 ball)
    {
        var nearest = players.FindAll(static player => player.IsActiveAndEnabled).MinBy(player => Vectors.FlatDistance(player.Transform.Position, ball))?.Transform;
        return nearest is not null && Vectors.FlatDistance(nearest.Position, ball) < 2.2f ? nearest : null;
    }

    /// <summary>Somebody stands between.</summary>
    private static bool IsHidden(Vector3 eye, Vector3 place, IEnumerable<Transform> people)
    {
        var way = place - eye;
        foreach (var person in people)
        {
            if (!person.Owner.ActiveInHierarchy) continue;
            var to = person.Position - eye;
            float share = Vector3.Dot(to.Flat(), way.Flat()) / way.Flat().LengthSquared();
            if (share is <= 0.02f or >= 0.99f) continue;
            var nearest = eye + way * share;
            if (Vectors.FlatDistance(nearest, person.Position) < 0.28f && nearest.Y < person.Position.Y + 1.8f) return true;
        }

        return false;
    }

    /// <summary>Above what the desk shows.</summary>
    private static bool IsClear(Camera camera, Vector3 place) =>
        camera.WorldToViewport(place) is { Z: > 0f, X: > 0f and < 1f, Y: < 1f } seen && seen.Y > MatchHud.AboveTheDesk / 720f;

    private static string Share(int part, int all) => string.Create(CultureInfo.InvariantCulture, $"{100f * part / Math.Max(all, 1),10:F0} %");
}
