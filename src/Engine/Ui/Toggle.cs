namespace Dwellory.Engine;

/// <summary>A button that is on or off. It shows its child "On" or "Off" along.</summary>
public sealed class Toggle : Button
{
    bool isOn;

    event Action<bool>? Changed;

    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value)
                return;
            SetQuietly(value);
            Stage.Tell(Changed, value);
        }
    }

    /// <summary>Sets the value without telling anybody.</summary>
    public void SetQuietly(bool value)
    {
        isOn = value;
        if (Node.Find("On") is { } on)
            on.Active = value;
        if (Node.Find("Off") is { } off)
            off.Active = !value;
        if (value)
            Node.Parent.GetAbove<ToggleGroup>()?.Choose(this);
    }

    public void ClearChanged() => Changed = null;

    public void OnChanged(Component owner, Action<bool> handler) => owner.Bind(() => Changed += handler, () => Changed -= handler);

    protected override void OnClicked()
    {
        if (Interactable)
            IsOn = !isOn || Node.Parent.GetAbove<ToggleGroup>() is { AllowsNone: false };
        base.OnClicked();
    }
}

/// <summary>Of all toggles that stand in the object only one is on.</summary>
public sealed class ToggleGroup : Component
{
    /// <summary>Whether a tap on the chosen one switches it off.</summary>
    public bool AllowsNone { get; set; }

    internal void Choose(Toggle chosen)
    {
        foreach (var toggle in Node.GetAllInTree<Toggle>())
            if (toggle != chosen && toggle.Node.Parent.GetAbove<ToggleGroup>() == this)
                toggle.IsOn = false;
    }
}
