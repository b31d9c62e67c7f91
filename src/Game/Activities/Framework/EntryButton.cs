namespace Dwellory;

/// <summary>
/// The button of an activity, a bundle or a sale, made of the part "EntryTile":
/// it counts down, and hides while there is nothing behind it.
/// </summary>
public abstract class EntryButton : Component
{
    LocalizeTextLabel time = null!;
    Node badge = null!;

    /// <summary>There is something to open.</summary>
    protected abstract bool IsDue { get; }

    /// <summary>What stands on its lower edge: as a rule, the time that is left.</summary>
    protected abstract string Caption { get; }

    /// <summary>Something waits to be taken or seen.</summary>
    protected virtual bool HasNews => false;

    protected abstract void OnClicked();

    public void Show() => Node.Active = true;
    public void Hide() => Node.Active = false;

    /// <summary>Shows the button as it is now, or hides it.</summary>
    public virtual void Refresh()
    {
        if (!IsDue)
        {
            Hide();
            return;
        }
        Show();
        time.SetText(Caption);
        badge.Active = HasNews;
    }

    [NotUsed] public void UpdateUI() => Refresh();

    protected override void OnCreated()
    {
        (time, badge) = (this.Part<LocalizeTextLabel>("Root/TimeText"), this.Part("Root/RedPoint"));
        this.Bind("Root", OnClicked);
        this.Follow(Refresh);
        // Hidden, it follows nothing.
        this.Listen<ActivityUpdateEvent>(_ => Refresh());
    }
}
