/*
 * Draws twelve moments of each motion as paper figures with their heights and saves them all as
 * one PNG. Run gathers strips, either from OfClip, which samples a clip directly, or from OfMoves,
 * which steps the runtime through a script, and then draws them one below the other. A strip
 * carries its title and its posed bones, so the drawing is the same for both. With --body the work
 * goes to BodySheet instead.
 */
using System.Globalization;
using System.Numerics;
using SkiaSharp;
using Whistlemark.Art.Animation;
using Whistlemark.Engine.Animation;

namespace Whistlemark.Bench;

/// <summary>Draws motions as contact sheets: twelve moments in a row tell at once whether somebody floats or folds.
/// Below each stand the time, the height of the hips, and that of the left and right sole.</summary>
internal static class ClipSheet
{
    private const int Frames = 12, Width = 1560, Heading = 20;
    private static readonly SKColor grass = new(0x8f, 0xb3, 0x72);

    public static int Run(Arguments arguments)
    {
        if (arguments[0] is not { } name || arguments[1] is not { } file) return 2;
        if (arguments.Has("body")) return BodySheet.Run(name, file, arguments);
        // The name is read in three ways: with --do it is a person, otherwise the word all or a
        // list of clips with commas between.
        List<Strip> strips = arguments.Has("do")
            ? [OfMoves(name, arguments)]
            : [.. (name == "all" ? [.. Motions.Names] : name.Split(',')).Select(clip => OfClip(Motions.Get(clip), arguments))];

        // One motion gets two rows of large pictures, several get a row each.
        int columns = strips.Count == 1 ? Frames / 2 : Frames, rows = Frames / columns;
        // A single strip has 6 by 2 cells of 260 by 250 pixels; several strips have 12 cells each,
        // 130 by 165.
        int cellWidth = Width / columns, cellHeight = strips.Count == 1 ? 250 : 165;
        float scale = (float)arguments.Number("scale", cellHeight * 0.38);
        float angle = arguments.Has("side") ? 90f : arguments.Has("front") ? 0f : (float)arguments.Number("angle", 50);

        // Each strip takes its heading and its rows: three strips need 3 * (20 + 165) = 555
        // pixels.
        using var surface = SKSurface.Create(new SKImageInfo(Width, strips.Count * (Heading + rows * cellHeight)));
        var canvas = surface.Canvas;
        canvas.Clear(grass);
        foreach (var strip in strips)
        {
            Write(canvas, strip.Title, 6, 15);
            for (int i = 0; i < Frames; i++)
            {
                var (time, bones) = strip.Frames[i];
                canvas.Save();
                // With six columns, moment 7 lands in column 1 of row 1, at 260 across and 20 +
                // 250 = 270 down. Restore takes back this shift and the clipping, so the next cell
                // starts from the strip's corner again.
                canvas.Translate(i % columns * cellWidth, Heading + i / columns * cellHeight);
                canvas.ClipRect(new SKRect(0, 0, cellWidth, cellHeight));
                new PaperFigure(canvas, angle, scale, new SKPoint(cellWidth / 2f, cellHeight * 0.9f)).Draw(bones);
                // M42 is the upward part of a bone's position.
                string heights = $"{time:0.00}  {bones[0].M42:0.00}  {Sole(bones, Bone.LeftFoot):0.00}/{Sole(bones, Bone.RightFoot):0.00}";
                Write(canvas, heights, 4, cellHeight - 4);
                canvas.Restore();
            }

            // Isn't taken back, unlike the shift of a cell: the strips add up, and each draws as
            // if it began at the top.
            canvas.Translate(0, Heading + rows * cellHeight);
        }

        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 90);
        using var stream = File.Create(file);
        data.SaveTo(stream);
        return 0;
    }

    private static Strip OfClip(Clip clip, Arguments arguments)
    {
        float from = (float)arguments.Number("from", 0), to = (float)arguments.Number("to", clip.Length);
        var frames = new (float, Matrix4x4[])[Frames];
        for (int i = 0; i < Frames; i++)
        {
            // A loop stops one part short of the end, which would repeat its start: 1.2 s gives 0
            // to 1.1. Other clips reach the end: 2.2 s gives 0 to 2.2 in steps of 0.2.
            float time = from + (to - from) * i / (clip.Loops ? Frames : Frames - 1);
            frames[i] = (time, Pose(clip, time));
        }

        return new Strip(Describe(clip, arguments.Has("feet")), frames);
    }

    private static Strip OfMoves(string person, Arguments arguments)
    {
        string moves = arguments.Text("do", "");
        Runtime.Start(seed: 1);
        SceneManager.Register(new SceneDefinition("Film", static _ => { }));
        SceneManager.Load("Film");
        Runtime.Step();
        var animator = new SceneObject(person).Add(new Animator { Controller = MovesFilm.ControllerOf(person) });
        // The whole film is run before any moment is chosen, so each step needs its own copy of
        // the bones.
        var film = MovesFilm.Play(animator, moves).Select(time => (time, animator.BoneMatrices.ToArray())).ToList();
        // Seconds become places in the film at 60 steps a second. The default of 1000 s simply
        // means the end, as the last place is capped.
        int first = (int)(arguments.Number("from", 0) * 60), last = Math.Min(film.Count - 1, (int)(arguments.Number("to", 1000) * 60));
        // Both ends are included: from 0 to 110 it picks 0, 10, 20 and so on up to 110.
        return new Strip($"{person}: {moves}", [.. Enumerable.Range(0, Frames).Select(i => film[first + (last - first) * i / (Frames - 1)])]);
    }

    /// <summary>A body at a moment of a motion, on its feet.</summary>
    public static Matrix4x4[] Pose(Clip clip, float time)
    {
        Span<float> pose = stackalloc float[Channels.Count];
        Span<Quaternion> turns = stackalloc Quaternion[Skeleton.BoneCount];
        var bones = new Matrix4x4[Skeleton.BoneCount];
        // The order matters: sampling fills the channels, Turn makes rotations of them, and
        // PlaceOnGround needs both to place the bones.
        clip.Sample(time, pose);
        Posing.Turn(pose, turns);
        Posing.PlaceOnGround(pose, turns, bones);
        return bones;
    }

    /// <summary>Height of the lowest part of a foot above the ground.</summary>
    private static float Sole(Matrix4x4[] bones, Bone foot)
    {
        float heel = Vector3.Transform(new Vector3(0, -0.045f, -0.03f), bones[(int)foot]).Y - 0.04f;
        // Relies on the toes coming right after their foot in the order of the bones.
        float toes = Vector3.Transform(new Vector3(0, 0, 0.035f), bones[(int)foot + 1]).Y - 0.03f;
        // The lower of heel and toes counts, and a foot sunk into the ground shows as 0.
        return MathF.Max(0f, MathF.Min(heel, toes));
    }

    private static string Describe(Clip clip, bool withFeet)
    {
        string title = string.Create(CultureInfo.InvariantCulture, $"{clip.Name}   {clip.Length:0.00} s{(clip.Loops ? ", loops" : "")}");
        // A clip without a single measured step keeps the plain title, even if the feet were asked
        // for.
        if (!withFeet || Array.TrueForAll(Gait.MeasureSteps(clip, 24), static step => step is null)) return title;
        // The speed that keeps a planted foot in place; where it swings much, the foot slides.
        var steps = Gait.MeasureSteps(clip, 24).Select(static step => step is { } speed ? speed.Length().ToString("0.0", CultureInfo.InvariantCulture) : "-");
        return title + string.Create(CultureInfo.InvariantCulture, $"   feet at {Gait.Of(clip).Speed:0.00} m/s: {string.Join(' ', steps)}");
    }

    private static void Write(SKCanvas canvas, string text, float x, float y)
    {
        using var ink = new SKPaint { Color = SKColors.Black, IsAntialias = true };
        using var font = new SKFont(SKTypeface.Default, 12);
        canvas.DrawText(text, x, y, SKTextAlign.Left, font, ink);
    }

    /// <summary>
    /// Frames must hold twelve entries, since Run draws that many without asking.
    /// </summary>
    private sealed record Strip(string Title, (float Time, Matrix4x4[] Bones)[] Frames);
}
