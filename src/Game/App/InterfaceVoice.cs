using Whistlemark.Art.Sounds;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.UI;

namespace Whistlemark.App;

/// <summary>Lets the screens be heard: a tick when the focus moves, a click when something is pressed.</summary>
public sealed class InterfaceVoice : Component
{
    private AudioSource source = null!;
    private Control? focused;
    private double pressed;

    public static void Create()
    {
        var owner = new SceneObject("Interface voice");
        owner.Add(new AudioSource { Volume = 0.6f });
        owner.Add(new InterfaceVoice());
        SceneManager.KeepAcrossLoads(owner);
    }

    protected override void OnCreate()
    {
        source = Get<AudioSource>()!;
        GameSounds.Tick.Load();
        GameSounds.Click.Load();
    }

    protected override void OnUpdate()
    {
        var now = Focus.Current;
        bool moved = now is not null && focused is not null && now != focused;
        focused = now;
        if (Focus.PressedAt > pressed)
        {
            pressed = Focus.PressedAt;
            source.PlayOneShot(GameSounds.Click);
        }
        else if (moved)
        {
            source.PlayOneShot(GameSounds.Tick);
        }
    }
}
