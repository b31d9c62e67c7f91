namespace Nuvlet;

/// <summary>Stands in for a mediation of ads: what it shows is a <see cref="BreakSheet"/> with our own figures.</summary>
public sealed class LocalMediation : Manager<LocalMediation>, IAdMediation
{
    readonly HashSet<AD_Type> loaded = [];
    int shows;

    public event Action<AD_Type, AdReport>? Reported;

    /// <summary>Makes the next step that it fits fail, once.</summary>
    public MediationFault NextFault { get; set; }

    public void Start(string sdkKey, Action initialized) => Stage.Post(initialized);

    public void Load(AD_Type kind, string unitId) => Stage.Post(() =>
    {
        var isFilled = Machine.IsOnline && !Fails(MediationFault.NoFill);
        if (isFilled)
            loaded.Add(kind);
        Reported?.Invoke(kind, isFilled ? AdReport.Loaded : AdReport.LoadFailed);
    });

    public bool IsReady(AD_Type kind, string unitId)
    {
        if (Fails(MediationFault.Lapsed))
            loaded.Remove(kind);
        return loaded.Contains(kind);
    }

    public void Show(AD_Type kind, string unitId, string? placement)
    {
        // The sheet covers the screen at once, so that the second half of a double click reaches nothing.
        var isShown = loaded.Remove(kind) && Machine.IsOnline && !Fails(MediationFault.FailedToDisplay)
            && BreakSheet.Open(isRewarded: kind == AD_Type.RewardVideo, shows++, report => Reported?.Invoke(kind, report));
        Stage.Post(() => Reported?.Invoke(kind, isShown ? AdReport.Displayed : AdReport.FailedToDisplay));
    }

    bool Fails(MediationFault fault)
    {
        if (NextFault != fault)
            return false;
        NextFault = MediationFault.None;
        return true;
    }
}

public enum MediationFault
{
    None,
    NoFill,

    /// <summary>What was loaded is gone when it should show.</summary>
    Lapsed,
    FailedToDisplay,
}
