using System.Numerics;

namespace Whistlemark.Engine.Animation;

/// <summary>
/// Keeps feet on the ground, and where they stand, however the body above them starts, stops and turns. Only pictures show
/// it: what the game asks of a body doesn't depend on whether somebody looks.
/// </summary>
internal sealed class StandingFeet
{
    /// <summary>Up to the first height a sole holds, above the second it is free. Who has his hips lower than the others lies or slides.</summary>
    private const float Holds = 0.012f, IsFree = 0.035f, Kneels = 0.6f, Stands = 0.75f;

    /// <summary>How far a leg gives way before the foot slips after all, and the share of it that is left after a step in the air.</summary>
    private const float MostReach = 0.25f, Returns = 0.8f;

    /// <summary>The share of its length to which a leg is pulled at most.</summary>
    private const float Straight = 0.97f;

    /// <summary>Whose sole moves further in one step was put somewhere else.</summary>
    private const float Jump = 0.4f;

    private readonly Vector3[] soles = new Vector3[Soles.Count];
    private readonly Vector3[] shifts = new Vector3[2], previous = new Vector3[2];
    private bool isKnown;

    public void Forget()
    {
        isKnown = false;
        shifts.AsSpan().Clear();
        previous.AsSpan().Clear();
    }

    /// <summary>After each step: takes back by how far the lowest part of each standing foot has slipped.</summary>
    public void Follow(ReadOnlySpan<Matrix4x4> bones, ReadOnlySpan<LimbGoal> goals, Transform body, float seconds)
    {
        shifts.CopyTo(previous, 0);
        if (seconds <= 0f) return;
        Span<Vector3> now = stackalloc Vector3[Soles.Count];
        Soles.Place(bones, now);
        float upright = Scalars.ShareOf(Kneels, Stands, bones[0].M42);
        for (int foot = 0; foot < 2; foot++)
        {
            int toes = foot * 2, heel = toes + 1, lowest = now[toes].Y < now[heel].Y ? toes : heel;
            float height = now[lowest].Y, hold = upright * (1f - Scalars.ShareOf(Holds, IsFree, height));
            now[toes] = body.ToWorldPoint(now[toes]);
            now[heel] = body.ToWorldPoint(now[heel]);
            var slip = (now[lowest] - soles[lowest]).Flat();
            var shift = !isKnown || slip.Length() > Jump ? Vector3.Zero
                : Vectors.ClampLength(shifts[foot].Flat() * Scalars.Blend(Returns, 1f, hold) - slip * hold, MostReach);
            // A foot that is led to the ball has to get there.
            shifts[foot] = shift.WithY(MathF.Max(0f, -height)) * (1f - goals[foot].PositionWeight);
        }

        now.CopyTo(soles);
        isKnown = true;
    }

    /// <summary>Bends the legs so that the feet are where they stand.</summary>
    public void Lead(Span<Matrix4x4> bones, Transform body, float share)
    {
        for (int foot = 0; foot < 2; foot++)
        {
            var shift = Vector3.Lerp(previous[foot], shifts[foot], share);
            if (shift.LengthSquared() > 0.00001f) Bend(bones[(int)(foot == 0 ? Bone.LeftThigh : Bone.RightThigh)..], body.ToLocalDirection(shift));
        }
    }

    /// <summary>The knee bends for the distance, and then the whole leg turns at the hip. The foot only goes along.</summary>
    /// <param name="leg">Thigh, shin, foot and toes.</param>
    private static void Bend(Span<Matrix4x4> leg, Vector3 shift)
    {
        Vector3 hip = leg[0].Translation, knee = leg[1].Translation, ankle = leg[2].Translation, place = ankle + shift;
        float upper = Vector3.Distance(hip, knee), lower = Vector3.Distance(knee, ankle);
        float posed = Vector3.Distance(hip, ankle);
        // A leg that is pulled quite straight would snap when it lets go.
        float reach = MathF.Min(Vector3.Distance(hip, place), MathF.Max(posed, (upper + lower) * Straight));
        float bend = KneeAt(reach) - KneeAt(posed);
        var knees = Quaternion.CreateFromAxisAngle(Vector3.Normalize(Vector3.TransformNormal(Vector3.UnitX, leg[0])), bend);
        Vector3 from = Vector3.Normalize(knee + Vector3.Transform(ankle - knee, knees) - hip), to = Vector3.Normalize(place - hip);
        var hips = Quaternion.Normalize(new Quaternion(Vector3.Cross(from, to), 1f + Vector3.Dot(from, to)));
        Turn(ref leg[0], hips, hip);
        Turn(ref leg[1], hips * knees, hip + Vector3.Transform(knee - hip, hips));
        var moved = leg[1].Translation + Vector3.Transform(ankle - knee, hips * knees) - ankle;
        leg[2].Translation += moved;
        leg[3].Translation += moved;

        float KneeAt(float distance) =>
            MathF.PI - MathF.Acos(Math.Clamp((upper * upper + lower * lower - distance * distance) / (2f * upper * lower), -1f, 1f));
    }

    private static void Turn(ref Matrix4x4 bone, Quaternion turn, Vector3 place)
    {
        bone.Translation = Vector3.Zero;
        bone *= Matrix4x4.CreateFromQuaternion(turn);
        bone.Translation = place;
    }
}
