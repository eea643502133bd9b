using System.Numerics;

namespace Whistlemark.Engine.Physics;

/// <summary>
/// What a ball touches and which triggers it is in. Comparing each step with the last gives the enter, stay and
/// exit calls, so a ball that is put elsewhere, switched off or taken in hand leaves like any other.
/// </summary>
internal sealed class Touches(RigidBody ball)
{
    /// <summary>A ball that trembles against a leg touches it once, not ten times.</summary>
    private const float ReleaseGap = 0.02f;

    private readonly List<Touch> touches = [];

    private enum Moment
    {
        Enter,
        Stay,
        Exit,
    }

    public void BeginStep()
    {
        touches.RemoveAll(static touch => touch.Over);
        for (int i = 0; i < touches.Count; i++) touches[i] = touches[i] with { Now = false, New = false };
    }

    /// <summary>The first contact with a thing in a step is the one that is reported.</summary>
    public void Note(Collider other, Vector3 point, Vector3 normal, Vector3 before, Vector3 after)
    {
        int known = touches.Count - 1;
        while (known >= 0 && (touches[known].What.Other != other || touches[known].Over)) known--;
        if (known >= 0 && touches[known].Now) return;
        var touch = new Touch(new Collision(other, point, normal, before, after), Now: true, New: known < 0);
        if (known < 0) touches.Add(touch);
        else touches[known] = touch;
    }

    /// <summary>Holds on to what the ball has barely parted from.</summary>
    public void KeepNear(Vector3 center, float radius)
    {
        for (int i = 0; i < touches.Count; i++)
        {
            var touch = touches[i];
            if (touch.Now || touch.What.Other is not { Running: true, IsTrigger: false } other) continue;
            if (other.Distance(other.StepEnd, center, out _) < radius + ReleaseGap) touches[i] = touch with { Now = true };
        }
    }

    public void Report()
    {
        for (int i = 0; i < touches.Count; i++)
        {
            var touch = touches[i];
            if (touch.Over) continue;
            if (!touch.Now) touches[i] = touch with { Over = true };
            Tell(touch.What, !touch.Now ? Moment.Exit : touch.New ? Moment.Enter : Moment.Stay);
        }
    }

    public void EndAll()
    {
        for (int i = 0; i < touches.Count; i++)
        {
            var touch = touches[i];
            if (touch.Over) continue;
            touches[i] = touch with { Over = true };
            Tell(touch.What, Moment.Exit);
        }
    }

    private void Tell(in Collision met, Moment moment)
    {
        TellObject(ball.Owner, met, moment);
        if (ball.Shape is not { } shape) return;
        var mirrored = met with { Other = shape, Normal = -met.Normal };
        TellObject(met.Other.Owner, mirrored, moment, met.Other.IsTrigger);
        if (met.Other.Body is { } body && body.Owner != met.Other.Owner) TellObject(body.Owner, mirrored, moment, met.Other.IsTrigger);
    }

    private static void TellObject(SceneObject target, in Collision met, Moment moment) => TellObject(target, met, moment, met.Other.IsTrigger);

    private static void TellObject(SceneObject target, in Collision met, Moment moment, bool trigger)
    {
        for (int i = 0; i < target.Components.Count; i++)
        {
            var component = target.Components[i];
            if (!component.Running || !component.Hooks.Contacts) continue;
            try
            {
                switch (moment)
                {
                    case Moment.Enter when trigger: component.OnTriggerEnter(met.Other); break;
                    case Moment.Stay when trigger: component.OnTriggerStay(met.Other); break;
                    case Moment.Exit when trigger: component.OnTriggerExit(met.Other); break;
                    case Moment.Enter: component.OnCollisionEnter(met); break;
                    case Moment.Stay: component.OnCollisionStay(met); break;
                    default: component.OnCollisionExit(met); break;
                }
            }
            catch (Exception error)
            {
                ComponentLife.Report(component, error);
            }
        }
    }

    private readonly record struct Touch(Collision What, bool Now, bool New, bool Over = false);
}
