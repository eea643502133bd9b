using Whistlemark.Aiming;
using Whistlemark.Match;

namespace Whistlemark.Scenes.Divere;

/// <summary>How the player sees the match, what his hands do in it, and whom he means.</summary>
internal sealed record Controls(CameraSwitcher Cameras, CameraModeInputRouter Router, RefereeTargetSelector Selector);
