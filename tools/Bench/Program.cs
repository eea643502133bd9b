using Whistlemark.Bench;
using Whistlemark.Bench.Benchmarks;
using Whistlemark.Bench.Checks;
using Whistlemark.Bench.Content;
using Whistlemark.Bench.Matches;
using Whistlemark.Bench.Season;
using Whistlemark.Bench.Tactics;
using Whistlemark.Engine.UI;

var verbs = new Verb[]
{
    new("shot", """
        SCENE FILE.png                        a picture of any scene
        --do "click:Name; key:F; wait:0.5"    what the player does first
        --set "TYPE.value=1; ..."             changes values of the scene after that
        --ball "x,y,z>x,y,z"                  puts the ball somewhere, with a speed
        --then "..."                          what the player does then
        --at SECONDS                          how long the scene runs on before the picture
        --settle SECONDS                      real seconds for work beside the game
        --view "CAMERA; x,y,z>x,y,z@DEGREES"  from where
        --frames N --every SECONDS            several pictures on one sheet
        --each "..."                          what the player does between them
        --size WxH   --quality low|medium|high   --language CODE   --seed N
        --kits                                a match begins with the look at the kits
        """, Shot.Run),
    new("start", GameStart.Help, GameStart.Run),
    new("start-once", """
        SCRIPT                                one such start, in the folder WHISTLEMARK_DATA
        """, GameStart.PlayOnce) { IsGivenFolder = true },
    new("tour", Tour.Help, Tour.Run) { IsGivenFolder = true },
    new("shaders", ShaderCheck.Help, ShaderCheck.Run),
    new("speed", Speed.Help, Speed.Run),
    new("simulate", """
        [--matches M]                         plays whole matches without a window and tells what happened
        --halves N                            only counts, half after half
        --seconds N                           of each half
        --set "TYPE.value=1; ..."             with other values
        --kicks                               tells whether the foot was at the ball
        --unfair                              the referee guesses who touched the ball and who was fouled
        --tell                                tells what happens
        --goalless   --seed N
        """, arguments => arguments.Has("halves") ? Simulate.Run(arguments) : WholeMatches.Run(arguments)),
    new("sight", Sight.Help, Sight.Run),
    new("wild", WildReferee.Help, WildReferee.Run),
    new("mishaps", MishapsVerb.Help, MishapsVerb.Run),
    new("veterans", VeteransRun.Help, VeteransRun.Run),
    new("tactics", """
        FILE.png                              a match seen from above, with what everybody is about
        --from S --every S --frames N --columns N
        --award corner|penalty|free-kick|throw-in|goal-kick|loose|goal [--z Z]
        --seed N
        """, TacticsSheet.Run),
    new("film", MatchFilm.Help, MatchFilm.Run),
    new("highlight", Highlights.Help, Highlights.Run),
    new("keepers", """
        [--shots N]                           counts what a goalkeeper saves
        --penalties N [--tell]                counts which penalties go in
        FILE.png                              shows how he does it
        --shots "ASIDE,HEIGHT,SPEED; ..." --every S --view "..."
        --seed N
        """, KeeperTraining.Run),
    new("content", """
        (nothing more)                        writes the schedules, tables and rosters anew from the catalogue of clubs
        """, ContentVerb.Run),
    new("season", """
        [LEAGUE|worldcup|all]                 plays competitions to their champions and prints the tables
        --seed N
        """, SeasonVerb.Run),
    new("kill", """
        [--saves N]                           kills a career in the middle of its saves, again and again, and looks what is left
        """, KillVerb.Run),
    new("play-on", """
        FOLDER                                referees match after match until somebody stops it
        """, KillVerb.PlayOn) { IsGivenFolder = true },
    new("sounds", """
        FOLDER [NAME]                         makes every sound, measures it and saves it as a file to listen to
        """, SoundCheck.Run),
    new("listen", """
        FILE.wav                              a match as it is heard, refereed by a script
        --from S --seconds N                  which part of it
        --camera first|shoulder|television
        --seed N
        """, MatchSound.Run),
    new("clips", """
        NAME FILE.png                         a contact sheet of a motion, of "A,B" or of all
        PERSON FILE.png --do "x=5; 0.5; Soccer Tackle; 1.5"
                                              how a Player, Referee, Coach ... goes from one to the next
        --from S --to S                       which part of it
        --side|--front|--angle N
        --feet                                tells the speed at which no foot slides
        --body [--size METRES] [--ball]       of a single motion, with the real body
        """, ClipSheet.Run),
    new("replays", """
        [--count N]                           damages replay files in every way and sees that each ends in an error or a replay
        --first N   --seed N
        """, HostileReplays.Run),
};

var verb = Array.Find(verbs, verb => verb.Name == args.FirstOrDefault());
if (verb is not null)
{
    // Nothing that is tried here may touch the player's own career and settings.
    using var folder = verb.IsGivenFolder ? null : new CareerFolder();
    return verb.Run(new Arguments(args[1..]));
}

Console.WriteLine("./bench VERB, with one of these verbs:");
foreach (var known in verbs) Console.WriteLine($"\n{known.Name}\n{Indented(known.Help)}");
Console.WriteLine($"\nWhatever shows or plays a match also takes\n{Indented(MatchDay.Help)}");
Console.WriteLine($"\nWhat a player does is written as\n{Indented(InputScript.Help)}");
return args.Length == 0 ? 0 : 2;

static string Indented(string lines) => "    " + lines.ReplaceLineEndings("\n    ");
