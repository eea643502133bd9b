using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.Sequences;

namespace Whistlemark.Engine.Tests.Scenes;

/// <summary>The promises of the runtime about who is called when, each as the list of calls it leaves behind.</summary>
public sealed class LifeCycleTests
{
    private static readonly List<string> calls = [];

    public LifeCycleTests() => calls.Clear();

    [Fact]
    public void A_scene_wakes_object_by_object_before_any_first_frame()
    {
        Play(static () =>
        {
            new SceneObject("a").Add<Witness>();
            new SceneObject("b").Add(new Witness { Enabled = false });
            new SceneObject("c").Add<EarlyWitness>();
        });

        Assert.Equal(
            ["a create", "a enable", "b create", "c create", "c enable", "loaded", "c first", "a first", "c update", "a update", "c after", "a after"],
            calls);
    }

    [Fact]
    public void An_object_that_starts_inactive_is_created_inside_its_first_activation()
    {
        SceneObject sleeper = null!;
        Play(() =>
        {
            sleeper = new SceneObject("a");
            sleeper.Add<Witness>();
            sleeper.SetActive(false);
        });
        Assert.Equal(["loaded"], calls);

        calls.Clear();
        sleeper.SetActive(true);
        calls.Add("activated");
        Runtime.Step();
        sleeper.SetActive(false);
        sleeper.SetActive(true);
        Assert.Equal(["a create", "a enable", "activated", "a first", "a update", "a after", "a disable", "a enable"], calls);
    }

    [Fact]
    public void What_is_added_during_a_frame_wakes_at_once_and_takes_part_in_the_next()
    {
        Play(static () => new SceneObject("a").Add(new Actor
        {
            Act = static self =>
            {
                if (GameTime.Frame > 1) return;
                new SceneObject("late").Add<Witness>();
                calls.Add("added");
            },
        }));
        Assert.Equal(["loaded", "late create", "late enable", "added"], calls);
        Runtime.Step();
        Assert.Equal(["late first", "late update", "late after"], calls[4..]);
    }

    [Fact]
    public void The_destroyed_count_as_none_after_the_frame_and_are_skipped_by_those_behind_them()
    {
        SceneObject victim = null!;
        Play(() =>
        {
            victim = new SceneObject("victim");
            new SceneObject("killer").Add(new Actor { Act = _ => victim.Destroy() });
            victim.Add<Witness>();
        });

        Assert.False(victim.IsAlive());
        Assert.Null(SceneManager.FindByName("victim"));
        Assert.Equal(["victim disable", "victim destroy"], calls[^2..]);
        var known = new HashSet<SceneObject> { victim };
        Assert.True(known.Remove(victim));
    }

    [Fact]
    public void A_component_that_throws_is_named_and_the_others_play_on()
    {
        var errors = new List<string>();
        void Note(Diagnostics.LogLevel level, string text, object? about) => errors.Add(text);
        Diagnostics.Log.Written += Note;
        Play(static () =>
        {
            new SceneObject("clumsy").Add(new Actor { Act = static _ => throw new InvalidOperationException("own goal") });
            new SceneObject("calm").Add<Witness>();
        });
        Diagnostics.Log.Written -= Note;

        Assert.Contains("calm update", calls);
        Assert.Contains(errors, static text => text.Contains("clumsy.Actor") && text.Contains("own goal"));
    }

    [Fact]
    public void A_scene_that_cannot_be_built_gives_back_the_one_before()
    {
        Play(static () => new SceneObject("home"));
        SceneManager.Register(new SceneDefinition("Broken", static _ => throw new InvalidOperationException("no pitch")));
        SceneDefinition? failed = null;
        void Note(SceneDefinition scene, Exception why) => failed = scene;
        SceneManager.LoadFailed += Note;
        SceneManager.Load("Broken");
        Runtime.Step();
        SceneManager.LoadFailed -= Note;

        Assert.Equal("Broken", failed?.Name);
        Assert.NotNull(SceneManager.FindByName("home"));
    }

    /// <summary>Also when it was itself the scene before, or there was none yet.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_scene_that_fails_to_load_anew_gives_way_to_the_first_of_all(bool wasLoadedBefore)
    {
        Runtime.Start(seed: 1);
        bool isBroken = !wasLoadedBefore;
        SceneManager.Register(new SceneDefinition("First", static _ => new SceneObject("home")) { Index = 0 });
        SceneManager.Register(new SceneDefinition("Fragile", _ =>
        {
            if (isBroken) throw new InvalidOperationException("no pitch");
        }));
        SceneManager.Load("Fragile");
        Runtime.Step();
        isBroken = true;
        SceneManager.Load("Fragile");
        Runtime.Step();
        Assert.NotNull(SceneManager.FindByName("home"));
        SceneManager.Register(new SceneDefinition("First", static _ => { }));
    }

