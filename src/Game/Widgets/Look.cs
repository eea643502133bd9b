/*
 * Fixes the colours and text styles that the widgets share, so that one change reaches the faces
 * that use them. Faces on a dark ground write in Chalk, those on paper in Pen. The values are
 * read-only and made once, and sprites such as those of FocusFlag and KeyCap take them in when
 * they are built.
 */
using Whistlemark.Engine.Text;

namespace Whistlemark.Widgets;

/// <summary>
/// The colours of the interface. Yellow and red are cards and nothing else; orange means "confirm does this now".
/// </summary>
public static class Look
{
    public static readonly Colour Ink900 = Colour.Hex("#0A1013");
    public static readonly Colour Ink800 = Colour.Hex("#10181D");
    public static readonly Colour Ink700 = Colour.Hex("#1A262C");
    public static readonly Colour Ink600 = Colour.Hex("#273740");
    public static readonly Colour InkHover = Colour.Hex("#344853");
    public static readonly Colour InkLine = Colour.Hex("#3D505A");
    public static readonly Colour InkDisabled = Colour.Hex("#93A2A8");
    /// <summary>
    /// Must stay below Ink800: static fields are set in the order in which they are written, and
    /// above it this would start from an unset colour.
    /// </summary>
    public static readonly Colour InkPanel = Ink800.WithOpacity(0.95f);

    public static readonly Colour Chalk = Colour.Hex("#F5F8F4");
    public static readonly Colour Ash = Colour.Hex("#B4C2C7");

    public static readonly Colour Paper = Colour.Hex("#F2F4EC");
    public static readonly Colour Paper2 = Colour.Hex("#E2E7DC");
    public static readonly Colour PaperBand = Colour.Hex("#D5DDD1");
    public static readonly Colour PaperDisabled = Colour.Hex("#DDE3D7");
    public static readonly Colour PaperEdge = Colour.Hex("#8FA1A4");
    public static readonly Colour Rule = Colour.Hex("#B9CDD6");
    public static readonly Colour Pen = Colour.Hex("#141C20");
    public static readonly Colour Pen2 = Colour.Hex("#4A585E");
    public static readonly Colour PenDisabled = Colour.Hex("#3F4D53");

    /// <summary>
    /// Paired with OnFlag: the segments and the toggle switch their text or tick to that dark
    /// colour when they paint this ground.
    /// </summary>
    public static readonly Colour Flag = Colour.Hex("#FF7A1A");
    public static readonly Colour FlagPressed = Colour.Hex("#D95F0B");
    public static readonly Colour OnFlag = Colour.Hex("#17100A");

    /// <summary>
    /// CardShape mixes this with black for the card's edge, so a new value changes both.
    /// </summary>
    public static readonly Colour CardYellow = Colour.Hex("#FFD21A");
    public static readonly Colour CardRed = Colour.Hex("#E0202E");
    public static readonly Colour Review = Colour.Hex("#62CAFF");
    public static readonly Colour Good = Colour.Hex("#5FE094");
    public static readonly Colour Bad = Colour.Hex("#FF8A86");
    public static readonly Colour Shadow = Colour.Hex("#020608");
}

/// <summary>The sizes of type. Capitals are for titles and for team names in title type.</summary>
public static class Lettering
{
    public static readonly TextStyle Display = new(Face.Heading, 104f, 88f);
    public static readonly TextStyle Title = new(Face.Heading, 44f, 48f);
    public static readonly TextStyle Heading = new(Face.Heading, 28f, 32f);
    public static readonly TextStyle Label = new(Face.Heading, 20f, 24f);
    public static readonly TextStyle Button = new(Face.Bold, 18f);
    public static readonly TextStyle Strong = new(Face.Bold, 16f, 22f);
    public static readonly TextStyle Body = new(Face.Body, 16f, 22f);
    /// <summary>
    /// KeyHints both measures and paints with this style, as Tag does with StrongNote. Two
    /// different styles for those steps would put the text out of line with its space.
    /// </summary>
    public static readonly TextStyle Note = new(Face.Body, 14f, 18f);
    public static readonly TextStyle StrongNote = new(Face.Bold, 14f, 18f);

    /// <summary>
    /// Makes a style at each call, for numbers whose size the caller picks, such as 22 in
    /// SliderFace.
    /// </summary>
    public static TextStyle Number(float size) => new(Face.Number, size);
}
