using Whistlemark.Aiming;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.TeamAI;
using Whistlemark.Widgets;

namespace Whistlemark.Refereeing;

/// <summary>The card, and what goes into the notebook with it. As long as it shows the card can be taken back.</summary>
public sealed class CardShownPage : Component
{
    /// <summary>Real seconds.</summary>
    private const float Seconds = 2.5f;

    private Sequence? showing;
    private RefereeTarget? shown;

    public required CardDecisions cards { get; init; }

    public required CardFace Face { get; init; }

    public required Label Title { get; init; }

    public required ClubSwatch Club { get; init; }

    public required Label Number { get; init; }

    public required Label Player { get; init; }

    public required Label Team { get; init; }

    public required Label Reason { get; init; }

    public required Label Minute { get; init; }

    public static CardShownPage Add(Transform screen, CardDecisions cards)
    {
        var root = screen.AddRect("CardShown", 192f, 20f, 424f, 446f, Corner.TopRight);
        var face = root.AddRect("CardFace", 182f, 0f, 248f, 348f).Add(new CardFace());
        var page = root.AddPage("CardPage", 0f, 170f, 424f, 228f);
        page.Add(new Entrance { TurnsLikeAPage = true, InSeconds = Motion.PageTurn });
        var title = page.AddText("Title", "", Lettering.Title, 28f, 32f, 368f, 52f);
        page.AddRule(28f, 90f, 368f);
        var club = page.AddSwatch("Club", Look.Ash, Look.Chalk, 28f, 102f, 22f);
        var number = page.AddText("Number", "", Lettering.Number(24f), 62f, 92f, 34f, 42f);
        var player = page.AddText("Player", "", new TextStyle(Engine.Text.Face.Bold, 20f), 98f, 92f, 298f, 42f);
        page.AddRule(28f, 134f, 368f);
        var team = page.AddText("Team", "", Lettering.Strong, 28f, 136f, 200f, 36f, colour: Look.Pen2);
        var reason = page.AddText("Reason", "", Lettering.Strong, 196f, 136f, 200f, 36f, TextAlign.End);
        page.AddRule(28f, 172f, 368f);
        page.AddText("MinuteTitle", "", Lettering.Strong, 28f, 174f, 200f, 36f, colour: Look.Pen2).InTheirLanguage("card_minute");
        var minute = page.AddText("Minute", "", Lettering.Number(20f), 296f, 174f, 100f, 36f, TextAlign.End);

        var back = root.AddButton("TakeCardBackButton", "", 0f, 404f, 260f, 42f, Icon.Undo).InTheirLanguage("card_take_back");
        (back.Shortcut, back.PadShortcut, back.Focusable) = (Key.Z, PadButton.Select, false);
        var shown = root.Add(new CardShownPage
        {
            cards = cards, Face = face, Title = title, Club = club, Number = number, Player = player, Team = team, Reason = reason, Minute = minute,
        });
        back.Click.Wire(shown.TakeBack);
        root.Owner.SetActive(false);
        return shown;
    }

    public void Show(RefereeTarget target, CardType card)
    {
        Owner.SetActive(false);
        shown = target;
        Face.Card = card;
        Title.Text = Texts.Get("UITexts", card == CardType.Yellow ? "card_yellow" : "card_red");
        Player.Text = target.DisplayName;
        Number.Text = (target.SoccerNameLabel.Plate as LabelPlate)?.Figures ?? "";
        var person = target.Coach ?? target.BenchPlayer ?? (Component)target.AIPlayer!;
        string club = MatchDataTransfer.TrySnapshotEventActor(person, null, out var actor)
            ? TeamLabels.ClubAt(TeamLabels.SideOf(actor.Team)) : "";
        Team.Text = Clubs.Shown(club);
        if (Clubs.Find(club)?.Kit is { } kit) (Club.First, Club.Second) = (kit.Shirt, kit.Second);
        Reason.Text = Texts.Get("UITexts", CardBook.Of(person).Dismissal switch
        {
            CardBook.Dismissal.None => "card_first_caution",
            CardBook.Dismissal.SecondYellow => "card_second_caution",
            _ => "card_sent_off",
        });
        Minute.Text = Numbers.Of(TimerController.Instance?.Minutes ?? 0);
        Owner.SetActive(true);
        StopSequence(showing);
        showing = StartSequence(HideLater());
    }

    public void TakeBack()
    {
        Owner.SetActive(false);
        if (shown is { IsActiveAndValid: true }) cards.TakeBack(shown);
    }

    private IEnumerator<Wait> HideLater()
    {
        yield return Wait.RealSeconds(Seconds);
        Owner.SetActive(false);
    }
}

/// <summary>The card itself, coming up behind the page with a little swing.</summary>
public sealed class CardFace : Graphic
{
    private const float Rise = 40f, InSeconds = 0.18f;
    private static readonly Sprite yellow = Build(Look.CardYellow), red = Build(Look.CardRed);
    private double shownAt;

    public CardType Card { get; set; }

    protected override void OnEnable()
    {
        shownAt = GameTime.RealNow;
        Swing();
    }

    protected override void OnUpdate() => Swing();

    protected override void Paint(Painter painter)
    {
        float low = Rise * Motion.Remaining(painter.Now, shownAt, InSeconds);
        painter.Sprite(Card == CardType.Yellow ? yellow : red, 0f, low, painter.Width, painter.Height, Colour.White);
    }

    // From 25 degrees to 9, with one overshoot.
    private void Swing()
    {
        float t = Scalars.Clamp01((float)(GameTime.RealNow - shownAt) / (InSeconds * 1.6f)), back = 1f - t;
        Rect.LocalEulerAngles = new System.Numerics.Vector3(0f, 0f, -9f - 16f * back * back * MathF.Cos(t * 7f));
    }

    private static Sprite Build(Colour colour) => new(248f, 348f, brush =>
    {
        brush.Shadow(0f, 0f, 248f, 348f, 18f, 8f, 22f, Look.Shadow.WithOpacity(0.4f));
        brush.Box(0f, 0f, 248f, 348f, 18f, colour);
        brush.Outline(0f, 0f, 248f, 348f, 18f, 1.5f, Colour.Lerp(colour, Colour.White, 0.5f));
    }) { Margin = 34f };
}
