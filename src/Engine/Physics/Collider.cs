using Whistlemark.Engine.Scenes;

namespace Whistlemark.Engine.Physics;

public abstract class Collider : Component;
