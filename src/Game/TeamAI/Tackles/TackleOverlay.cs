using Whistlemark.Engine.UI;
using Whistlemark.Players;
using Whistlemark.Widgets;

namespace Whistlemark.TeamAI;

/// <summary>The tackle statistics on the screen. It comes with their switches and goes with them.</summary>
internal sealed class TackleOverlay : Component
{
    private const float SecondsShown = 3f;

    private Label text = null!;

    public required TeamAIManager Manager { get; init; }

    public static void Open(TeamAIManager manager)
    {
        var canvas = Canvas.Create("TackleStatistics", order: 30);
        var panel = canvas.Transform.AddInkPanel("Panel", 24f, 130f, 560f, 330f);
        panel.Owner.Get<InkPanel>()!.BlocksPointer = false;
        var overlay = canvas.Owner.Add(new TackleOverlay { Manager = manager });
        overlay.text = panel.AddParagraph("Text", "", Lettering.Note, 12f, 10f, 536f, 310f);
    }

    protected override void OnUpdate()
    {
        var statistics = Manager.tackleStatistics;
        if (!Manager.IsAlive() || !statistics.HasOverlay)
        {
            Owner.Destroy();
            return;
        }

        string written = statistics.showDefensiveTackleOverlay ? statistics.ToString() : "";
        if (statistics.showDefensiveTackleDebugAllPlayers)
        {
            var players = Manager.teamA.Concat(Manager.teamB).Where(static player => player.IsAlive());
            var tackles = players.Select(static player => player.LastTackle).OfType<TackleAttempt>();
            foreach (var tackle in tackles)
                if (tackle.Seconds < SecondsShown) written += $"\n{TackleRecord.Of(tackle)}";
        }

        text.Text = written;
    }
}
