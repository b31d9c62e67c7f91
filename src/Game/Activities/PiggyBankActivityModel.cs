namespace Dwellory;

/// <summary>Won levels save diamonds, which can be bought at once. There is no such event yet.</summary>
public sealed class PiggyBankActivityModel : Manager<PiggyBankActivityModel>
{
    /// <summary>Under this key the save keeps what belongs to the running event.</summary>
    public string StorageKey => "Activity_";

    public bool IsActivityOpened() => false;

    /// <summary>The id of the bank that is being filled.</summary>
    public string GetNowConfigId() => "";

    /// <summary>The player's banks, one after the other.</summary>
    public List<PiggyBankActivityConfig> GetPiggyBankActivityConfigs() => [];

    /// <summary>The diamonds saved so far.</summary>
    public int GetRewardDiamondNumber() => 0;

    /// <summary>The bank that is being filled.</summary>
    public PiggyBankActivityConfig? GetConfig() => null;
}

/// <summary>Diamonds fall into the bank.</summary>
public sealed class PiggyBankRewardAniController : UIWindow
{
    public LevelCollection? LevelCollection { get; set; }

    protected override void PrivateAwake() { }
}
