namespace Whistlemark.Art.Bodies;

/// <summary>The set of eyes, brows and mouth that somebody was born with.</summary>
public enum FaceKind
{
    Friendly,
    Earnest,
    Sly,
    Boyish,
}
