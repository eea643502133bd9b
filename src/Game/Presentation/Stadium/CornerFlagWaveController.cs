/*
 * Puts a waving copy in place of one of a renderer's shared materials and feeds it the wave
 * settings and the game clock. OnEnable finds the renderer, makes the copy and puts it in the
 * slot; OnUpdate makes a new one if the copy has died, then writes the settings again; OnDisable
 * gives the slot back and destroys the copy. The slot has to be restored before the copy is
 * destroyed and forgotten, because the copy is recognised there by comparison with
 * runtimeMaterial.
 */
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Presentation;

/// <summary>
/// Lets a flag beat in the wind: while it is on, one of the flag's materials is replaced by a waving copy of its own.
/// </summary>
public sealed class CornerFlagWaveController : Component
{
    private const string ShaderName = "Football/Corner Flag Wave";
    private const int TransparentQueue = RenderQueue.Transparent;
    private Material? runtimeMaterial;
    private Material? originalMaterial;

    public Renderer? targetRenderer;

    /// <summary>Which of the renderer's materials waves; the nearest one that there is.</summary>
    public int materialIndex;

    /// <summary>The pole stands at the right edge of the cloth.</summary>
    public bool pinRightEdge;

    public ShaderProgram? waveShader;
    public float speed = 2.1f;
    public float frequency = 5.2f;
    public float amplitude = 0.03f;
    public float flutter = 0.012f;
    public float pinSharpness = 2.1f;
    public float normalPush = 1f;

    /// <summary>
    /// With three materials an index of 7 gives 2 and one of -1 gives 0. Check HasMaterials first:
    /// an empty list makes the upper bound -1, below the lower one, and Math.Clamp throws.
    /// </summary>
    private int Slot => Math.Clamp(materialIndex, 0, targetRenderer!.SharedMaterials.Length - 1);

    private bool HasMaterials => targetRenderer.IsAlive() && targetRenderer.SharedMaterials.Length > 0;

    protected override void OnCreate() => CacheRenderer();

    protected override void OnEnable()
    {
        CacheRenderer();
        EnsureRuntimeMaterial();
        ApplyProperties();
    }

    protected override void OnUpdate()
    {
        if (!runtimeMaterial.IsAlive()) EnsureRuntimeMaterial();
        ApplyProperties();
    }

    protected override void OnDisable()
    {
        RestoreOriginalMaterial();
        DestroyRuntimeMaterial();
    }

    private void CacheRenderer()
    {
        if (!targetRenderer.IsAlive()) targetRenderer = Get<Renderer>();
    }

    private void EnsureRuntimeMaterial()
    {
        if (!HasMaterials) return;
        if (runtimeMaterial.IsAlive())
        {
            // A living copy is kept only while it sits in the slot and has the current shader;
            // otherwise it is taken off and destroyed before another is made.
            if (targetRenderer!.SharedMaterials[Slot] == runtimeMaterial && runtimeMaterial.Shader == waveShader) return;
            RestoreOriginalMaterial();
            DestroyRuntimeMaterial();
        }

        // Read after the restoring above, so that the copy isn't taken for the original.
        var worn = targetRenderer!.SharedMaterials[Slot];
        if (!worn.IsAlive()) return;
        waveShader ??= ShaderProgram.Find(ShaderName);
        if (waveShader is null)
        {
            Log.Warn($"CornerFlagWaveController could not find shader '{ShaderName}' on {Name}.", this);
            return;
        }

        originalMaterial = worn;
        // A queue of 1 or more is carried over; zero or less becomes TransparentQueue.
        runtimeMaterial = new Material(worn.Name + "_CornerFlagWave", waveShader)
        {
            Faces = Faces.Both,
            Queue = worn.Queue >= 1 ? worn.Queue : TransparentQueue,
        };
        Put(runtimeMaterial);
    }

    private void ApplyProperties()
    {
        if (!runtimeMaterial.IsAlive()) return;
        // Comes before the settings below, so that the wave values are the last ones written.
        if (originalMaterial.IsAlive()) runtimeMaterial.Take(originalMaterial);
        runtimeMaterial.SetFloat("_WaveSpeed", speed);
        runtimeMaterial.SetFloat("_WaveFrequency", frequency);
        runtimeMaterial.SetFloat("_WaveAmplitude", amplitude);
        runtimeMaterial.SetFloat("_TipFlutter", flutter);
        runtimeMaterial.SetFloat("_PinSide", pinRightEdge ? 1f : 0f);
        runtimeMaterial.SetFloat("_PinSharpness", pinSharpness);
        runtimeMaterial.SetFloat("_NormalPush", normalPush);
        runtimeMaterial.SetFloat("_WaveTime", (float)GameTime.Now);
    }

    private void RestoreOriginalMaterial()
    {
        if (originalMaterial is null || !HasMaterials) return;
        // Whatever else was put there meanwhile stays.
        if (targetRenderer!.SharedMaterials[Slot] == runtimeMaterial) Put(originalMaterial);
    }

    private void Put(Material material)
    {
        // The list is copied, changed in one place and assigned as a whole, so the other slots
        // keep their materials.
        Material[] materials = [.. targetRenderer!.SharedMaterials];
        materials[Slot] = material;
        targetRenderer.SharedMaterials = materials;
    }

    private void DestroyRuntimeMaterial()
    {
        runtimeMaterial?.Destroy();
        runtimeMaterial = null;
    }
}
