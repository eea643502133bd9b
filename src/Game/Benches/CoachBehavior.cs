/*
 * Runs a coach from frame to frame: OnUpdate first serves a conversation, then the cards on his
 * label, then looks at the referee and moods. Longer actions are sequences kept in two fields:
 * mood for steps aside and the way home, exit for leaving after a red card or coming back from it.
 * A running exit outranks moods, and a partner makes him stand still without ending the exit. Home
 * is the pose he has on his first frame, and all ways back lead there.
 */
using System.Numerics;
using Whistlemark.Dialogue;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Players;

namespace Whistlemark.Benches;

/// <summary>
/// A coach at the touchline. He lives with the match, has an opinion on cards, and must leave when he is sent off. In
/// a conversation he stands still and looks at the referee.
/// </summary>
[RunOrder(MatchOrder.Players)]
public sealed class CoachBehavior : Component, IDialoguePartner
{
    private const float Speed = 2f, LookSeconds = 2.5f;
    private const string Walks = "IsWalking", WalksAside = "IsWalkingLeft";
    private static readonly string[] gestures = ["Disappointed", "Yelling", "Dismissing", "ReactToPlayer"];

    private ITextLabel? label;
    private Vector3 home;
    private Quaternion homeRotation;
    private double nextLook, nextMood, looksUntil;
    private bool hasReactedToYellow, isComingBack;
    /// <summary>
    /// Exit holds Leave as well as Return, so only one of the two is kept at a time.
    /// </summary>
    private Sequence? mood, exit;
    private SceneObject? partner;

    public Animator? animator;

    /// <summary>The referee.</summary>
    public SceneObject? referee;

    public SceneObject? exitGate;
    public SceneObject? outSide;

    /// <summary>Also after a red card: he leaves when they are done.</summary>
    public bool CanBeginDialogueInteraction => IsActiveAndEnabled && !isComingBack;

    /// <summary>
    /// Also true while he comes back, since Return runs in the same field. Cards and moods wait
    /// until he is home.
    /// </summary>
    private bool IsLeaving => exit is { IsDone: false };

    /// <summary>
    /// He has no place to walk to first, so a conversation can start at once.
    /// </summary>
    public bool IsDialogueInteractionPrepared => true;

    /// <summary>He turns round but stays in his area.</summary>
    public bool BeginDialogueInteraction(SceneObject? faceTarget, Vector3 desiredPosition, float maximumMoveDistance)
    {
        if (!CanBeginDialogueInteraction || !faceTarget.IsAlive()) return false;
        // Only the mood is stopped. A running Leave goes on and waits for the partner to be gone.
        StopMood();
        partner = faceTarget;
        return true;
    }

    public void EndDialogueInteraction()
    {
        if (partner is null) return;
        partner = null;
        // He may have been on a few steps aside when he was spoken to.
        if (!IsLeaving) mood = StartSequence(GoHome());
    }

    /// <summary>He was booked in an earlier half, and has said then what he thinks of it.</summary>
    public void RememberBooking() => hasReactedToYellow = true;

    /// <summary>The red card was withdrawn. False when he has gone already, or was never sent off.</summary>
    public bool UndoRedCardAndResumeCoach()
    {
        // Leave ends by switching him off, so an inactive coach has gone for good.
        if (!Owner.ActiveInHierarchy) return false;
        // Shown while he talks, he hasn't turned to go yet.
        if (!IsLeaving) return partner.IsAlive();
        StopSequence(exit);
        // The label must have lost its red by the time he is home, or ReactToCards sends him off
        // again.
        exit = StartSequence(Return());
        return true;
    }

    protected override void OnFirstFrame()
    {
        label = Owner.Child(TeamSetup.LabelName)?.Get<ITextLabel>();
        (home, homeRotation) = (Transform.Position, Transform.Rotation);
        nextMood = GameTime.Now + Chance.Range(2f, 5f);
        nextLook = GameTime.Now + Chance.Range(0f, 5f);
    }

    protected override void OnUpdate()
    {
        // Returning here puts off the cards too: a red one shown during the talk takes effect on
        // the first update after it.
        if (partner.IsAlive())
        {
            // In real time: a conversation slows the match, not the people in it.
            Stroll.Face(Transform, partner.Transform.Position, 4f * GameTime.RealDelta);
            return;
        }

        ReactToCards();
        if (IsLeaving) return;
        LookAtReferee();
        if (GameTime.Now < nextMood) return;
        // Set before the draw, so a mood that fails the 30 percent also waits 20 to 35 seconds for
        // the next chance.
        nextMood = GameTime.Now + Chance.Range(20f, 35f);
        if (Chance.Value <= 0.3f) ShowMood();
    }

    /// <summary>
    /// A conversation doesn't outlast him, so he isn't bound to an old partner when he is switched
    /// on again.
    /// </summary>
    protected override void OnDisable() => partner = null;

