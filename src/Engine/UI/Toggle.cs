namespace Whistlemark.Engine.UI;

/// <summary>A switch that is on or off.</summary>
public sealed class Toggle : Control
{
    private bool isOn;

    public event Action<bool>? Changed;

    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value) return;
            isOn = value;
            Changed?.Invoke(value);
        }
    }

    public void SetQuietly(bool value) => isOn = value;

    /// <summary>Switches as the player would; false when it can't be used now.</summary>
    public bool Press()
    {
        if (!CanUse) return false;
        IsOn = !IsOn;
        return true;
    }

    protected override void OnConfirm() => Press();

    protected override void OnClick() => Press();
}
