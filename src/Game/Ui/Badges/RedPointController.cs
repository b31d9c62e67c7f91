namespace Dwellory;

/// <summary>A badge on a button: it shows while its counter is above 0, with the number where it has a text.</summary>
public sealed class RedPointController : Component
{
    RedPointConfig? badge;
    Label? numText;
    LocalizeTextLabel? numLabelText;
    Func<bool>? leadsOn;

    public string RedPointKey { get; private set; } = "";

    /// <param name="leadsOn">Whether its button can be used; a badge on a locked one would lead nowhere.</param>
    public void SetData(string redPointKey, Label? numText = null, Func<bool>? leadsOn = null)
    {
        (this.numText, this.leadsOn) = (numText, leadsOn);
        Bind(redPointKey);
    }

    public void SetData(string redPointKey, LocalizeTextLabel? countLabel)
    {
        numLabelText = countLabel;
        Bind(redPointKey);
    }

    void Bind(string key)
    {
        RedPointKey = key;
        if (badge is not null || RedPointCenter.Instance.FindKey(key) is not { } found)
            return;
        badge = found;
        this.Listen<RedPointEvent>(OnValueChange);
        Show();
    }

    void OnValueChange(RedPointEvent change)
    {
        if (badge is null || change.Index != badge.Index)
            return;
        DebugUtil.Log($"The red point '{RedPointKey}' shows {badge.Value}.");
        Show();
    }

    /// <summary>Shows the counter as it is now, not as it was when the event was sent.</summary>
    public void Show()
    {
        Node.Active = badge?.Value > 0 && leadsOn?.Invoke() != false;
        if (!Node.Active)
            return;
        var count = badge!.Value.ToString();
        numText?.Text = count;
        numLabelText?.SetText(count);
    }
}
