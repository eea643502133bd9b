using Whistlemark.Engine.Animation;
using static Whistlemark.Engine.Animation.Condition;
using static Whistlemark.Engine.Animation.ParameterType;

namespace Whistlemark.Art.Animation;

/// <summary>How each kind of person on and beside the pitch moves.</summary>
public static class People
{
    private static readonly Lazy<AnimatorController> player = new(PlayerMoves.Build), referee = new(OfficialMoves.BuildReferee),
        assistant = new(OfficialMoves.BuildAssistant), fourthOfficial = new(OfficialMoves.BuildFourthOfficial),
        medic = new(TouchlineMoves.BuildMedic), coach = new(TouchlineMoves.BuildCoach),
        veteran = new(VeteranMoves.BuildPlayer), veteranKeeper = new(VeteranMoves.BuildKeeper), veteranReferee = new(VeteranMoves.BuildReferee);

    /// <summary>Outfield players, goalkeepers and everybody on the bench.</summary>
    public static AnimatorController Player => player.Value;

    public static AnimatorController Referee => referee.Value;

    public static AnimatorController Assistant => assistant.Value;

    public static AnimatorController FourthOfficial => fourthOfficial.Value;

    public static AnimatorController Medic => medic.Value;

    public static AnimatorController Coach => coach.Value;

    /// <summary>The actors of the older match.</summary>
    public static AnimatorController Veteran => veteran.Value;

    public static AnimatorController VeteranKeeper => veteranKeeper.Value;

    public static AnimatorController VeteranReferee => veteranReferee.Value;

    /// <summary>Standing, walking and running by the speeds in two parameters.</summary>
    internal static Locomotion Locomotion(AnimatorController controller, string ahead, string aside, string turn, string standing = "Stand") =>
        new(controller, ahead, aside, turn, Motions.Get(standing), Motions.Get("Turn Round"),
            forward: [Motions.Get("Walk"), Motions.Get("Jog"), Motions.Get("Run"), Motions.Get("Sprint")],
            backward: [Motions.Get("Walk Back"), Motions.Get("Jog Back")],
            right: [Motions.Get("Sidestep")], left: [Motions.Get("Sidestep Left")]);

    /// <summary>The little steps of a keeper who is ready for a shot.</summary>
    internal static Locomotion KeeperSteps(AnimatorController controller, string ahead, string aside, string turn) =>
        new(controller, ahead, aside, turn, Motions.Get("Keeper Ready"), turning: null,
            forward: [Motions.Get("Jog")], backward: [Motions.Get("Jog Back")], right: [Motions.Get("Sidestep")], left: [Motions.Get("Sidestep Left")]);

    /// <summary>Locomotion that looks at how the body really moves, for people who tell no speeds.</summary>
    internal static Locomotion MeasuredLocomotion(AnimatorController controller, string standing = "Stand")
    {
        controller.With(new AnimatorParameter("movesAhead", Float, Easing: 0.1f, Movement.Ahead))
            .With(new AnimatorParameter("movesAside", Float, Easing: 0.1f, Movement.Aside))
            .With(new AnimatorParameter("turn", Float, Easing: 0.12f, Movement.Turn));
        return Locomotion(controller, "movesAhead", "movesAside", "turn", standing);
    }

    /// <summary>A leg that kicks in the middle of a run; the other goes on running.</summary>
    internal static void AddKickingLeg(AnimatorController controller)
    {
        var leg = controller.AddLayer("Kicking Leg", BodyMask.Limbs);
        var runsOn = leg.Add("No Kick", Motions.Get("No Gesture"));
        foreach (string kick in new[] { "Pass Right", "Pass Left", "Shot Right", "Shot Left" })
            leg.Add(kick, Motions.Get(kick)).Then(runsOn, 0.12f, after: 0.62f);
    }

    internal static void AddCardLayer(AnimatorController controller, bool withParameter)
    {
        var cards = controller.AddLayer("Card Show Upper Body", BodyMask.UpperBody, weight: 0f);
        var none = cards.Add("CardShowEmpty", Motions.Get("No Gesture"));
        var show = cards.Add("Picking Up Object Upper Body", Motions.Get("Show Card"));
        if (!withParameter) return;
        none.Then(show, 0.08f, after: 0f, On("IsShowCard"));
        show.Then(none, 0.15f, after: 1f, Off("IsShowCard"));
    }
}
