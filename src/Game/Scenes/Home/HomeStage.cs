using System.Numerics;
using Whistlemark.Art.Animation;
using Whistlemark.Art.Ball;
using Whistlemark.Art.Bodies;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.UI;
using Whistlemark.Presentation;
using Whistlemark.Scenes.Divere;

namespace Whistlemark.Scenes.Home;

/// <summary>
/// The referee under the floodlights, behind the menu. The menu never waits for him: stadium and body are made
/// beside the game, and the night lifts when they are there.
/// </summary>
public sealed class HomeStage : Component
{
    private const float FadeSeconds = 0.7f, SecondsBetweenCards = 9f;

    /// <summary>Metres from the middle of the picture to the referee, on the far side from the menu.</summary>
    private const float Aside = 1.72f;

    /// <summary>Degrees, and width over height of the narrowest picture that has room for him.</summary>
    private const float Lens = 30f, Narrowest = 1.3f;

    private static readonly Vector3 eye = new(0f, Pitch.GroundHeight + 1.34f, Pitch.GoalLineA + 47f);
    private static readonly Vector3 spot = new(0f, Pitch.GroundHeight, eye.Z - 7.1f);

    /// <summary>What hides the stage until it stands.</summary>
    public required Image curtain;

    private SceneObject? referee;
    private SceneObject? ball;
    private Transform? spotlight;
    private Camera? view;
    private Animator? animator;
    private HeldCard? card;
    private double raisedAt = -1;

    /// <summary>He lifts the whistle to his mouth, if he is there already.</summary>
    public void Whistle() => animator.OrNone()?.SetTrigger("whistle");

    protected override void OnFirstFrame()
    {
        if (GameWindow.IsOpen) StartSequence(CoRaise());
    }

    protected override void OnEnable() => Texts.LocaleChanged += Arrange;

    protected override void OnDisable() => Texts.LocaleChanged -= Arrange;

    protected override void OnUpdate()
    {
        if (raisedAt < 0) return;
        // In a narrow window he would stand outside the picture.
        view!.FieldOfView = 2f * Rotations.ToDegrees * MathF.Atan(MathF.Tan(Lens / 2f * Rotations.ToRadians) * MathF.Max(1f, Narrowest / view.Aspect));
        float night = 1f - Scalars.ShareOf(0f, FadeSeconds, (float)(GameTime.RealNow - raisedAt));
        curtain.Colour = curtain.Colour.WithOpacity(night);
        if (night <= 0f && curtain.Owner.ActiveSelf) curtain.Owner.SetActive(false);
    }

    private IEnumerator<Wait> CoRaise()
    {
        yield return Wait.For(Task.Run(static () =>
        {
            BodyModel.Prepare();
            StadiumModel.Arena.Prepare();
            MowingPatterns.All[0].Prepare();
            Noise.Turf.Prepare();
        }));
        Build();
        // The first picture uploads everything; it is still dark then.
        yield return Wait.Frame;
        yield return Wait.Frame;
        raisedAt = GameTime.RealNow;
        yield return Wait.Seconds(0.5f);
        while (true)
        {
            yield return Wait.For(StartSequence(CoShowCard()));
            yield return Wait.Seconds(SecondsBetweenCards);
        }
    }

    private void Build()
    {
        PitchPart.Build();
        var stadium = new SceneObject("Stadium").At(new Vector3(0f, Pitch.GroundHeight, 0f));
        StadiumModel.Arena.BuildBelow(stadium);
        BoardsPart.BuildBelow(stadium);
        BoardsPart.BuildRibbon(stadium);
        foreach (var block in stadium.Child("Fans/MatchColorFans")!.GetAllInChildren<MeshRenderer>(includeInactive: true))
            block.SharedMaterial = CrowdClothes.All[0];
        var flags = stadium.Child($"Fans/{StadiumModel.FlagsName}")!.Get<MeshRenderer>()!;
        flags.Overrides.SetColour("_Color", Colour.Hex("#2E5FC0"));
        flags.Overrides.SetColour("_SecondColor", Colour.Hex("#DDE6F5"));
        // The boards stay on over night, but low.
        foreach (var board in stadium.GetAllInChildren<MeshRenderer>(includeInactive: true))
            if (board.SharedMaterial?.Shader == StadiumShaders.Led) board.Overrides.SetColour("_Color", new Colour(0.42f, 0.46f, 0.55f));
        BuildNight();
        var camera = new SceneObject("Camera");
        camera.Transform.SetPose(eye, Rotations.Euler(-0.6f, 180f, 0f));
        view = camera.Add(new Camera { FieldOfView = Lens, Far = 700f });
        camera.Add<AudioListener>();

        referee = new SceneObject("Referee");
        animator = Footballer.AddTo(referee, Person.Referee, Outfit.RefereeAtHome).Animator;
        animator.Controller = People.Referee;
        card = HeldCard.AddTo(animator);
        ball = new SceneObject("Ball");
        ball.Transform.LocalScale = new Vector3(Pitch.BallRadius);
        ball.Add(new MeshRenderer { Mesh = BallModel.Mesh, SharedMaterial = BallModel.Leather, CastsShadow = true });
        Arrange(Texts.Selected);
    }

    /// <summary>The picture is composed for the side from which the menu is read.</summary>
    private void Arrange(Locale locale)
    {
        if (!referee.IsAlive() || !ball.IsAlive()) return;
        // The camera looks down the pitch, where its right is the pitch's left.
        float side = locale.RightToLeft ? Aside : -Aside;
        referee.Transform.SetPose(spot + new Vector3(side, 0f, 0f), Rotations.Euler(0f, side * -7f, 0f));
        // The light comes from the menu's side, so that his shadow falls away from it.
        spotlight!.Rotation = Rotations.Look(new Vector3(side * 0.32f, -0.70f, -0.42f));
        ball.Transform.Position = spot + new Vector3(side * 0.42f, Pitch.BallRadius, 0.75f);
    }

    private void BuildNight()
    {
        var sky = new SceneObject("Sky");
        SkyPart.BuildDome(sky).SharedMaterial = Skies.Night;
        // One floodlight finds him and leaves the rest of the ground to the night.
        var lamp = new SceneObject("Spotlight", sky.Transform);
        spotlight = lamp.Transform;
        lamp.Add(new Light { Kind = LightKind.Sun, Colour = new Vector3(2.5f, 2.45f, 2.25f) });
        sky.Add(new Atmosphere
        {
            SkyLight = new(0.17f, 0.24f, 0.39f), GroundLight = new(0.06f, 0.09f, 0.09f), FogColour = new(0.02f, 0.03f, 0.05f), FogStart = 30f, FogEnd = 190f,
            Roof = new RoofOpening(new Vector2(spot.X, spot.Z - 1f), new Vector2(6f, 4f), 4f, Pitch.GroundHeight) { Softness = 8f },
        });
    }

    private IEnumerator<Wait> CoShowCard()
    {
        if (animator is not { } body || card is null) yield break;
        int arm = body.LayerIndex("Card Show Upper Body");
        body.SetLayerWeight(arm, 1f);
        body.SetBool("IsShowCard", true);
        yield return Wait.Seconds(0.25f);
        card.Show(true);
        yield return Wait.Seconds(1.7f);
        card.Show(false);
        body.SetBool("IsShowCard", false);
    }
}
