/*
 * Swaps a renderer's shared material for a snow one and keeps the former to put back. Apply can be
 * called again and again: it takes hold of the floor once, then only refreshes the values, which
 * SnowLook clamps before writing.
 */
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Presentation;

/// <summary>Lays snow on a floor and takes it away again.</summary>
public sealed class OutsideSnowSurface
{
    private Renderer? target;
    private Material? originalMaterial;

    public void Apply(Renderer? renderer, Material? snowMaterial, float coverage, in SnowLook look)
    {
        if (target != renderer) Restore();
        if (coverage <= 0f || !renderer.IsAlive() || !snowMaterial.IsAlive() || !snowMaterial.Has("_SnowCoverage"))
        {
            Restore();
            return;
        }

        // Stored only while nothing is held: on a later call the shared material is already the
        // snow one, and keeping that would lose the floor's own.
        if (target is null) (target, originalMaterial) = (renderer, renderer.SharedMaterial);
        if (renderer.SharedMaterial != snowMaterial) renderer.SharedMaterial = snowMaterial;
        look.WriteTo(renderer.Overrides, coverage);
    }

    public void Restore()
    {
        // A renderer destroyed meanwhile is only forgotten.
        if (target.IsAlive())
        {
            target.SharedMaterial = originalMaterial;
            target.Overrides.SetFloat("_SnowCoverage", 0f);
        }

        target = null;
        originalMaterial = null;
    }
}

/// <summary>How lying snow is distributed, and its colour.</summary>
public readonly record struct SnowLook(float NoiseScale, float NoiseContrast, Colour Tint)
{
    public void WriteTo(PropertySet properties, float coverage)
    {
        properties.SetFloat("_SnowCoverage", Scalars.Clamp01(coverage));
        properties.SetFloat("_SnowNoiseScale", Math.Clamp(NoiseScale, 0.002f, 0.1f));
        properties.SetFloat("_SnowNoiseContrast", Math.Clamp(NoiseContrast, 1f, 8f));
        properties.SetColour("_SnowTint", Tint);
    }
}
