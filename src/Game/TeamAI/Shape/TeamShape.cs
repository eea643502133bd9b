/*
 * Computes the width, line depths and sideways lean of one team's block from the ball and
 * possession. Update first advances the phase and the blend, then derives the wanted values from
 * that blend, and last eases the stored values towards them by elapsed time. Phase also sets the
 * easing speed, so possession has to be handled first. After Reset the next Update takes the
 * wanted values at once.
 */
using System.Numerics;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.TeamAI;

/// <summary>
/// The block in which a team moves: how wide it is, how deep its three lines stand, how far it leans towards the
/// ball. It follows the ball and eases between defending and attacking.
/// </summary>
internal sealed class TeamShape
{
    /// <summary>Metres a second at which the team spreads out or draws together.</summary>
    private const float WidthSpeed = 8f;

    /// <summary>
    /// Null until the first Update after a Reset, which is how Update knows to jump instead of
    /// ease.
    /// </summary>
    private double? updatedAt;

    public bool IsValid { get; private set; }

    public MinimalFootballPhase Phase { get; private set; }

    /// <summary>0: the defending shape, 1: the attacking one.</summary>
    public float PossessionBlend { get; private set; }

    public FieldFrame Field { get; private set; }

    public float Width { get; private set; }

    public float BackLineDepth { get; private set; }

    public float MidfieldDepth { get; private set; }

    public float ForwardLineDepth { get; private set; }

    /// <summary>Metres to the right.</summary>
    public float Lean { get; private set; }

    public Vector3 Center => Field.At((BackLineDepth + ForwardLineDepth) / 2f, Lean);

    private bool IsInTransition => Phase is MinimalFootballPhase.PossessionTransition or MinimalFootballPhase.DefensiveTransition;

    public float LineDepth(FootballLineGroup line) => line switch
    {
        FootballLineGroup.BackLine => BackLineDepth,
        FootballLineGroup.Midfield => MidfieldDepth,
        _ => ForwardLineDepth,
    };

    /// <summary>Metres a second at which players are to follow the shape.</summary>
    public float MoveSpeed(ShapeValues values) => IsInTransition ? values.shapeTransitionMoveSpeed : values.shapeAnchorMoveSpeed;

    public void Reset()
    {
        // Phase, blend and depths may stay as they are, since the next Update overwrites them
        // without easing.
        IsValid = false;
        updatedAt = null;
    }

    public void Update(in FieldFrame field, Vector3 ball, Vector3 ballVelocity, bool hasBall, float halfWidth, ShapeValues values)
    {
        // The floor keeps the step above zero when two updates share the same time; the first
        // update has no predecessor and assumes the nominal interval.
        float seconds = updatedAt is { } before ? MathF.Max((float)(GameTime.Now - before), 0.001f) : 1f / Math.Clamp(values.shapeUpdateHz, 4f, 10f);
        FollowPossession(hasBall, seconds, values);
        // Set before PlaceBackLine is called, which reads the length from Field.
        Field = field;

        float attack = PossessionBlend;
        float width = MathF.Min(Scalars.Blend(values.defensiveWidth, values.attackingWidth, attack), 2f * halfWidth);
        float toMidfield = Gap(values.defensiveBackMidGap, values.defensiveBackMidHardMax, values.attackingBackMidGap);
        float toForwards = Gap(values.defensiveMidForwardGap, values.defensiveMidForwardHardMax, values.attackingMidForwardGap);
        float back = PlaceBackLine(field.DepthOf(ball), Vector3.Dot(field.Forward, ballVelocity), toMidfield + toForwards, values);
        // With the ball 20 m to the right, 0.28 * 20 gives 5.6 m; at width 42 the lean ends at 8.4
        // m, reached with the ball 30 m off the middle.
        float lean = Math.Clamp(values.teamBallLateralShift * field.AsideOf(ball), -0.2f * width, 0.2f * width);

        // Read before updatedAt is set below, or the first update would ease from stale values.
        bool jumps = updatedAt is null;
        float step = MoveSpeed(values) * seconds;
        Width = Ease(Width, width, WidthSpeed * seconds);
        BackLineDepth = Ease(BackLineDepth, back, step);
        MidfieldDepth = Ease(MidfieldDepth, back + toMidfield, step);
        ForwardLineDepth = Ease(ForwardLineDepth, back + toMidfield + toForwards, step);
        Lean = Ease(Lean, lean, step);
        updatedAt = GameTime.Now;

        float Gap(float defending, float hardMax, float attacking)
        {
            // With gaps of 11 and 16 m and a blend of 0.4 this gives 13 m, under the limit of 15.
            // From a blend of 0.5 on the limit no longer applies.
            float gap = Scalars.Blend(MathF.Min(defending, hardMax), attacking, attack);
            return attack < 0.5f ? MathF.Min(gap, hardMax) : gap;
        }

        float Ease(float from, float to, float most) => jumps ? to : Scalars.MoveTowards(from, to, most);
    }

