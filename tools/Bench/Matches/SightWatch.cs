/*
 * Judges after each step what of the match the current camera shows, and adds it to a SightCount
 * that may gather several halves. Look compares the ball's velocity with that of the step before
 * to find touches, and remembers the last one until a question about it comes up. Balls, fouls and
 * questions are counted only while the match is started. Visibility comes from PlayersEye.Sees,
 * from IsHidden for people in between, and from IsClear for what the desk would cover.
 */
using System.Globalization;
using System.Numerics;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.TeamAI;

namespace Whistlemark.Bench.Matches;

/// <summary>Looks at the picture of one half and notes what of the match was in it.</summary>
internal sealed class SightWatch(CameraSwitcher cameras, SightCount count, List<Raylib_cs.Image>? pictures)
{
    /// <summary>Pixels, of 720: so tall somebody must be for his doings to be seen.</summary>
    private const float Tall = 24f;
    /// <summary>
    /// The list is handed in and shared by the halves and views of a run, so this limits the whole
    /// run and not one half.
    /// </summary>
    private const int MostPictures = 24;

    private readonly TeamAIManager teams = SceneManager.Find<TeamAIManager>()!;
    private readonly RigidBody ball = SceneManager.FindByTag("Ball")!.Get<RigidBody>()!;
    private readonly Transform referee = SceneManager.FindByTag("Referee")!.Transform;
    private readonly Transform foulSpot = Find("FoulPosBall").Transform;
    private readonly List<AIPlayerController> players = SceneManager.FindAll<AIPlayerController>();
    private readonly Button throwIn = Find("HomeThrowButton").Get<Button>()!, corner = Find("CornerButton").Get<Button>()!,
        goal = Find("GoalButton").Get<Button>()!, foul = Find("FoulHomeButton").Get<Button>()!;
    private Vector3 velocity;
    /// <summary>
    /// Kept until the next touch, because the question who touched it last comes only after the
    /// ball has gone out.
    /// </summary>
    private (bool Shown, bool Seen) touch;
    /// <summary>
    /// The fouled player already counted, so that one fall isn't counted again in each step.
    /// </summary>
    private AIPlayerController? victim;
    /// <summary>
    /// Both count steps, 60 to a second.
    /// </summary>
    private int askedFor, lostFor;

    /// <summary>After each step.</summary>
    public void Look()
    {
        var camera = cameras.CurrentCamera!;
        // Comes before the check of the timer, so that velocity keeps up with the ball even while
        // nothing is counted.
        LookForTouch(camera);
        if (TimerController.Instance is not { isMatchStarted: true }) return;
        LookForBall(camera);
        LookForFoul(camera);
        LookAtQuestion(camera);
    }

    private static SceneObject Find(string name) => SceneManager.FindByName(name, includeInactive: true)!;

    /// <summary>Whoever is at the ball when it changes its way has touched it.</summary>
    private void LookForTouch(Camera camera)
    {
        // A bounce can change the velocity as much as a foot does; it counts as a touch only if
        // somebody is near enough.
        if ((ball.Velocity - velocity).Length() > 1.5f && FindToucher() is { } toucher)
        {
            bool isShown = PlayersEye.Sees(camera, toucher.Position, 1.8f, Tall);
            // Whoever touched it is left out of those who may hide the ball, since he stands right
            // at it.
            touch = (isShown, isShown && !IsHidden(camera.Transform.Position, ball.Position,
                players.ConvertAll(static player => player.Transform).Append(referee).Where(person => person != toucher)));
        }

        velocity = ball.Velocity;
    }

    private void LookForBall(Camera camera)
    {
        bool sees = PlayersEye.Sees(camera, ball.Position, 0.22f, 2.5f);
        count.Ball.Note(sees);
        // Nobody looks for it while the scorers dance, and half a second is only a high ball.
        if (!sees && teams.CelebrationPlace is null)
        {
            lostFor++;
            return;
        }

        // Ninety steps out of the picture are noted as 1.5 seconds. A celebration ends the count
        // too, even if the ball is still out of sight.
        if (lostFor > 30) count.Losses.Add(lostFor / 60f);
        lostFor = 0;
    }

    private void LookForFoul(Camera camera)
    {
        if (AIPlayerController.TryGetLatestConfirmedFoulParticipants(out _, out var fouled) && fouled is { IsKnockedDown: true } && fouled != victim)
        {
            victim = fouled;
            // He lies, so he is taken as 1 tall and needs only half the pixels, 12 of 720.
            count.Foul.Note(PlayersEye.Sees(camera, fouled.Transform.Position, 1f, Tall / 2f));
        }

        // Once he is up again, a later foul on the same player counts anew.
        if (victim is { IsKnockedDown: false }) victim = null;
    }

