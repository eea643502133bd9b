using System.Numerics;
using Whistlemark.Art.Animation;
using Whistlemark.Art.Bodies;
using Whistlemark.Art.Stadium;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Presentation;
using Whistlemark.Widgets;

namespace Whistlemark.Scenes.Divere;

/// <summary>Two players in the kits of the day, before the home end.</summary>
internal static class KitCheckPart
{
    private const float Apart = 1.15f;
    private static readonly Vector3 spot = new(0f, Pitch.GroundHeight, Pitch.GoalLineB - 15f);

    public static void Build(MatchHud hud)
    {
        var preview = new SceneObject("Kit preview");
        SceneObject home = AddPlayer("Home kit", preview, MatchDataTransfer.HomeTeam, -Apart),
            away = AddPlayer("Away kit", preview, MatchDataTransfer.AwayTeam, Apart);
        var eye = new SceneObject("Kit camera").At(spot + new Vector3(0f, 1.1f, -6.2f), 0f);
        var camera = eye.Add(new Camera { FieldOfView = 28f, Near = 0.15f, Far = 700f, Order = 1 });

        var canvas = Canvas.Create("KitCheckCanvas", order: 12);
        var names = canvas.Transform.AddStretched("Names");
        // Each stands beside his player, whichever way the language runs.
        names.KeepsDirection = true;
        AddTeam(names, "HomeKit", MatchDataTransfer.HomeTeam, Corner.TopLeft);
        AddTeam(names, "AwayKit", MatchDataTransfer.AwayTeam, Corner.TopRight);
        var button = canvas.Transform.AddButton("KitsCheckedButton", "", 0f, 28f, 440f, 60f, Icon.Whistle, new TextStyle(Face.Heading, 24f),
            corner: Corner.Bottom)
            .InTheirLanguage("kits_checked", capitals: true);
        (button.Shortcut, button.PadShortcut) = (Key.Space, PadButton.South);
        hud.Pause.ServeIn(canvas.Owner.Add(new FocusArea { First = button, Modal = true }));

        var check = new SceneObject("Kit check");
        var switcher = check.Add(new PreMatchCanvasSwitcher
        {
            kitCheckCanvas = canvas.Owner, normalUICanvas = hud.Canvas.Owner, kitPreviewRoot = preview, previewBehavioursToToggle = [camera],
        });
        check.Add(new PrematchKitPreviewApplier { homePreviewRoot = home, awayPreviewRoot = away });
        button.Click.Wire(switcher.OnContinuePressed);
    }

    private static SceneObject AddPlayer(string name, SceneObject preview, string? team, float aside)
    {
        var player = new SceneObject(name, preview.Transform).At(spot + new Vector3(aside, 0f, 0f), 180f + aside * 12f);
        Footballer.AddTo(player, Person.Named(team ?? name, Clubs.Find(team ?? "")?.People ?? ""), Outfit.Referee).Animator.Controller = People.Player;
        return player;
    }

    private static void AddTeam(Transform screen, string name, string? team, Corner corner)
    {
        var panel = screen.AddInkPanel(name, 24f, 300f, 268f, 56f, corner);
        var kit = Clubs.Find(team ?? "")?.Kit;
        panel.AddSwatch(name + "Colours", kit?.Shirt ?? Look.Ash, kit?.Second ?? Look.Chalk, 16f, 16f, 24f);
        panel.AddText(name + "Name", "", Lettering.Label, 54f, 0f, 204f, 56f).NamesTeam(team);
    }
}
