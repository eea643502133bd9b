namespace Whistlemark.Match;

/// <summary>Helps only while play is seen, such as the marks round whom the referee means.</summary>
public interface IPlayAid
{
    SceneObject Owner { get; }
}
