using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.Sequences;
using Whistlemark.Engine.UI;

namespace Whistlemark.Engine.Tests;

public sealed class StandstillTests
{
    public StandstillTests() => Runtime.Start(seed: 1);

    [Fact]
    public void Everything_but_the_page_stands_and_loses_no_time()
    {
        var page = Canvas.Create("Page").Owner;
        page.SetActive(false);
        page.Add(new FocusArea { Modal = true, StopsPlay = true });
        var below = page.Add<Counter>();
        var scene = new SceneObject("Scene").Add<Counter>();
        Step(30);
        Assert.Equal((30, 0), (scene.Steps, scene.Waits));

        page.SetActive(true);
        Step(1);
        double played = GameTime.PlayNow, now = GameTime.Now;
        int steps = scene.Steps;
        Step(120);
        Assert.Equal((steps, 0, played, now), (scene.Steps, scene.Waits, GameTime.PlayNow, GameTime.Now));
        Assert.True(below.Steps >= 120 && below.Waits == 1);

        page.SetActive(false);
        Step(25);
        Assert.Equal(0, scene.Waits);
        Step(10);
        Assert.Equal(1, scene.Waits);
    }

    private static void Step(int steps)
    {
        for (int i = 0; i < steps; i++) Runtime.Step();
    }

    private sealed class Counter : Component
    {
        public int Steps { get; private set; }

        public int Waits { get; private set; }

        protected internal override void OnEnable() => StartSequence(WaitASecond());

        protected internal override void OnUpdate() => Steps++;

        private IEnumerator<Wait> WaitASecond()
        {
            yield return Wait.RealSeconds(1f);
            Waits++;
        }
    }
}
