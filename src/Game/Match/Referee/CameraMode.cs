using Whistlemark.Engine.Rendering;

namespace Whistlemark.Match;

/// <summary>How the match is filmed, which decides what the player's input means.</summary>
public enum CameraMode
{
    FirstPerson = 0,
    ThirdPerson = 1,

    /// <summary>From outside: the referee walks as the picture shows it.</summary>
    BroadcastTV = 2,
}

/// <summary>One camera of the scene and what it is for.</summary>
public sealed class CameraModeEntry
{
    public CameraMode mode = CameraMode.ThirdPerson;
    public Camera? camera;
}