    [Fact]
    public void Who_follows_scenes_and_fails_keeps_nobody_else_from_hearing()
    {
        static void Fail(Scene scene) => throw new InvalidOperationException("deaf");
        SceneManager.SceneLoaded += Fail;
        Play(static () => new SceneObject("a").Add<Witness>());
        SceneManager.SceneLoaded -= Fail;
        Assert.Contains("loaded", calls);
        Assert.Contains("a update", calls);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_child_that_leaves_while_it_wakes_takes_no_sibling_with_it(bool atSceneLoad)
    {
        SceneObject parent = null!;
        Play(() =>
        {
            parent = new SceneObject("parent");
            for (int i = 1; i <= 3; i++)
                new SceneObject($"c{i}", parent.Transform).Add(new Witness { OnCreated = static self => self.Transform.SetParent(null) });
            parent.SetActive(atSceneLoad);
        });
        parent.SetActive(true);
        Assert.Equal(["c1 create", "c2 create", "c3 create"], calls.Where(static call => call.EndsWith("create", StringComparison.Ordinal)));
    }

    [Fact]
    public void Kept_objects_survive_a_load_and_are_not_woken_twice()
    {
        Play(static () =>
        {
            new SceneObject("keeper").Add(new Witness { OnCreated = static self => SceneManager.KeepAcrossLoads(self.Owner) });
            new SceneObject("other").Add<Witness>();
        });
        Assert.Contains("other create", calls);
        calls.Clear();
        SceneManager.Load("Test");
        SceneManager.Register(new SceneDefinition("Next", static _ => { }));
        SceneManager.Load("Next");
        Runtime.Step();
        Assert.NotNull(SceneManager.FindByName("keeper"));
        Assert.Equal(["other disable", "other destroy", "keeper update", "keeper after"], calls);
    }

    [Fact]
    public void What_hangs_below_a_kept_object_is_kept_too()
    {
        Play(static () => SceneManager.KeepAcrossLoads(new SceneObject("keeper")));
        var glove = new SceneObject("glove");
        new SceneObject("finger", glove.Transform);
        glove.Transform.SetParent(SceneManager.FindByName("keeper")!.Transform);
        SceneManager.Load("Test");
        Runtime.Step();
        Assert.Same(glove, SceneManager.FindByName("glove"));
        Assert.NotNull(SceneManager.FindByName("finger"));
    }

    /// <summary>Each sequence's road in a few frames, written as the frames in which it speaks.</summary>
    [Theory]
    [InlineData("runs to its first wait inside the call", "start 1 started", "2")]
    [InlineData("gives none when it ends at once", "start ended none", "")]
    [InlineData("stops itself and runs on to its next wait", "start started", "stopping still-here")]
    [InlineData("waits for a child that outlives it", "start child started", "stopped child-goes-on")]
    public void Sequences(string what, string atOnce, string later)
    {
        Actor actor = null!;
        Play(() => actor = new SceneObject("a").Add<Actor>());
        calls.Clear();
        Sequence? handle = null;
        calls.Add("start");
        handle = actor.StartSequence(Steps());
        calls.Add(handle is null ? "none" : "started");
        Assert.Equal(atOnce, string.Join(' ', calls));

        calls.Clear();
        Runtime.Step();
        if (what.StartsWith("waits", StringComparison.Ordinal))
        {
            handle!.Stop();
            calls.Add("stopped");
        }

        for (int i = 0; i < 5; i++) Runtime.Step();
        Assert.Equal(later, string.Join(' ', calls));

        IEnumerator<Wait> Steps()
        {
            switch (what[..4])
            {
                case "runs":
                    calls.Add("1");
                    yield return Wait.Frame;
                    calls.Add("2");
                    break;
                case "give":
                    calls.Add("ended");
                    break;
                case "stop":
                    yield return Wait.Frame;
                    handle!.Stop();
                    calls.Add("stopping");
                    calls.Add("still-here");
                    yield return Wait.Frame;
                    calls.Add("never");
                    break;
                case "wait":
                    yield return Wait.For(actor.StartSequence(Child()));
                    calls.Add("never");
                    break;
            }
        }

        IEnumerator<Wait> Child()
        {
            calls.Add("child");
            yield return Wait.Seconds(0.05f);
            calls.Add("child-goes-on");
        }
    }

    [Fact]
    public void Sequences_outlive_a_disabled_component_but_not_an_inactive_object()
    {
        Actor actor = null!;
        Play(() => actor = new SceneObject("a").Add<Actor>());
        calls.Clear();
        actor.StartSequence(Count());
        actor.Enabled = false;
        Runtime.Step();
        actor.Owner.SetActive(false);
        actor.Owner.SetActive(true);
        Runtime.Step();
        Assert.Equal(["0", "1"], calls);

        static IEnumerator<Wait> Count()
        {
            for (int i = 0; ; i++)
            {
                calls.Add($"{i}");
                yield return Wait.Frame;
            }
        }
    }

    [Fact]
    public void A_sequence_that_puts_its_object_to_sleep_in_its_first_step_has_ended()
    {
        Actor actor = null!;
        Play(() => actor = new SceneObject("a").Add<Actor>());
        calls.Clear();
        Assert.Null(actor.StartSequence(FallAsleep()));
        actor.Owner.SetActive(true);
        Runtime.Step();
        Assert.Empty(calls);

        IEnumerator<Wait> FallAsleep()
        {
            actor.Owner.SetActive(false);
            yield return Wait.Frame;
            calls.Add("never");
        }
    }

    [Fact]
    public void A_sequence_begun_while_its_component_is_destroyed_ends_with_it()
    {
        Actor actor = null!;
        Play(() => actor = new SceneObject("a").Add(new Actor { Last = static self => self.StartSequence(GoOn()) }));
        calls.Clear();
        actor.Owner.Destroy();
        for (int i = 0; i < 3; i++) Runtime.Step();
        Assert.Equal(["last words"], calls);

        static IEnumerator<Wait> GoOn()
        {
            calls.Add("last words");
            yield return Wait.Frame;
            calls.Add("never");
        }
    }

    [Fact]
    public void Scaled_waits_stand_still_while_the_game_is_paused()
    {
        Actor actor = null!;
        Play(() => actor = new SceneObject("a").Add<Actor>());
        calls.Clear();
        GameTime.Scale = 0f;
        actor.StartSequence(After(Wait.Seconds(0.1f), "game"));
        actor.StartSequence(After(Wait.RealSeconds(0.1f), "real"));
        for (int i = 0; i < 10; i++) Runtime.Step();
        Assert.Equal(["real"], calls);
        GameTime.Scale = 1f;
        for (int i = 0; i < 10; i++) Runtime.Step();
        Assert.Equal(["real", "game"], calls);

        static IEnumerator<Wait> After(Wait wait, string name)
        {
            yield return wait;
            calls.Add(name);
        }
    }

    /// <summary>Builds a scene, loads it and plays its first frame.</summary>
    private static void Play(Action build)
    {
        static void NoteLoaded(Scene scene) => calls.Add("loaded");
        Runtime.Start(seed: 1);
        calls.Clear();
        SceneManager.Register(new SceneDefinition("Test", _ => build()));
        SceneManager.Load("Test");
        SceneManager.SceneLoaded += NoteLoaded;
        Runtime.Step();
        SceneManager.SceneLoaded -= NoteLoaded;
    }

    private class Witness : Component
    {
        public Action<Component>? OnCreated;

        protected internal override void OnCreate()
        {
            calls.Add($"{Name} create");
            OnCreated?.Invoke(this);
        }

        protected internal override void OnEnable() => calls.Add($"{Name} enable");
        protected internal override void OnFirstFrame() => calls.Add($"{Name} first");
        protected internal override void OnUpdate() => calls.Add($"{Name} update");
        protected internal override void OnAfterFrame() => calls.Add($"{Name} after");
        protected internal override void OnDisable() => calls.Add($"{Name} disable");
        protected internal override void OnDestroy() => calls.Add($"{Name} destroy");
    }

    [RunOrder(-100)]
    private sealed class EarlyWitness : Witness;

    private sealed class Actor : Component
    {
        public Action<Component>? Act, Last;

        protected internal override void OnUpdate() => Act?.Invoke(this);

        protected internal override void OnDestroy() => Last?.Invoke(this);
    }
}
