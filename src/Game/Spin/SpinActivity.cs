namespace Dwellory;

/// <summary>
/// What a live event or an offer adds to the wheel's window. It stands in <see cref="SpinManager.Activities"/> and overrides
/// what it needs.
/// </summary>
public abstract class SpinActivity
{
    /// <summary>Its buttons in the column of events, as far as they show now.</summary>
    public virtual IEnumerable<SpinWidget> Buttons => [];

    /// <summary>Its buttons in the column of offers. They come and go while the window is open.</summary>
    public virtual IEnumerable<SpinWidget> OfferButtons => [];

    /// <summary>The counter of its currency, while it shows.</summary>
    public virtual SpinWidget? Counter => null;

    /// <summary>
    /// Its bar under the wheel, a <see cref="SpinMissionTargetController"/>. Of all activities only the first one's shows.
    /// </summary>
    public virtual SpinWidget? MissionTarget => null;

    /// <summary>Its currency drops twice.</summary>
    public virtual bool IsDoubleDrop => false;

    /// <summary>The template of the cell on a slot that carries its currency; null for any other slot.</summary>
    public virtual string? SlotCell(int slot) => null;

    /// <summary>What a spin that begins now brings if it stops on a slot. It is booked with the prize.</summary>
    public virtual EventDrop? DropOn(int slot) => null;

    /// <summary>The wheel has landed on a slot that had a drop.</summary>
    /// <param name="counter">Where it flies: its counter, or the group of all counters.</param>
    public virtual void ShowDrop(int amount, Node counter) { }

    /// <summary>The server has decided a spin, whose wheel still turns: for what is counted and not shown yet.</summary>
    public virtual void OnSpinDecided(SpinRewardType prize, int bet) { }

    /// <summary>Opens the window of a reward that its bar has reached; false when there is none. That window calls
    /// <see cref="UISpinController.RefreshActivityBarProgress"/> after its claim.</summary>
    public virtual bool OpenDueReward() => false;

    /// <summary>Adds its id and buff to the report of a spin.</summary>
    public virtual void Describe(ref DIZE.ItemChangeReasonArgs reason) { }
}

/// <summary>A template, and what makes it work once it hangs in the wheel's window.</summary>
public sealed record SpinWidget(string Template, Action<Node> SetUp)
{
    /// <summary>The widget under a host; it is made when the host has none.</summary>
    public Node? Under(Node host)
    {
        if (host.Find(NameOf(Template)) is { } known)
            return known;
        if (ResourcesManager.Instance.LoadResource<Template>(Template)?.Create(host) is not { } node)
            return null;
        node.Name = NameOf(Template);
        SetUp(node);
        return node;
    }

    /// <summary>Lets a host hold these widgets and no others.</summary>
    public static void Keep(Node host, IEnumerable<SpinWidget> widgets)
    {
        var kept = widgets.Select(widget => widget.Under(host)).ToList();
        foreach (var child in host.Children.Where(child => !kept.Contains(child)).ToList())
            child.DestroyNow();
    }

    static string NameOf(string template) => template[(template.LastIndexOf('/') + 1)..] + "(Clone)";
}

/// <summary>How much of an activity's currency lies on a slot of the wheel.</summary>
public sealed record ActivitySpinSlot(int m_SlotIdx, int m_Min, int m_Max);

/// <summary>The bar of a collection activity under the wheel.</summary>
public class SpinMissionTargetController : Component
{
    /// <summary>The values at which the bar looks empty and full.</summary>
    protected const float MIN_SLIDER_VALUE = 0.37f, MAX_SLIDER_VALUE = 0.64f;

    protected Slider? m_ProgressSlider { get; set; }
    protected LocalizeTextLabel? m_ProgressText { get; set; }

    /// <summary>Moves the bar to what has been collected, then calls back.</summary>
    public virtual void RefreshProgress(Action? callback) => callback?.Invoke();

    public virtual void RefreshStatus() { }
}
