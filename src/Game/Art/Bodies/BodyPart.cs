namespace Whistlemark.Art.Bodies;

/// <summary>The pieces that a body is put together from.</summary>
internal enum BodyPart
{
    Shirt,
    Shorts,
    Sock,
    Head,
    Hair,
    Arm,
    Hand,
    Knee,
    Trousers,
    Boot,
}
