namespace Whistlemark.Engine.Rendering;

/// <summary>
/// A part of a body that can be dressed and hidden on its own, such as a shirt. It isn't drawn by itself: the body
/// below which it stands takes its picture over.
/// </summary>
public sealed class SkinnedPart : Renderer
{
    /// <summary>The picture on it: its own value under "_MainTex" or "_BaseMap", else that of its material.</summary>
    public Texture? Picture => OverridesOrNone is { } own && (own.GetTexture("_MainTex") ?? own.GetTexture("_BaseMap")) is { } picture
        ? picture
        : SharedMaterial.OrNone()?.MainTexture;

    public override Bounds Bounds => Owner.GetInParents<SkinnedRenderer>(includeInactive: true)?.Bounds ?? Bounds.Around(Transform.Position, default);

    internal override bool IsSeenBy(in CameraView view) => false;

    internal override void AddTo(Rendering.Picture picture) { }
}
