/*
 * Shows three people side by side whose faces move through blend shapes while the replay recorders
 * watch. The shapes are computed from the body's corners by Pull and belong to one model that all
 * three share. Build puts that model on each renderer, adds the recorders and a FacePuller, and
 * ends with the camera and the replay panel. From then on FacePuller sets the weights each frame
 * from the clock alone.
 */
using System.Numerics;
using Rewindle;
using Rewindle.Recorders;
using Whistlemark.Art.Bodies;
using Whistlemark.Art.Bodies.Shapes;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Rendering;
using Whistlemark.Match;
using Whistlemark.Scenes.Divere;

namespace Whistlemark.Bench.Scenes;

/// <summary>People who pull faces, recorded as they do, and a panel to see it again.</summary>
public static class FacesDemo
{
    public static readonly SceneDefinition Definition = new("Faces", Build);

    /// <summary>The common body with a face that can move.</summary>
    private static readonly SkinnedModel model = new("Person with a moving face", static () => BodyModel.Model.Meshes)
    {
        Shapes =
        [
            new BlendShape("Smile", static p => Pull(p, Heads.At(0.026f, -0.056f, 0.085f), 0.028f, new(0.008f, 0.017f, -0.005f))
                + Pull(p, Heads.At(0.042f, -0.022f, 0.066f), 0.034f, new(0.006f, 0.010f, 0.008f))),
            new BlendShape("Surprise", static p => Pull(p, Heads.At(0.025f, 0.032f, 0.08f), 0.03f, new(0f, 0.018f, 0f))
                + Pull(p, Heads.At(0f, -0.1f, 0.062f), 0.062f, new(0f, -0.032f, 0f))),
            new BlendShape("Puff", static p => Pull(p, Heads.At(0.052f, -0.048f, 0.052f), 0.07f, new(0.032f, 0f, 0.014f))),
        ],
    };

    private static void Build(Scene scene)
    {
        GroundPart.Build();
        var (home, away) = PlayersPart.DefaultClubs();
        string[] names = ["Marlow", "Oduya", "Kestrel"];
        for (int i = 0; i < names.Length; i++)
        {
            var person = new SceneObject(names[i]);
            // They stand half a metre apart, the outer two turned 14 degrees inwards to the
            // camera.
            person.Transform.SetPose(Pitch.Centre.WithY(PitchGround.Height) + new Vector3((i - 1) * 0.5f, 0f, 0f), Rotations.Euler(0f, (1 - i) * 14f, 0f));
            person.Add<ReplayObject>();
            var body = Footballer.AddTo(person, Person.Named(person.Name), i == 1 ? away : home);
            body.Animator.Controller = Art.Animation.People.Player;
            var skin = person.GetInChildren<SkinnedRenderer>()!;
            // The common model has to give way to the one with shapes, since FacePuller sets
            // weights by the names that are defined there.
            skin.Model = model;
            skin.Owner.Add(new ReplayBlendShape());
            person.Add(new FacePuller { Skin = skin, Number = i });
        }

        var camera = new SceneObject("Camera");
        camera.Transform.SetPose(Pitch.Centre.WithY(PitchGround.Height) + new Vector3(0f, 1.72f, 2.6f), Rotations.Look(new Vector3(0f, -0.035f, -1f)));
        camera.Add(new Camera { FieldOfView = 17f });
        ReplayPanel.Build();
    }

    /// <summary>Draws the flesh around a point, and its twin on the other side of the face, in a direction.</summary>
    private static Vector3 Pull(Vector3 corner, Vector3 at, float radius, Vector3 way)
    {
        // The corner is mirrored to the positive side before it is measured, so one point
        // describes both cheeks, and the sideways part of the pull is mirrored back. A way of
        // 0.008 in x becomes -0.008 on the other side.
        float side = corner.X < 0f ? -1f : 1f;
        float away = Vector3.Distance(corner * new Vector3(side, 1f, 1f), at) / radius;
        // The pull is full at the point itself, half at half the radius and fades to nothing at
        // the radius, so the skin shows no edge.
        return way * new Vector3(side, 1f, 1f) * Scalars.SmoothStep(1f, 0f, away);
    }
}

/// <summary>Goes from one face to the next and back to none.</summary>
internal sealed class FacePuller : Component
{
    private const float FaceSeconds = 1.6f;
    private static readonly string[] faces = ["Smile", "Surprise", "Puff"];

    public required SkinnedRenderer Skin { get; init; }

    public required int Number { get; init; }

    protected override void OnUpdate()
    {
        // The whole part of the time picks the face and the rest its strength, which goes 0, 1, 0
        // along half a sine, so faces change while the weight is zero. At 4 seconds the time is
        // 2.5, and number 1 has face (2 + 1) % 3 = 0, "Smile", at full strength.
        float time = (float)GameTime.Now / FaceSeconds;
        Skin.ShapeWeights.Clear();
        Skin.SetShapeWeight(faces[((int)time + Number) % faces.Length], MathF.Sin(time % 1f * MathF.PI));
    }
}
