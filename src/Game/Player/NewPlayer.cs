/*
 * Puts the starting levels and counters straight into the save, then grants currencies, energy and
 * boosts with CreateProfile as their reason, and stores the result last.
 */
namespace Dwellory;

/// <summary>What a player has when they first start the game.</summary>
public static class NewPlayer
{
    public static void Begin()
    {
        var save = StorageManager.Instance.GetStorage<StorageCook>();
        save.HomeLevel = Math.Max(1, save.HomeLevel);
        save.HomeExp = 0;
        save.IsNotDeleteTest = true;
        save.CandyMakerLevel = Math.Max(1, save.CandyMakerLevel);
        save.FriendTreeLevel = Math.Max(1, save.FriendTreeLevel);
        save.SpinBet = 1;

        var rules = Config.Common.GlobalConfig;
        save.CandyMakerNum = rules.CandyInitialAmount;
        // The refill clock has to start here: SetEnergy restarts it only when energy was full
        // before, and the grant below starts from 0.
        save.LastAddEnergyTime = new(Time.UtcMilliseconds);

        var player = UserDataMoudule.Instance;
        var reason = new DIZE.ItemChangeReasonArgs(ItemChangeReason.CreateProfile);
        player.AddResource(ConstDefine.RESOURCE_GEM_ID, rules.GemInitialAmount, reason, disEvent: true);
        player.AddResource(ConstDefine.RESOURCE_BUILDING_COIN_ID, rules.BuildingCoinInitialAmount, reason, disEvent: true);
        // AddEnergy adds to what is there, so zero first makes the energy end at exactly
        // MaxUserEnergy.
        player.SetResourceAmount(ConstDefine.RESOURCE_ENERGY_ID, 0, dispathEvent: true);
        EnergyModel.Instance.AddEnergy(rules.MaxUserEnergy, reason);
        foreach (var boost in Config.Common.BoostConfigs)
            player.AddResource(boost.Id, boost.InitAmount, reason, disEvent: true);

        StorageManager.Instance.SaveToLocal();
    }
}
