using System.Numerics;
using Whistlemark.Bench.Season;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Refereeing;
using Whistlemark.Scenes.Divere;
using Whistlemark.Widgets;

namespace Whistlemark.Bench.Matches;

/// <summary>
/// Referees by pressing whatever key comes to mind, half after half, and looks for what must never happen: an error, a match
/// that doesn't go on, and two panels in one place.
/// </summary>
internal sealed class WildReferee
{
    public const string Help = """
        [--halves N]                          presses any key at any time, in halves, extra times and shoot-outs,
                                              and looks for stops, for panels on each other
                                              and for keys that do something else
        --tell   --seed N
        """;

    private const int MostSteps = 60 * 60 * 25, LookEvery = 7, WalkSteps = 900, PauseSteps = 300, DoublePress = 25;

    /// <summary>Canvas units by which two panels may touch.</summary>
    private const float Tolerance = 6f;

    private static readonly Key[] keys =
        [Key.Space, Key.Space, Key.Space, Key.Q, Key.E, Key.X, Key.V, Key.F, Key.R, Key.T, Key.Z, Key.J, Key.N, Key.O, Key.L, Key.G, Key.M, Key.B,
            Key.U, Key.K, Key.C, Key.Enter, Key.Escape, Key.Tab, Key.W, Key.A, Key.S, Key.D, Key.Left, Key.Right, Key.Up,
            Key.Down, Key.D1, Key.D2, Key.D3, Key.LeftControl, Key.LeftShift];

    private static readonly PadButton[] pads = [.. Enum.GetValues<PadButton>().Where(static button => button is not (PadButton.None or PadButton.Home))];

    private readonly SortedDictionary<string, (int Times, string First)> faults = new(StringComparer.Ordinal);
    private Random mind = new(0);
    private readonly Queue<(int At, InputEvent Release)> held = [];
    private readonly Dictionary<int, int> pressed = [];
    private string where = "";

    public static int Run(Arguments arguments)
    {
        int halves = (int)arguments.Number("halves", 20), seed = (int)arguments.Number("seed", 1);
        var all = new WildReferee();
        var ends = new SortedDictionary<string, int>(StringComparer.Ordinal);
        Log.Written += all.Hear;
        for (int i = 0; i < halves; i++)
        {
            using var career = new CareerFolder();
            string end = all.Play(seed + i);
            ends[end] = ends.GetValueOrDefault(end) + 1;
            if (arguments.Has("tell")) Console.WriteLine($"{all.where}: {end}");
        }

        Console.WriteLine(string.Join(", ", ends.Select(static end => $"{end.Value} {end.Key}")));
        foreach (var (fault, (times, first)) in all.faults) Console.WriteLine($"{times,5} x {fault}   (first: {first})");
        return all.faults.Count == 0 ? 0 : 1;
    }

    private string Play(int seed)
    {
        // First and second halves, and ties that are level shortly before their end.
        string options = (seed % 4) switch { 0 => "--half 1", 1 => "--half 2", 2 => "--half 3 --knockout", _ => "--half 4 --knockout" };
        where = $"seed {seed} {options}";
        held.Clear();
        pressed.Clear();
        mind = new Random(seed);
        Runtime.Start((ulong)seed);
        SceneCatalogue.Register();
        SceneManager.Register(DivereScene.Definition with { Prepare = null });
        MatchDay.Prepare(new Arguments(options.Split(' ')));
        SceneManager.Load("Divere");
        Runtime.Step();
        MatchDay.PassKitCheck();
        if (seed % 8 == 7) TimerController.Instance!.currentTime = 119.8f * 60f;
        bool hadShootout = false;
        for (int step = 0; step < MostSteps; step++)
        {
            var claimed = Act(step);
            Runtime.Step();
            if (claimed is { IsDestroyed: false } && claimed.PressedAt < GameTime.RealNow) Note($"{claimed.Name} shows a key that doesn't press it");
            hadShootout |= MatchDataTransfer.IsPenaltyShootoutActive;
            if (SceneManager.Active.Name is not "Divere" and var next) return next == "HalftimeRoom" ? "to the dressing room" : $"to {next}";
            if (MatchEndManager.isMatchEnded) return hadShootout ? "shoot-outs" : "reports";
            if (step % LookEvery == 0) Look();
            if (step % WalkSteps == 0) GoToMonitor();
            // Nor would he ever play on: half of his keys open the next page.
            if (step % PauseSteps == 0 && Standstill.IsWanted) Press(step, InputEvent.Of(Key.Escape, true), InputEvent.Of(Key.Escape, false));
        }

        string seen = string.Join(' ', Panels().Select(static panel => panel.Owner.Name)), keyHolder = Focus.Area?.Owner.Name ?? "nobody";
        Note($"it never ends, at {TimerController.Instance?.currentTime / 60f:0} min{(Standstill.IsOn ? ", standing" : "")}, keys with {keyHolder}: {seen}");
        return "without an end";
    }

