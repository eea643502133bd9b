namespace Whistlemark.Engine.Text;

/// <summary>The faces that the game writes with. Other scripts get their nearest companion.</summary>
public enum Face
{
    Body,
    Bold,

    /// <summary>Black and slanted, for titles.</summary>
    Heading,

    /// <summary>Black and upright, with figures of one width.</summary>
    Number,
}

/// <summary>Face and size of a text, in canvas units. Without a line height, the face's own.</summary>
public readonly record struct TextStyle(Face Face, float Size, float LineHeight = 0f);

public enum TextAlign
{
    /// <summary>The side from which the language is read.</summary>
    Start,
    Centre,
    End,
}

public enum VerticalAlign
{
    Top,
    Middle,
    Bottom,
}