    private void LookAtQuestion(Camera camera)
    {
        bool isAboutTouch = throwIn.CanUse || corner.CanUse;
        if (!isAboutTouch && !goal.CanUse && !foul.CanUse)
        {
            askedFor = 0;
            return;
        }

        askedFor++;
        // Taken in the first step of the question, before another touch could replace the one it
        // is about.
        if (askedFor == 1 && isAboutTouch)
        {
            count.TouchShown.Note(touch.Shown);
            count.TouchSeen.Note(touch.Seen);
        }

        // The picture has a second to come round.
        if (askedFor != 60) return;
        // A foul is asked about at its own spot, the other questions where the ball is now.
        count.Spot.Note(IsClear(camera, (foul.CanUse ? foulSpot : ball.Transform).Position));
        count.Referee.Note(IsClear(camera, referee.Position));
        // Without a list the count is null and the comparison false, so no picture is taken.
        if (pictures?.Count < MostPictures) pictures.Add(MatchFilm.Take(bare: false));
    }

    private Transform? FindToucher()
    {
        var nearest = players.FindAll(static player => player.IsActiveAndEnabled).MinBy(player => Vectors.FlatDistance(player.Transform.Position, ball.Position))?.Transform;
        // Only the distance over the ground counts, so a header is a touch as well. MinBy gives
        // null when nobody is active.
        return nearest is not null && Vectors.FlatDistance(nearest.Position, ball.Position) < 2.2f ? nearest : null;
    }

    /// <summary>Somebody stands between.</summary>
    private static bool IsHidden(Vector3 eye, Vector3 place, IEnumerable<Transform> people)
    {
        var way = place - eye;
        foreach (var person in people)
        {
            if (!person.Owner.ActiveInHierarchy) continue;
            var to = person.Position - eye;
            // How far along the line of sight the person stands, measured over the ground: 15 m on
            // a way of 20 m is 0.75. People right at the eye or at the place itself are passed
            // over.
            float share = Vector3.Dot(to.Flat(), way.Flat()) / way.Flat().LengthSquared();
            if (share is <= 0.02f or >= 0.99f) continue;
            var nearest = eye + way * share;
            // He hides it if the line passes within 0.28 of him and below his head. From 10 m up
            // to a ball 20 m away, the line is 2.5 m high at 15 m and clears him, but 1 m high at
            // 18 m and is blocked.
            if (Vectors.FlatDistance(nearest, person.Position) < 0.28f && nearest.Y < person.Position.Y + 1.8f) return true;
        }

        return false;
    }

    /// <summary>Above what the desk shows.</summary>
    private static bool IsClear(Camera camera, Vector3 place) =>
        camera.WorldToViewport(place) is { Z: > 0f, X: > 0f and < 1f, Y: < 1f } seen && seen.Y > MatchHud.AboveTheDesk / 720f;
}

/// <summary>What was seen in one view, and of how much.</summary>
internal sealed class SightCount
{
    public const string Heading =
        "view                    ball seen   lost for   at worst   touch shown   touch seen   foul seen   spot clear   referee clear   of";

    /// <summary>
    /// These must stay fields: Tally is a struct that changes itself, and through a property Note
    /// would count in a copy.
    /// </summary>
    public Tally Ball, TouchShown, TouchSeen, Foul, Spot, Referee;

    public string View { get; set; } = "";

    /// <summary>Seconds for which the ball was out of the picture, each time.</summary>
    public List<float> Losses { get; } = [];

    /// <summary>
    /// DefaultIfEmpty puts in a zero when the ball was never lost for long, as Average and Max
    /// would throw on an empty list.
    /// </summary>
    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"{View,-22}{Ball,12}{Losses.DefaultIfEmpty().Average(),9:F1} s{Losses.DefaultIfEmpty().Max(),9:F1} s{TouchShown,14}{TouchSeen,13}{Foul,12}{Spot,13}{Referee,16}   {TouchShown.All} out, {Foul.All} fouls, {Spot.All} asked");

    public struct Tally
    {
        private int seen;

        public int All { get; private set; }

        public void Note(bool isSeen)
        {
            All++;
            if (isSeen) seen++;
        }

        /// <summary>
        /// The divisor is at least 1, so a tally without entries prints 0 %; 3 of 4 print 75 %.
        /// </summary>
        public override readonly string ToString() => string.Create(CultureInfo.InvariantCulture, $"{100f * seen / Math.Max(All, 1):F0} %");
    }
}
