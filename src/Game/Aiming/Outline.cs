/*
 * Draws the line by adding two materials, a mask and a fill, to the end of each cached renderer's
 * list, and takes them off again when disabled. Enabling only starts a one-frame wait; if the
 * component is still active after it, the materials are made on first use and put on. The setters
 * just raise needsUpdate, and OnUpdate carries mode, colour and width over to the materials. One
 * pair of materials serves all renderers of this outline, so a change reaches them together.
 */
using Rewindle.Preparation;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Aiming;

/// <summary>
/// A line around a whole person, drawn while this is enabled. The video review leaves it alone: it would give the line
/// back to whoever had it before, though the referee means somebody else by then.
/// </summary>
[ReplayPreparerIgnore]
public sealed class Outline : Component
{
    /// <summary>When the line is drawn, by its depth against what stands before it.</summary>
    private const float IfNearer = 4f, IfFarther = 5f, Always = 8f;

    /// <summary>
    /// Filled once in OnCreate; a renderer added to the person later gets no line.
    /// </summary>
    private Renderer[] renderers = [];
    private Material? outlineMaskMaterial;
    private Material? outlineFillMaterial;
    private Sequence? enableRoutine;
    private bool needsUpdate;
    private Mode outlineMode = Mode.OutlineAll;
    private Colour outlineColor = Colour.White;
    private float outlineWidth = 2f;

    public enum Mode
    {
        OutlineAll = 0,
        OutlineVisible = 1,
        OutlineHidden = 2,
        OutlineAndSilhouette = 3,
        SilhouetteOnly = 4,
    }

    public Mode OutlineMode
    {
        get => outlineMode;
        set => (outlineMode, needsUpdate) = (value, true);
    }

    public Colour OutlineColor
    {
        get => outlineColor;
        set => (outlineColor, needsUpdate) = (value, true);
    }

    /// <summary>In pixels of a picture that is 720 high.</summary>
    public float OutlineWidth
    {
        get => outlineWidth;
        set => (outlineWidth, needsUpdate) = (value, true);
    }

    protected override void OnCreate()
    {
        CacheRenderers();
        needsUpdate = true;
    }

    protected override void OnEnable()
    {
        if (renderers.Length == 0) return;
        StopSequence(enableRoutine);
        enableRoutine = StartSequence(EnableWhenStillActive());
    }

    protected override void OnUpdate()
    {
        if (!needsUpdate) return;
        // May be cleared before the materials exist without losing anything, since
        // EnsureRuntimeInitialized writes the current values when it makes them.
        needsUpdate = false;
        UpdateMaterialProperties();
    }

    protected override void OnDisable()
    {
        // Without this a wait begun just before could outlive the switch-off.
        StopSequence(enableRoutine);
        enableRoutine = null;
        foreach (var renderer in renderers)
            if (renderer.IsAlive()) renderer.SharedMaterials = StripOutlineMaterials(renderer.SharedMaterials);
    }

    protected override void OnDestroy()
    {
        // These are this outline's own copies; the gallery's materials stay as they are.
        outlineMaskMaterial?.Destroy();
        outlineFillMaterial?.Destroy();
    }

    /// <summary>A frame later, because the choice may have moved on by then.</summary>
    private IEnumerator<Wait> EnableWhenStillActive()
    {
        yield return Wait.Frame;
        enableRoutine = null;
        if (IsActiveAndEnabled && EnsureRuntimeInitialized()) ApplyOutlineMaterials();
    }

    /// <summary>
    /// Takes in inactive parts, so that they have the line when they appear, but leaves out the
    /// labels, whose text would get one too.
    /// </summary>
    private void CacheRenderers() =>
        renderers = [.. Owner.GetAllInChildren<Renderer>(includeInactive: true).Where(static renderer => renderer is not WorldLabel)];

    private bool EnsureRuntimeInitialized()
    {
        // The fill is made last, so once it is there the mask is too. If the gallery lacks either,
        // nothing is made or drawn, and the next enabling tries again.
        if (outlineFillMaterial is not null) return true;
        if (Gallery.Material("Materials/OutlineMask") is not { } mask || Gallery.Material("Materials/OutlineFill") is not { } fill) return false;
        outlineMaskMaterial = new Material(mask) { Name = "OutlineMask (Instance)" };
        outlineFillMaterial = new Material(fill) { Name = "OutlineFill (Instance)" };
        UpdateMaterialProperties();
        return true;
    }

    private void ApplyOutlineMaterials()
    {
        // Strips first so that a second call adds nothing twice: [skin] becomes [skin, mask, fill]
        // and stays so. Stripping knows the pair only as the last two entries, in this order.
        foreach (var renderer in renderers)
            if (renderer.IsAlive()) renderer.SharedMaterials = [.. StripOutlineMaterials(renderer.SharedMaterials), outlineMaskMaterial!, outlineFillMaterial!];
    }

    /// <summary>What the renderer wears without this outline.</summary>
    private Material[] StripOutlineMaterials(Material[] materials) =>
        materials is [.. var own, var mask, var fill] && mask == outlineMaskMaterial && fill == outlineFillMaterial ? own : materials;

    private void UpdateMaterialProperties()
    {
        if (outlineMaskMaterial is null || outlineFillMaterial is null) return;
        // Depth tests for mask and fill. OutlineVisible, for example, gives (8, 4): the mask is
        // drawn everywhere, the fill only where nothing nearer covers it.
        var (mask, fill) = outlineMode switch
        {
            Mode.OutlineAll => (Always, Always),
            Mode.OutlineVisible => (Always, IfNearer),
            Mode.OutlineHidden => (Always, IfFarther),
            Mode.OutlineAndSilhouette => (IfNearer, Always),
            _ => (IfNearer, IfFarther),
        };
        outlineMaskMaterial.SetFloat("_ZTest", mask);
        outlineFillMaterial.SetFloat("_ZTest", fill);
        outlineFillMaterial.SetColour("_OutlineColor", outlineColor);
        // Width 0 leaves only the filled shape; outlineWidth itself is kept for a later change of
        // mode.
        outlineFillMaterial.SetFloat("_OutlineWidth", outlineMode == Mode.SilhouetteOnly ? 0f : outlineWidth);
    }
}