    private void ReactToCards()
    {
        if (label is null || IsLeaving) return;
        // Red is tested first and ends a mood that is under way. Yellow counts once, as the label
        // keeps its colour and would set off the gesture in each frame.
        if (Has(AIPlayerController.RedCard))
        {
            StopMood();
            exit = StartSequence(Leave());
        }
        else if (!hasReactedToYellow && Has(AIPlayerController.kYellowLabel))
        {
            hasReactedToYellow = true;
            Gesture("Dismissing");
        }

        // Compares exactly, so whoever shows a card must use these very colours.
        bool Has(Colour card) => label.Colour == card;
    }

    private void LookAtReferee()
    {
        // Once the time has come the draw is repeated each frame, so the look follows within a few
        // frames. Only a hit sets the next time.
        if (GameTime.Now >= nextLook && Chance.Value < 0.4f)
        {
            looksUntil = GameTime.Now + LookSeconds;
            nextLook = GameTime.Now + Chance.Range(25f, 35f);
        }

        if (GameTime.Now < looksUntil && referee.IsAlive()) Stroll.Face(Transform, referee.Transform.Position, 1.5f * GameTime.Delta);
    }

    private void ShowMood()
    {
        // Draws 0 and 1 are the two walks, 2 to 5 the gestures 0 to 3. The upper bound must grow
        // with the table, and 6 itself must not be drawn.
        int draw = Chance.Range(0, 6);
        if (draw >= 2) Gesture(gestures[draw - 2]);
        else mood = StartSequence(draw == 0 ? StepBackInAnger() : StepAside());
    }

    private IEnumerator<Wait> StepBackInAnger()
    {
        Gesture("Angry");
        // Taken once at the start, so turning to the referee on the way doesn't bend his path.
        // Three seconds at 0.5 m/s take him 1.5 m back.
        var back = -Transform.Forward.Flat() * 0.5f;
        for (float left = 3f; left > 0f; left -= GameTime.Delta)
        {
            Transform.Position += back * GameTime.Delta;
            yield return Wait.Frame;
        }

        yield return Wait.For(StartSequence(GoHome()));
    }

    private IEnumerator<Wait> StepAside()
    {
        animator?.SetBool(WalksAside, true);
        var left = -Transform.Right.Flat() * 0.6f;
        for (float time = 2f; time > 0f; time -= GameTime.Delta)
        {
            Transform.Position += left * GameTime.Delta;
            yield return Wait.Frame;
        }

        animator?.SetBool(WalksAside, false);
        yield return Wait.For(StartSequence(GoHome()));
    }

    private IEnumerator<Wait> GoHome()
    {
        yield return Wait.Seconds(1.5f);
        // Asks for itself whether it may go on: started from one of the walks, it is not the
        // sequence held in mood, which StopMood stops.
        if (IsLeaving || partner.IsAlive()) yield break;
        animator?.SetBool(Walks, true);
        while (!IsLeaving && !partner.IsAlive() && !Stroll.Step(Transform, home, 1f, turnRate: 5f, within: 0.05f)) yield return Wait.Frame;
        // If he has to leave meanwhile, the walk stays on, because it now belongs to the exit.
        animator?.SetBool(Walks, IsLeaving);
        for (float left = 0.6f; left > 0f && !IsLeaving; left -= GameTime.Delta)
        {
            Transform.Rotation = Rotations.Blend(Transform.Rotation, homeRotation, 5f * GameTime.Delta);
            yield return Wait.Frame;
        }
    }

    private IEnumerator<Wait> Leave()
    {
        Gesture("Defeat");
        yield return Wait.Seconds(10.5f);
        foreach (var way in (SceneObject?[])[exitGate, outSide])
        {
            // The step is only taken without a partner, so he halts during a talk and then walks
            // on. A missing gate is skipped; with both missing he vanishes after the 10.5 seconds.
            while (way.IsAlive() && !(partner is null && Stroll.Step(Transform, way.Transform.Position, Speed, turnRate: 5f, within: 0.1f)))
            {
                animator?.SetBool(Walks, partner is null);
                yield return Wait.Frame;
            }
        }

        Owner.SetActive(false);
    }

    private IEnumerator<Wait> Return()
    {
        // Keeps conversations away until he is home, as this walk, unlike Leave, doesn't stop for
        // a partner.
        isComingBack = true;
        animator?.SetBool(Walks, true);
        while (!Stroll.Step(Transform, home, Speed, turnRate: 5f, within: 0.05f)) yield return Wait.Frame;
        Transform.SetPose(home, homeRotation);
        isComingBack = false;
        animator?.SetBool(Walks, false);
        nextMood = GameTime.Now + Chance.Range(2f, 5f);
    }

    private void Gesture(string trigger) => animator.OrNone()?.SetTrigger(trigger);

    private void StopMood()
    {
        StopSequence(mood);
        mood = null;
        // A stopped sequence never reaches its own reset, so without this he would go on walking
        // on the spot.
        animator?.SetBool(Walks, false);
        animator?.SetBool(WalksAside, false);
    }
}
