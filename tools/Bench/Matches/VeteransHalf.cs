using System.Globalization;
using System.Numerics;
using Whistlemark.Engine.Physics;
using Whistlemark.Match;
using Whistlemark.Veterans;

namespace Whistlemark.Bench.Matches;

/// <summary>One half of the older match, from the kick-off to the scene after it.</summary>
internal sealed class VeteransHalf
{
    public const string Heading = "seed  score  passes  shots  downs  throw-ins  corners  free kicks  goal kicks  yellow  red"
        + "  touching s  longest rest  restart  kick-off  seconds  fingerprint";

    private const float Still = 0.05f;
    private const double LongestHalf = 400;

    /// <summary>Seconds that a ball may lie still in play, that a restart may take, and that may pass between a goal and the kick-off.</summary>
    private static readonly double[] patience = [20, 20, 40];

    private readonly ulong seed;
    private readonly Scene scene;
    private readonly Action<string> tell;
    private readonly ScriptedReferee whistler;
    private readonly Veterans.Referee referee;
    private readonly RigidBody ball;
    private readonly Random whim;
    private readonly HashSet<SoccerPlayer> down = [];
    private readonly Restart throwIns = new("throw-in"), corners = new("corner"), freeKicks = new("free kick"), goalKicks = new("goal kick");
    private readonly double[] longestWaits = new double[patience.Length];
    private Vector3 ballBefore;
    private int waitsFor;
    private double waitsSince;
    private int shots, falls, touching;
    private ulong mark = 14695981039346656037;

    public VeteransHalf(Arguments arguments, ulong seed)
    {
        this.seed = seed;
        tell = arguments.Has("tell") ? what => Console.WriteLine($"{GameTime.Now,7:F1} {what}") : static _ => { };
        whim = new Random((int)seed);
        Runtime.Start(seed);
        SceneCatalogue.Register();
        MatchDay.Prepare(arguments);
        SceneManager.Load("Veterans");
        Runtime.Step();
        referee = SceneManager.Find<Veterans.Referee>()!;
        ball = referee.Ball;
        scene = SceneManager.Active;
        whistler = new ScriptedReferee(Hear, goalless: false);
        whistler.Enter();
    }

    /// <summary>Every restart was taken, and nobody had to wait for the ball.</summary>
    public bool IsSound => HasEnded
        && Restarts.All(static restart => restart.IsSound)
        && longestWaits.Zip(patience).All(static wait => wait.First < wait.Second);

    public bool HasEnded { get; private set; }

    public int Passes { get; private set; }

    public string Line => string.Create(CultureInfo.InvariantCulture,
            $"{seed,4}{FirstHalfData.HomeTeamGoals,5}:{FirstHalfData.AwayTeamGoals}{Passes,8}{shots,7}{falls,7}")
        + string.Create(CultureInfo.InvariantCulture, $"{throwIns,11}{corners,9}{freeKicks,12}{goalKicks,12}")
        + string.Create(CultureInfo.InvariantCulture, $"{FirstHalfData.YellowCards.Count,8}{FirstHalfData.RedCards.Count,5}{touching / 60f,12:F1}")
        + string.Create(CultureInfo.InvariantCulture, $"{longestWaits[0],14:F1}{longestWaits[1],9:F1}{longestWaits[2],10:F1}{GameTime.Now,9:F0}  {mark:x16}");

    private IEnumerable<Restart> Restarts => [throwIns, corners, freeKicks, goalKicks];

    public void Play()
    {
        while (GameTime.Now < LongestHalf && !HasEnded) Step();
    }

    public void Step()
    {
        Runtime.Step();
        HasEnded = SceneManager.Active != scene || MatchEndManager.isMatchEnded;
        if (HasEnded) return;
        whistler.Act();
        Look();
    }

    private void Hear(string what)
    {
        tell(what);
        if (what is not ("pressed FoulHomeButton" or "pressed FoulAwayButton")) return;
        int severity = whim.Next(8);
        if (severity == 0) referee.ShowRedCard();
        else if (severity < 5) referee.ShowYellowCard();
    }

    private void Look()
    {
        foreach (var player in SoccerPlayer.All)
        {
            if (player.LastKickTime == GameTime.Now)
            {
                if (player.LastKickWasShot) shots++;
                else Passes++;
                tell($"{player.Name} {(player.LastKickWasShot ? "shoots" : "passes")}");
            }

            if (!player.IsDown) down.Remove(player);
            else if (down.Add(player)) falls++;
            mark = (mark ^ (uint)BitConverter.SingleToInt32Bits(player.Transform.Position.X)) * 1099511628211;
        }

        touching += CountTouching();
        // Who is in the middle of it when the half ends just stops.
        if (SoccerPlayer.All.Any(static player => player.isMatchFirstHalfFinished || player.isMatchSecondHalfFinished)) return;
        bool isKicked = SoccerPlayer.All.Any(static player => player.LastKickTime == GameTime.Now);
        throwIns.Watch(SoccerPlayer.All.Any(static player => player.isThrowInForHomeTeam || player.isThrowInForAwayTeam), isKicked, tell);
        corners.Watch(CornerManager.IsCornerActive, isKicked, tell);
        freeKicks.Watch(SoccerPlayer.IsFreeKickActive && !referee.FoulPanel.ActiveSelf, isKicked, tell);
        goalKicks.Watch(ball.Position == OldGround.HighGoalKick || ball.Position == OldGround.LowGoalKick, isTaken: true, tell);
        WatchWaiting();
    }

    /// <summary>Pairs of people on their feet who stand in one another.</summary>
    private static int CountTouching()
    {
        const float Body = 0.4f;
        int found = 0;
        var players = SoccerPlayer.All;
        for (int i = 0; i < players.Count; i++)
            for (int j = i + 1; j < players.Count; j++)
                if (!players[i].IsDown && !players[j].IsDown && Vector3.Distance(players[i].Transform.Position, players[j].Transform.Position) < Body) found++;
        return found;
    }

    private void WatchWaiting()
    {
        bool moves = Vector3.Distance(ball.Position, ballBefore) > Still * GameTime.Delta;
        ballBefore = ball.Position;
        bool waitsForKickOff = SoccerPlayer.All.Any(static player => player.IsReacting || !player.isMatchStarted);
        int now = waitsForKickOff ? 2 : referee.IsPlayStopped ? 1 : 0;
        if (now != waitsFor || (now == 0 && moves)) (waitsFor, waitsSince) = (now, GameTime.Now);
        longestWaits[now] = Math.Max(longestWaits[now], GameTime.Now - waitsSince);
    }

    /// <summary>How often play was to go on in one way, and how often it did.</summary>
    private sealed class Restart(string name)
    {
        private bool isOn;

        public int Given { get; private set; }

        public int Taken { get; private set; }

        /// <summary>All but one that is still being taken.</summary>
        public bool IsSound => Taken == Given - (isOn ? 1 : 0);

        public void Watch(bool isNow, bool isTaken, Action<string> tell)
        {
            if (isNow == isOn) return;
            isOn = isNow;
            if (isNow) Given++;
            else if (isTaken) Taken++;
            tell($"{name} {(isNow ? "given" : isTaken ? "taken" : "lost")}");
        }

        public override string ToString() => IsSound ? $"{Given}" : $"{Taken}/{Given}";
    }
}
