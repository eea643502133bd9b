namespace Whistlemark.Engine.Animation;

/// <summary>What one animator does on one layer: the state that plays, and the one that is taking over.</summary>
internal sealed class LayerPlayback
{
    /// <summary>Seconds in which the body follows a layer that is switched on or off, lest gestures snap.</summary>
    private const float WeightEasing = 0.15f;

    private static readonly PoseMix scratch = new();

    private readonly AnimatorLayer layer;
    private readonly ParameterValues parameters;
    private readonly float startPlace;
    private readonly PoseMix leftBehind = new();
    private Playing current;
    private Playing next;
    private Request request;
    private float fade;
    private float faded;
    private bool fadesFromPose;
    private float posedWeight;

    /// <summary>With these values and on the way to this state, no way that is open from everywhere led on.</summary>
    private (int Changes, AnimatorState? HeadedFor) closed = (-1, null);

    /// <param name="startPlace">This person's own place in loops that may begin anywhere, 0..1.</param>
    public LayerPlayback(AnimatorLayer layer, ParameterValues parameters, float startPlace)
    {
        this.layer = layer;
        this.parameters = parameters;
        this.startPlace = startPlace;
        Weight = posedWeight = layer.Weight;
        if (layer.States.Count > 0) current = Enter(layer.States[0], 0f);
    }

    public float Weight { get; set; }

    public bool IsFading => next.State is not null;

    public StateInfo Current => Describe(current);

    public StateInfo Next => Describe(next);

    /// <summary>What the body shows on the layer now, so that it can be shown again; what was just asked for counts as begun.</summary>
    public LayerMoment Moment
    {
        get
        {
            var (from, to, share, seconds) = request.State is { } wanted
                ? (Leading, Enter(wanted, request.Place), 0f, request.Fade)
                : (current, next, IsFading ? faded / fade : 0f, IsFading ? fade : 0f);
            return new(from.State?.FullPathHash ?? 0, (float)from.Place, posedWeight, to.State?.FullPathHash ?? 0, (float)to.Place, share, seconds);
        }
        set
        {
            if (layer.Find(value.State) is not { } state) return;
            current = new Playing { State = state, Place = value.Place };
            next = new Playing { State = layer.Find(value.NextState), Place = value.NextPlace };
            (fade, faded) = (value.FadeSeconds, value.FadeSeconds * value.Fade);
            posedWeight = value.Weight;
            fadesFromPose = false;
            request = default;
            if (IsFading && fade <= 0f) Arrive();
        }
    }

    /// <summary>The state that shows more, which is left when something else is asked for.</summary>
    private Playing Leading => IsFading && faded * 2f >= fade ? next : current;

    /// <summary>Asks for a state; it is entered at the next step, and the latest wish counts.</summary>
    public void Ask(AnimatorState state, float fadeSeconds, float place) => request = new Request(state, fadeSeconds, place);

    public void Advance(float seconds)
    {
        posedWeight = Scalars.MoveTowards(posedWeight, Weight, seconds / WeightEasing);
        if (current.State is null) return;
        if (request.State is { } wanted)
        {
            Go(wanted, request.Fade, request.Place);
            request = default;
        }

        // Whoever takes over leads already: two at once would do everything twice.
        (next.State ?? current.State).Motion.Follow(parameters, seconds);
        Advance(ref current, seconds);
        if (IsFading)
        {
            Advance(ref next, seconds);
            faded += seconds;
            if (faded >= fade) Arrive();
        }

        // While no time passes, nothing leads on: only what is asked for is shown.
        if (seconds > 0f) TakeTransition();
    }

    /// <summary>Lays what the layer does over the pose; the first layer makes the pose.</summary>
    public void Pose(Span<float> pose, PoseMix mix, bool isFirst)
    {
        if (current.State is null || (!isFirst && posedWeight <= 0f)) return;
        Mix(mix);
        if (isFirst) mix.WriteTo(pose);
        else mix.LayOver(pose, layer.Mask, Scalars.SmoothStep(0f, 1f, posedWeight));
    }

    private void Mix(PoseMix mix)
    {
        mix.Clear();
        float share = IsFading ? Scalars.SmoothStep(0f, 1f, faded / fade) : 0f;
        if (fadesFromPose) mix.Add(leftBehind, 1f - share);
        else Add(current, mix, 1f - share);
        if (IsFading) Add(next, mix, share);
    }

    private void Add(in Playing playing, PoseMix mix, float weight)
    {
        if (weight <= 0f) return;
        var motion = playing.State!.Motion;
        float place = motion.Loops ? (float)(playing.Place - Math.Floor(playing.Place)) : (float)Math.Clamp(playing.Place, 0, 1);
        motion.AddTo(mix, place, weight, parameters);
    }

    private void Advance(ref Playing playing, float seconds)
    {
        var state = playing.State!;
        playing.Place += seconds * state.Speed * MultiplierOf(state) / state.Motion.LengthWith(parameters);
    }

    private void TakeTransition()
    {
        var headedFor = next.State ?? current.State;
        if ((parameters.Changes, headedFor) != closed)
        {
            if (TakeFirstOpen(layer.FromAny, 0, except: headedFor)) return;
            closed = (parameters.Changes, headedFor);
        }

        if (!IsFading) TakeFirstOpen(current.State!.Transitions, current.Place);
    }

    private bool TakeFirstOpen(List<Transition> ways, double place, AnimatorState? except = null)
    {
        foreach (var way in ways)
        {
            if (way.To == except || !way.IsOpen(place, parameters)) continue;
            way.UseUpTriggers(parameters);
            Go(way.To, way.Fade, 0f);
            return true;
        }

        return false;
    }

    private void Go(AnimatorState to, float seconds, float place)
    {
        if (IsFading)
        {
            // Called off half way: the body leaves from the very pose it is in.
            Mix(scratch);
            leftBehind.CopyFrom(scratch);
            current = Leading;
            fadesFromPose = true;
        }

        next = Enter(to, place);
        fade = seconds;
        faded = 0f;
        if (fade <= 0f) Arrive();
    }

    private void Arrive()
    {
        current = next;
        next = default;
        fadesFromPose = false;
    }

    private Playing Enter(AnimatorState state, float place) => new() { State = state, Place = state.StartsAnywhere && place == 0f ? startPlace : place };

    private StateInfo Describe(in Playing playing) =>
        playing.State is { } state ? new StateInfo(state, playing.Place, state.Motion.LengthWith(parameters), MultiplierOf(state)) : default;

    private float MultiplierOf(AnimatorState state) => state.SpeedIndex < 0 ? 1f : parameters[state.SpeedIndex];

    private struct Playing
    {
        public AnimatorState? State;
        public double Place;
    }

    private readonly record struct Request(AnimatorState? State, float Fade, float Place);
}