    private void FollowPossession(bool hasBall, float seconds, ShapeValues values)
    {
        // A team still on its way to the attacking shape counts as having the ball, so losing it
        // midway turns the blend back from where it stands.
        bool hadBall = Phase is MinimalFootballPhase.HasPossession or MinimalFootballPhase.PossessionTransition;
        if (!IsValid)
        {
            IsValid = true;
            PossessionBlend = hasBall ? 1f : 0f;
        }
        else if (hasBall != hadBall)
        {
            Phase = hasBall ? MinimalFootballPhase.PossessionTransition : MinimalFootballPhase.DefensiveTransition;
        }

        float goal = hasBall ? 1f : 0f;
        // At 6 updates a second and 0.65 s, each step adds about 0.26, so the change takes four
        // updates.
        PossessionBlend = Scalars.MoveTowards(PossessionBlend, goal, seconds / MathF.Max(values.shapeTransitionSeconds, 0.1f));
        if (PossessionBlend == goal) Phase = hasBall ? MinimalFootballPhase.HasPossession : MinimalFootballPhase.Defending;
    }

    /// <summary>The backs push up with the ball and drop with it, but an attacking team keeps them behind it.</summary>
    private float PlaceBackLine(float ballDepth, float ballSpeed, float gaps, ShapeValues values)
    {
        float margin = values.shapeFieldMargin;
        float length = Field.Length, deepest = margin + 3f;
        ballDepth = Math.Clamp(ballDepth, margin, length - margin);
        float share = Scalars.Clamp01(ballDepth / length);
        float defending = Scalars.Blend(values.DefendingBackLine.Item1, values.DefendingBackLine.Item2, share);
        float back = Scalars.Blend(defending, Scalars.Blend(values.AttackingBackLine.Item1, values.AttackingBackLine.Item2, share), PossessionBlend) * length;
        // Ball at 10 m of 100: the attacking share of 0.23 would put the backs at 23 m, but they
        // are held to 7 m. The blend scales this limit, so a fully defending team ignores it.
        back = Scalars.Blend(back, MathF.Min(back, MathF.Max(deepest, ballDepth - 3f)), PossessionBlend);
        // Added after that limit: a ball moving forward at 10 m/s brings the full 2.5 m, so the
        // backs may come within 0.5 m of its depth.
        back += Math.Clamp(0.3f * ballSpeed, -2.5f, 2.5f);
        // The upper bound leaves room for both gaps in front of the backs; the inner maximum keeps
        // it from falling below the lower bound, on which Math.Clamp would throw.
        return Math.Clamp(back, deepest, MathF.Max(deepest, length - margin - gaps));
    }

    /// <summary>
    /// HasPossession is the default value, so a new shape reports it until the first Update sets
    /// the real phase.
    /// </summary>
    internal enum MinimalFootballPhase
    {
        HasPossession,
        Defending,
        PossessionTransition,
        DefensiveTransition,
    }
}