    /// <summary>Presses something now and then; gives the button on whose face that key stood.</summary>
    private Button? Act(int step)
    {
        while (held.TryPeek(out var next) && next.At <= step) UserInput.Feed(held.Dequeue().Release);
        if (mind.Next(22) != 0) return null;
        bool isPad = mind.Next(3) == 0;
        int code = mind.Next(isPad ? pads.Length : keys.Length);
        // The second half of a double press chooses nothing on what the first has opened.
        int which = isPad ? -(int)pads[code] : (int)keys[code];
        bool isDouble = pressed.TryGetValue(which, out int before) && step - before < DoublePress;
        pressed[which] = step;
        bool isNew = (UserInput.LastDevice == InputDevice.Gamepad) == isPad && !IsDown(isPad, code) && !isDouble;
        var claimed = isNew ? SceneManager.FindAll<Button>().Find(button => button.CanUse && button.HasItsKey && button.Get<ButtonFace>() is not null
            && (isPad ? button.PadShortcut == pads[code] : button.Shortcut == keys[code])) : null;
        if (isPad) Press(step, InputEvent.Of(pads[code], true), InputEvent.Of(pads[code], false));
        else Press(step, InputEvent.Of(keys[code], true), InputEvent.Of(keys[code], false));
        if (mind.Next(6) == 0) UserInput.Feed(InputEvent.Of(mind.Next(2) == 0 ? PadAxis.LeftX : PadAxis.LeftY, mind.Next(-1, 2)));
        if (mind.Next(6) == 0) UserInput.Feed(InputEvent.OfMouseTravel(new Vector2(mind.Next(-400, 400), 0f)));
        return claimed;
    }

    private void Press(int step, InputEvent down, InputEvent up)
    {
        UserInput.Feed(down);
        // Short enough never to leave the match by accident.
        held.Enqueue((Math.Max(step + mind.Next(1, 25), held.Count > 0 ? held.Last().At : 0), up));
    }

    private static bool IsDown(bool isPad, int code) => isPad ? UserInput.Held(pads[code]) : UserInput.Held(keys[code]);

    /// <summary>By chance nobody would ever get there.</summary>
    private static void GoToMonitor()
    {
        if (SceneManager.Find<VARFlowManager>() is { state: VARFlowManager.State.WalkingToMonitor } review)
            review.referee.Transform.Position = review.varMonitorPoint.Transform.Position;
    }

    private void Look()
    {
        var panels = Panels();
        for (int i = 0; i < panels.Count; i++)
            for (int j = i + 1; j < panels.Count; j++)
                if (Covers(panels[i], panels[j])) Note($"{panels[i].Owner.Name} and {panels[j].Owner.Name} in one place");
    }

    /// <summary>What lies flat over the play and belongs to nothing larger. Pages over everything are meant to cover it.</summary>
    private static List<RectTransform> Panels()
    {
        if (SceneManager.FindByName("GameCanvas") is not { } screen || screen.Get<Canvas>() is not { Enabled: true }) return [];
        var found = new List<RectTransform>();
        foreach (var graphic in SceneManager.FindAll<Graphic>())
        {
            if (graphic is not (Surface or ButtonFace) || !graphic.Transform.IsBelow(screen.Transform)) continue;
            if (graphic.Transform.Parent!.Owner.GetInParents<Surface>() is not null) continue;
            if (graphic.Transform is RectTransform rect && rect.Owner.GetInParents<FocusArea>() is not { Modal: true }) found.Add(rect);
        }

        return found;
    }

    private static bool Covers(RectTransform one, RectTransform other)
    {
        var apart = Vector2.Abs(one.ScreenCentre - other.ScreenCentre) / ScreenSpace.Scale;
        var room = (one.ActualSize + other.ActualSize) / 2f - new Vector2(Tolerance);
        return apart.X < room.X && apart.Y < room.Y;
    }

    private void Hear(LogLevel level, string message, object? about)
    {
        if (level == LogLevel.Error) Note(message.Split('\n')[0]);
    }

    private void Note(string fault)
    {
        var known = faults.GetValueOrDefault(fault, (0, $"{where}, {GameTime.RealNow:0} s"));
        faults[fault] = (known.Item1 + 1, known.Item2);
    }
}
