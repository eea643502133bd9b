using System.Numerics;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Presentation;

/// <summary>
/// Shows the goal pictures on a board for a while after a goal, so that neighbouring panels differ, and then puts
/// its own pictures back.
/// </summary>
public sealed class BillboardGoalLedDisplay : Component
{
    private static readonly List<BillboardGoalLedDisplay> Instances = [];
    private readonly List<(Renderer Renderer, Material[] Materials)> originalMaterials = [];
    private readonly List<(Renderer[] Renderers, Vector3 Place)> billboardRendererGroups = [];
    private Sequence? restoreSequence;
    private bool isShowingGoal;
    private int nextMaterialIndex;

    public Material?[] goalMaterials = [];
    public float goalDisplaySeconds = 10f;

    /// <summary>The pictures move on by one panel with every goal.</summary>
    public bool advanceMaterialPatternEachGoal = true;

    public bool includeInactiveRenderers;

    public static void ShowGoalOnAll()
    {
        Instances.RemoveAll(static board => board.IsDestroyed);
        foreach (var board in Instances.Count > 0 ? Instances.ToArray() : [.. SceneManager.FindAll<BillboardGoalLedDisplay>()]) board.ShowGoal();
    }

    /// <summary>In a replay the goal hasn't fallen yet.</summary>
    public static void HideGoalOnAll()
    {
        foreach (var board in SceneManager.FindAll<BillboardGoalLedDisplay>()) board.RestoreOriginalMaterials();
    }

    public void ShowGoal()
    {
        if (goalMaterials.Length == 0) return;
        // During a goal that still shows, the earlier note stays: it knows the board's own pictures.
        if (!isShowingGoal) CacheOriginalMaterials();
        ApplyGoalMaterials();
        isShowingGoal = true;
        StopSequence(restoreSequence);
        restoreSequence = After(goalDisplaySeconds, RestoreOriginalMaterials);
    }

    public void RestoreOriginalMaterials()
    {
        StopSequence(restoreSequence);
        restoreSequence = null;
        foreach (var (renderer, materials) in originalMaterials)
            if (renderer.IsAlive()) renderer.SharedMaterials = materials;
        originalMaterials.Clear();
        billboardRendererGroups.Clear();
        isShowingGoal = false;
    }

    protected override void OnEnable()
    {
        if (!Instances.Contains(this)) Instances.Add(this);
    }

    protected override void OnDisable()
    {
        RestoreOriginalMaterials();
        Instances.Remove(this);
    }

    private void CacheOriginalMaterials()
    {
        originalMaterials.Clear();
        billboardRendererGroups.Clear();
        AddRendererGroup(Owner.Components.OfType<Renderer>(), Vector3.Zero);
        foreach (var child in Transform.Children)
            if (includeInactiveRenderers || child.Owner.ActiveInHierarchy)
                AddRendererGroup(child.Owner.GetAllInChildren<Renderer>(includeInactiveRenderers), child.LocalPosition);
        if (billboardRendererGroups.Count == 0) AddRendererGroup(Owner.GetAllInChildren<Renderer>(includeInactiveRenderers), Vector3.Zero);

        int axis = WidestAxis.Of([.. billboardRendererGroups.Select(group => group.Place)]);
        billboardRendererGroups.Sort((a, b) => a.Place[axis].CompareTo(b.Place[axis]));
    }

    private void AddRendererGroup(IEnumerable<Renderer> renderers, Vector3 localPosition)
    {
        Renderer[] alive = [.. renderers.Where(renderer => renderer.IsAlive())];
        if (alive.Length == 0) return;
        foreach (var renderer in alive) originalMaterials.Add((renderer, renderer.SharedMaterials));
        billboardRendererGroups.Add((alive, localPosition));
    }

    private void ApplyGoalMaterials()
    {
        if (billboardRendererGroups.Count == 0) return;
        Material? previous = null;
        for (int i = 0; i < billboardRendererGroups.Count; i++)
        {
            if (PickSequentialGoalMaterial(nextMaterialIndex + i, previous) is not { } material) continue;
            foreach (var renderer in billboardRendererGroups[i].Renderers)
                renderer.SharedMaterials = [.. Enumerable.Repeat(material, renderer.SharedMaterials.Length)];
            previous = material;
        }

        if (advanceMaterialPatternEachGoal) nextMaterialIndex = (nextMaterialIndex + 1) % goalMaterials.Length;
    }

    /// <summary>The picture of a panel in turn, or the next one that differs from its neighbour's.</summary>
    private Material? PickSequentialGoalMaterial(int rawIndex, Material? previousMaterial)
    {
        Material? same = null;
        for (int i = 0; i < goalMaterials.Length; i++)
        {
            if (goalMaterials[(rawIndex + i) % goalMaterials.Length] is not { } material) continue;
            if (material != previousMaterial) return material;
            same ??= material;
        }

        return same;
    }
}
