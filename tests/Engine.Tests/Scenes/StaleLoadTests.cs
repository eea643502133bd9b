using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;

namespace Whistlemark.Engine.Tests.Scenes;

public sealed class StaleLoadTests
{
    [Fact]
    public void A_load_that_an_earlier_run_began_does_not_burst_into_the_next()
    {
        var ready = new TaskCompletionSource();
        Runtime.Start(seed: 1);
        SceneManager.Register(new SceneDefinition("Late", static _ => { }) { Prepare = _ => ready.Task });
        SceneManager.Register(new SceneDefinition("Now", static _ => { }));
        SceneManager.LoadAsync("Late");

        Runtime.Start(seed: 1);
        SceneManager.Load("Now");
        ready.SetResult();
        for (int i = 0; i < 20; i++)
        {
            Thread.Sleep(2);
            Runtime.Step();
        }

        Assert.Equal("Now", SceneManager.Active.Name);
    }
}
