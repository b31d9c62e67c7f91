namespace Dwellory;

/// <summary>Diamonds raise the candy maker's level.</summary>
public sealed class UICandyMakerController() : ProducerUpgradeWindow("UICandyMaker", "CandyGroup", "CandyMakerGroup/CandyMakerImage")
{
    public const string Path = "UICandyMaker/UICandyMaker";

    DecorationBuilding? building;

    static CandyMakerModule Maker => CandyMakerModule.Instance;

    /// <summary>The row of the next level, on which its price stands; null at the top.</summary>
    static DecorationBuildingLevelConfig? Next => Maker.Level < Maker.MaxLevel ? Maker.GetBuildingLevelConfig(Maker.Level) : null;

    /// <summary>Takes diamonds for the candy maker, or shows the way to the store.</summary>
    public static bool Pay(int diamonds, DIZE.ItemChangeReasonArgs reason) => UserDataMoudule.Instance.CostDiamond(
        diamonds,
        new()
        {
            placement = MonetizationIAPEventPlacement.PlacementUpgradeCandy,
            data1 = $"{UserDataMoudule.Instance.GetMaxPassedLevelId()}",
        },
        reason);

    public void BindBuilding(DecorationBuilding? building) => this.building = building;

    public override void UpdateContent()
    {
        ShowLevel(Maker.Level, building, Next?.Price);
        ShowStep("Quantity", Maker.GetCurrentLevelProduce(), Next?.RefillAmount);
        ShowStock(UserDataMoudule.Instance.Candy, Maker.GetCurrentLevelLimit());
        Description.SetTerm("&key.UI_hourly_bonus_max_level");
        Description.Node.Active = Next is null;
    }

    public override void OnBtnUpgrade()
    {
        if (Next is not { } next || !Pay(next.Price, new(ItemChangeReason.UpgradeCandy) { data1 = $"{Maker.Level + 1}" }))
            return;
        Maker.Upgrade();
        Close();
    }
}
