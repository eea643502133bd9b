namespace Whistlemark.Engine.Scenes;

/// <summary>
/// The components that take part in one phase of the frame, in run order and then scene order. A component
/// that appears during a pass joins at the next one; one that is destroyed during a pass is skipped at once.
/// </summary>
internal sealed class HookList(Action<Component> call)
{
    private static readonly Comparison<Component> byOrder = (a, b) =>
    {
        int order = a.Hooks.Order.CompareTo(b.Hooks.Order);
        return order != 0 ? order : a.Serial.CompareTo(b.Serial);
    };

    private readonly List<Component> members = [];
    private readonly List<Component> joining = [];
    private bool hasDead;

    public void Join(Component component) => joining.Add(component);

    public void NoteDeath() => hasDead = true;

    public void Run()
    {
        Settle();
        bool someStand = Standstill.IsOn;
        for (int i = 0; i < members.Count; i++)
        {
            var component = members[i];
            if (!component.Running || !component.FirstFrameDone || (someStand && Standstill.Holds(component))) continue;
            try
            {
                call(component);
            }
            catch (Exception error)
            {
                ComponentLife.Report(component, error);
            }
        }
    }

    private void Settle()
    {
        if (hasDead)
        {
            members.RemoveAll(static component => component.IsDestroyed);
            joining.RemoveAll(static component => component.IsDestroyed);
            hasDead = false;
        }

        if (joining.Count == 0) return;
        members.AddRange(joining);
        joining.Clear();
        members.Sort(byOrder);
    }
}
