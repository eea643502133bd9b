using Whistlemark.Engine.Animation;

namespace Whistlemark.Dialogue;

/// <summary>Something said with the arms while the legs go on: laid over the body, and taken off again without a trace.</summary>
internal sealed class ArmTalk
{
    private const string LayerName = "Protest Upper Body", EmptyState = "ProtestUpperBodyEmpty";
    private static readonly string[] ruling = ["Yellow React Upper Body", "Card Show Upper Body"];

    private readonly Animator animator;
    private readonly int layer;

    private ArmTalk(Animator animator, int layer) => (this.animator, this.layer) = (animator, layer);

    /// <summary>None when the arms are needed for something else or can't say it.</summary>
    public static ArmTalk? Begin(Animator? animator, string state, float fade)
    {
        if (!animator.IsAlive() || animator.LayerIndex(LayerName) is not (>= 0 and var layer) || !animator.HasState(layer, state)) return null;
        if (animator.GetLayerWeight(layer) > 0.01f || Array.Exists(ruling, name => animator.GetLayerWeight(animator.LayerIndex(name)) > 0.01f)) return null;
        animator.SetLayerWeight(layer, 1f);
        var gesture = new ArmTalk(animator, layer);
        gesture.Change(state, fade);
        return gesture;
    }

    public void Change(string state, float fade)
    {
        if (animator.IsAlive()) animator.CrossFade(state, MathF.Max(0.05f, fade), layer);
    }

    public void End(float fade)
    {
        if (!animator.IsAlive()) return;
        Change(EmptyState, fade);
        animator.SetLayerWeight(layer, 0f);
    }
}
