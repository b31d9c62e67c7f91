namespace Dwellory;

/// <summary>Won levels save diamonds, which can be bought at once. There is no such event yet.</summary>
public sealed class PiggyBankActivityModel : Manager<PiggyBankActivityModel>
{
    public bool IsActivityOpened() => false;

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
