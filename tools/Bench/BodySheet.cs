/*
 * Photographs a rendered body at moments of a motion and saves the pictures as one contact sheet.
 * Run opens the window, loads an empty scene and has BuildScene add lawn, camera and body. With
 * --do it plays a script of moves and takes a picture whenever one is due; otherwise it sets a
 * single clip to even fractions of its length. Both ways collect their pictures through the local
 * Take, and the result is 0 only if the file was saved.
 */
using System.Numerics;
using Raylib_cs;
using Whistlemark.Art.Animation;
using Whistlemark.Art.Ball;
using Whistlemark.Art.Bodies;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Rendering;
using Camera = Whistlemark.Engine.Rendering.Camera;
using Material = Whistlemark.Engine.Rendering.Material;
using Mesh = Whistlemark.Engine.Rendering.Mesh;

namespace Whistlemark.Bench;

/// <summary>The contact sheet of a motion with a footballer of flesh and blood, which takes a window.</summary>
internal static class BodySheet
{
    private const int Frames = 12;

    public static int Run(string name, string file, Arguments arguments)
    {
        GameWindow.Open("Whistlemark bench", 420, 420);
        Runtime.Start(seed: 1);
        AppServices.Create();
        SceneManager.Register(new SceneDefinition("Film", static _ => { }));
        SceneManager.Load("Film");
        Runtime.Step();

        // The side view wins over the front view, and both win over --angle.
        float angle = arguments.Has("side") ? 90f : arguments.Has("front") ? 0f : (float)arguments.Number("angle", 50);
        var animator = BuildScene(angle, (float)arguments.Number("size", 2.4));
        if (arguments.Has("ball")) GiveBall(animator);
        var pictures = new List<Image>();
        if (arguments.Has("do"))
        {
            string moves = arguments.Text("do", "");
            animator.Controller = MovesFilm.ControllerOf(name);
            float every = MovesFilm.Length(moves) / Frames;
            // The number of pictures taken tells when the next is due: at one every 0.5 s, the
            // fourth waits for 1.5 s.
            foreach (float time in MovesFilm.Play(animator, moves))
                if (time >= pictures.Count * every) Take();
        }
        else
        {
            var clip = Motions.Get(name);
            var controller = new AnimatorController(name);
            controller.AddLayer("Base Layer").Add(name, clip);
            animator.Controller = controller;
            // Stops the clip from running on during the step below, which would carry it past the
            // moment asked for.
            animator.Speed = 0f;
            for (int i = 0; i < Frames; i++)
            {
                // A loop divides by 12, since its end looks like its start and would appear twice.
                // Other clips divide by 11, so that the last picture shows their very end.
                animator.Play(name, normalizedTime: (float)i / (clip.Loops ? Frames : Frames - 1));
                Runtime.Step();
                Take();
            }
        }

        bool saved = Raylib.ExportImage(Shot.ContactSheet([.. pictures]), file);
        GameWindow.Close();
        return saved ? 0 : 1;

        void Take()
        {
            GameWindow.Draw();
            pictures.Add(WindowCapture.Take());
        }
    }

    /// <summary>Puts the ball where a thrower holds it.</summary>
    private static void GiveBall(Animator animator)
    {
        // Hangs on the hand's bone, so it follows the hand; the position and scale below are
        // measured in that bone's space.
        var ball = new SceneObject("Ball", animator.BoneTransform(Bone.RightHand));
        ball.Transform.LocalPosition = new Vector3(0.075f, 0.128f, 0.1f);
        ball.Transform.LocalScale = new Vector3(0.11f);
        ball.Add(new MeshRenderer { Mesh = BallModel.Mesh, SharedMaterial = BallModel.Leather });
    }

    private static Animator BuildScene(float angle, float size)
    {
        var grass = new MeshData();
        grass.AddQuad(new(-40f, 0f, -40f), new(-40f, 0f, 40f), new(40f, 0f, 40f), new(40f, 0f, -40f), Colour.White);
        new SceneObject("Lawn").Add(new MeshRenderer
        {
            Mesh = new Mesh("Lawn", grass),
            CatchesShadows = true,
            SharedMaterial = new Material("Lawn", ShaderProgram.Ground) { Queue = RenderQueue.Ground, Colour = Colour.Hex("#4C7F33") },
        });

        var camera = new SceneObject("Camera");
        var direction = Rotations.Euler(0f, angle, 0f);
        // Turns the camera's place round the upright axis, so the angle changes the side seen but
        // not the distance of 9 or the height of 2.6.
        var eye = Vector3.Transform(new Vector3(0f, 2.6f, 9f), direction);
        camera.Transform.SetPose(eye, Rotations.Look(new Vector3(0f, size * 0.38f, 0f) - eye));
        // Opens just wide enough to span the wanted size at a distance of 9: for 2.4 that is twice
        // atan(1.2 / 9), about 15 degrees.
        camera.Add(new Camera { FieldOfView = 2f * MathF.Atan(size / 2f / 9f) * 180f / MathF.PI });
        return Footballer.AddTo(new SceneObject("Marlow"), Person.Named("Marlow"), Outfit.Of(Clubs.Of(0).First())).Animator;
    }
}
