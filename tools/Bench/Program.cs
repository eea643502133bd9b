using Whistlemark.Bench;
using Whistlemark.Bench.Benchmarks;
using Whistlemark.Bench.Content;
using Whistlemark.Bench.Matches;
using Whistlemark.Bench.Season;
using Whistlemark.Bench.Tactics;

var verbs = new Verb[]
{
    new("shot", "SCENE FILE.png [--at SECONDS] [--size WxH] [--quality low|medium|high] [--frames N --every SECONDS] [--view \"CAMERA; x,y,z>x,y,z@DEGREES\"] [--language CODE] [--settle REAL SECONDS] [--kits looks at the kits before the match] (a match: " + MatchDay.Help + ") [--do \"click:Name; key:F; wait:0.5\"] [--set \"TYPE.value=1; ...\"] [--ball \"x,y,z>x,y,z\" puts the ball somewhere with a speed] [--then \"...\" after that] [--each \"...\" between frames]  a picture of any scene, SECONDS after what was done", Shot.Run),
    new("speed", Speed.Help, Speed.Run),
    new("start", GameStart.Help, GameStart.Run),
    new("start-once", "SCRIPT  one such start, in the folder WHISTLEMARK_DATA", GameStart.PlayOnce) { IsGivenFolder = true },
    new("simulate", "[--seed N] [--matches M] [--goalless] " + MatchDay.Help + "  plays whole matches without a window and tells what happened;\n"
        + "    --halves N [--seconds N] [--tell] [--unfair] [--kicks tells whether the foot was at the ball] [--set \"TYPE.value=1; ...\"]  only counts, half after half", arguments => arguments.Has("halves") ? Simulate.Run(arguments) : WholeMatches.Run(arguments)),
    new("wild", WildReferee.Help, WildReferee.Run),
    new("veterans", VeteransRun.Help, VeteransRun.Run),
    new("tactics", "FILE.png [--seed N] [--from S] [--every S] [--frames N] [--columns N] [--award corner|penalty|free-kick|throw-in|goal-kick|loose|goal [--z Z]]  a match seen from above, with what everybody is about", TacticsSheet.Run),
    new("film", MatchFilm.Help, MatchFilm.Run),
    new("highlight", Highlights.Help, Highlights.Run),
    new("keepers", "[--shots N] [--seed N]  counts what a goalkeeper saves;\n"
        + "    --penalties N [--tell]  counts which penalties go in;\n"
        + "    FILE.png [--shots \"ASIDE,HEIGHT,SPEED; ...\"] [--every S] [--view ...]  shows how", KeeperTraining.Run),
    new("content", "  writes the schedules, tables and rosters anew from the catalogue of clubs", ContentVerb.Run),
    new("season", "[LEAGUE|worldcup|all] [--seed N]  plays competitions to their champions and prints the tables", SeasonVerb.Run),
    new("kill", "[--saves N]  kills a career in the middle of its saves, again and again, and looks what is left", KillVerb.Run),
    new("play-on", "FOLDER  referees match after match until somebody stops it", KillVerb.PlayOn) { IsGivenFolder = true },
    new("sounds", "FOLDER [NAME]  makes every sound, measures it and saves it as a file to listen to", SoundCheck.Run),
    new("listen", "FILE.wav [--from S] [--seconds N] [--seed N] [--camera first|shoulder|television] " + MatchDay.Help + "  a match as it is heard, refereed by a script", MatchSound.Run),
    new("clips", "NAME FILE.png [--side|--front|--angle N] [--from S] [--to S] [--feet]  a contact sheet of a motion, of \"A,B\" or of all;\n"
        + "    PERSON FILE.png --do \"x=5; 0.5; Soccer Tackle; 1.5\"  how a Player, Referee, Coach ... goes from one to the next;\n"
        + "    --body [--size METRES] [--ball]  with the real body", ClipSheet.Run),
    new("replays", "[--count N] [--first N] [--seed N]  damages replay files in every way and sees that each ends in an error or a replay", HostileReplays.Run),
};

var verb = Array.Find(verbs, verb => verb.Name == args.FirstOrDefault());
if (verb is not null)
{
    // Nothing that is tried here may touch the player's own career and settings.
    using var folder = verb.IsGivenFolder ? null : new CareerFolder();
    return verb.Run(new Arguments(args[1..]));
}

Console.WriteLine("./bench VERB, with one of these verbs:");
foreach (var known in verbs) Console.WriteLine($"  {known.Name} {known.Help}");
return args.Length == 0 ? 0 : 2;
