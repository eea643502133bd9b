using System.Numerics;
using SkiaSharp;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;

namespace Whistlemark.Engine.Rendering;

/// <summary>
/// A text that floats in the world and faces the camera, such as the name above a head. Its colour is kept exactly
/// as it was set, whatever its <see cref="Alpha"/> makes of it on the screen.
/// </summary>
public sealed class WorldLabel : Renderer, ITextLabel
{
    private const float PaintedSize = 48f;
    private static readonly Material ink = new("Label", new ShaderProgram("Label", "lit.vert", "label.frag", typeof(WorldLabel))
    {
        Defaults = { ["_MainTex"] = Texture.White, ["_MainTex_ST"] = new Vector4(1f, 1f, 0f, 0f), ["_OutlineColor"] = Colour.Hex("#0A1013") },
    })
    {
        Blending = Blending.Alpha, Faces = Faces.Both, Queue = RenderQueue.Overlay, WritesDepth = false,
    };

    private static readonly Material plateInk = new(WorldMaterials.Plain) { Name = "Label plate", Queue = RenderQueue.Overlay };

    private static int turns;

    private Texture? painted;
    private int turn;
    private string text = "";
    private Colour colour = Colour.White;
    private WorldPlate? plate;

    public string Text
    {
        get => text;
        set
        {
            if (text == value) return;
            text = value;
            PaintAnew();
        }
    }

    public Colour Colour
    {
        get => colour;
        set
        {
            if (colour == value) return;
            colour = value;
            // Letters are tinted when they are drawn, a plate is painted with its colours.
            if (plate is not null) PaintAnew();
        }
    }

    /// <summary>Without one, the letters stand free with a dark line around them.</summary>
    public WorldPlate? Plate
    {
        get => plate;
        set
        {
            plate = value;
            PaintAnew();
        }
    }

    /// <summary>A factor on the opacity, for fading.</summary>
    public float Alpha { get; set; } = 1f;

    /// <summary>Height of the letters in metres.</summary>
    public float Size { get; set; } = 0.22f;

    /// <summary>The least height of the letters as a share of the picture, so that far ones can be read too.</summary>
    public float LeastShare { get; set; } = 0.024f;

    public override Bounds Bounds => Bounds.Around(Transform.Position, new Vector3(1f, 0.3f, 1f));

    protected internal override void OnDestroy() => painted?.Destroy();

    internal override void AddTo(Picture picture)
    {
        if (Alpha <= 0.004f || string.IsNullOrWhiteSpace(text)) return;
        if (painted is null && plate is SpeechPlate) turn = ++turns;
        painted ??= plate?.Paint(text, colour) ?? Paint(text);
        var view = picture.View;
        var place = Transform.Position;
        float height = view.HeightAt(place);
        float pixel = plate is null ? MathF.Max(Size, LeastShare * height) / PaintedSize : plate.Share * height / WorldPlate.LineHeight;
        var up = view.Up * (pixel * painted.Height);
        var across = view.Right * (pixel * painted.Width * 0.5f);
        // Somebody close by wears his plate on his face rather than above the picture.
        if (plate is not null) place -= view.Up * MathF.Max(0f, Vector3.Dot(place + up - view.Eye, view.Up) - height * plate.Ceiling);

        float moved = 0f, half = across.Length();
        if (plate is not null)
        {
            float aside = Vector3.Dot(place - view.Eye, view.Right), edge = height / 2f * view.HalfSize.X / view.HalfSize.Y;
            // Half a sentence of somebody who isn't in the picture tells nothing.
            if (MathF.Abs(aside) > edge) return;
            float room = MathF.Max(0f, edge * 0.98f - half);
            moved = Math.Clamp(aside, -room, room) - aside;
            place += view.Right * moved;
        }

        var wanted = place;
        if (plate is not null && !FindRoom(picture, up, across, height, ref place)) return;
        bool isBelow = Vector3.Dot(wanted - place, view.Up) > up.Length();
        if (plate is SpeechPlate)
        {
            // Nobody's head hides letters, not even the speaker's, whose bubble may lie on him at the edge of the picture.
            (place, float scale) = view.Foremost(place);
            up *= scale;
            across *= scale;
        }

        Overrides.SetTexture("_MainTex", painted);
        float tip = plate is SpeechPlate ? SpeechPlate.Tip / painted.Height : 0f;
        var corners = picture.AddQuads(plate is null ? ink : plateInk, Overrides, tip > 0f ? 2 : 1, place);
        if (corners.Length < 4) return;
        Cover(corners, place, across, up, tip, 1f);
        if (corners.Length < 8) return;
        // The bubble went aside to be read, and its tip still points at the speaker.
        float reach = MathF.Max(0f, 1f - SpeechPlate.TipMargin / (painted.Width / 2f));
        place += across * Math.Clamp(-moved / half, -reach, reach);
        // From below him it points up.
        if (isBelow) Cover(corners[4..], place + up * (1f + tip), -across, -up, 0f, tip);
        else Cover(corners[4..], place, across, up, 0f, tip);
    }

    /// <summary>Shows what is painted between two heights, as shares from below.</summary>
    private void Cover(Span<MeshVertex> corners, Vector3 place, Vector3 across, Vector3 up, float from, float to)
    {
        corners[0] = Corner(place - across + up * from, 0f, 1f - from);
        corners[1] = Corner(place + across + up * from, 1f, 1f - from);
        corners[2] = Corner(place + across + up * to, 1f, 1f - to);
        corners[3] = Corner(place - across + up * to, 0f, 1f - to);
    }

    /// <summary>Words move up from words that were there before; a name that would lie on words isn't shown.</summary>
    private bool FindRoom(Picture picture, Vector3 up, Vector3 across, float height, ref Vector3 place)
    {
        var view = picture.View;
        var foot = new Vector2(Vector3.Dot(place - view.Eye, view.Right), Vector3.Dot(place - view.Eye, view.Up)) / height;
        var size = new Vector2(2f * across.Length(), up.Length()) / height;
        if (plate is not SpeechPlate) return !picture.Plates.IsSpokenOver(foot, size.X, size.Y);
        place += view.Up * (picture.Plates.Lift(turn, foot, size.X, size.Y, plate.Ceiling) * height);
        return true;
    }

    private MeshVertex Corner(Vector3 position, float u, float v)
    {
        var (r, g, b, a) = (plate is null ? colour : Colour.White).WithOpacity(colour.A * Alpha).ToBytes();
        return new MeshVertex { Position = position, Normal = Vector3.UnitY, Uv = new Vector2(u, v), R = r, G = g, B = b, A = a };
    }

    private void PaintAnew()
    {
        painted?.Destroy();
        painted = null;
    }

    /// <summary>Letters in red and their outline in green: the shader puts the colours in.</summary>
    private static Texture Paint(string text)
    {
        var typeset = new TypesetText(text, new TextStyle(Face.Bold, PaintedSize), 1f, new SKColor(255, 0, 0), new SKColor(0, 255, 0), PaintedSize * 0.17f);
        int width = (int)MathF.Ceiling(typeset.Width + 2f * typeset.Overhang), height = (int)(PaintedSize * 1.4f);
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear(SKColors.Transparent);
            typeset.Paint(canvas, typeset.Overhang, (height - typeset.Height) / 2f);
        }

        return new Texture(text, width, height, bitmap.GetPixelSpan().ToArray());
    }
}
