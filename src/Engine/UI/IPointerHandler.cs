using Whistlemark.Engine.Input;

namespace Whistlemark.Engine.UI;

/// <summary>
/// Something that the mouse or a finger can take hold of. Whoever is under a pointer when it goes down gets its
/// moves, also outside its rectangle, until the pointer goes up.
/// </summary>
public interface IPointerHandler
{
    void OnPointerDown(PointerEvent pointer);

    void OnPointerDrag(PointerEvent pointer);

    void OnPointerUp(PointerEvent pointer);
}
