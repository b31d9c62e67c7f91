/*
 * Sets currencies, items and energy in the save, and plays reward displays. Currency and item
 * commands end in Set, which replaces an amount, while energy goes through EnergyModel. ShowReward
 * grants real goods and then opens the window for them. Set and Reason are shared with
 * MapCommands.
 */
using static Dwellory.CommandInput;
using static Dwellory.Tables.ConstDefine;

namespace Dwellory;

/// <summary>Cheats for what the player owns in the save.</summary>
static class PlayerCommands
{
    internal static DIZE.ItemChangeReasonArgs Reason => new(ItemChangeReason.Debug);

    public static Comand SetGems => new("Set diamonds\n(amount)", Needs.First, Closes: true, input => Set(RESOURCE_GEM_ID, input.X));

    public static Comand SetEnergy => new("Set energy\n(amount)", Needs.First, Closes: true,
        input => EnergyModel.Instance.SetEnergy(input.X));

    /// <summary>
    /// The model takes milliseconds. The long factor keeps the product out of int range trouble:
    /// 3,000,000 seconds become 3,000,000,000, which an int cannot hold.
    /// </summary>
    public static Comand SetUnlimitedEnergy => new("Set unlimited energy\n(seconds)", Needs.First, Closes: true,
        input => EnergyModel.Instance.SetEnergyUnlimitedTimeDirectly(input.X * 1000L));

    public static Comand SetBuildCoins => new("Set building coins\n(amount)", Needs.First, Closes: true,
        input => Set(RESOURCE_BUILDING_COIN_ID, input.X));

    public static Comand AddCandy => new("Add candy", Needs.World, Closes: true, _ => CandyMakerModule.Instance.AddCandy());

    public static Comand SetCurrency => new("Set a currency\n(id, amount)", Needs.Both, Closes: true,
        input => Set(input.X, input.Y));

    /// <summary>
    /// A copy of SetCurrency with another title, so a change to that command's action or needs
    /// changes this one too.
    /// </summary>
    public static Comand SetItem => SetCurrency with { TitleStr = "Set an item\n(id, amount)" };

    public static Comand ShowReward => new("Show a reward", Needs.Nothing, Closes: true, _ =>
    {
        int[] resources =
        [
            RESOURCE_BUILDING_COIN_ID, RESOURCE_GEM_ID, RESOURCE_CANDY_ID, RESOURCE_SPIN_ENERGY_ID, RESOURCE_FRIEND_COIN_ID,
            RESOURCE_ULTRA_COOKER_ID, RESOURCE_DOUBLE_PRICE_ID, RESOURCE_INSTANT_COOK_ID,
        ];
        // One array serves both the grant and the window, so the window lists just what was
        // granted: 100 of each resource.
        Proceeds[] goods = [.. resources.Select(static id => new Proceeds(id, 100))];
        UserDataMoudule.Instance.Grant(goods, Reason, dispatchEvent: true, subAmount: true);
        CommonGetRewardController.Open(goods);
        GameStaticMemberManager.Instance.LastLevelSpinReward = SpinCommands.FlownEnergy;
    });

    /// <summary>
    /// Needs the main world window to be open. The rewards in the list are only handed to the
    /// animation, as this command calls neither Grant nor Set. RemoveTouchBlock is passed on as a
    /// callback and not called here.
    /// </summary>
    public static Comand FlyExperience => new("Fly experience", Needs.World, Closes: true, _ =>
        Found(UIManager.Instance.GetOpenWindow<UIWorldMainController>()).PlayAddExpAnimation(
            100, default, 100, UserDataMoudule.Instance.HomeLevel + 1,
            [new(RESOURCE_GEM_ID, 10), new(RESOURCE_SPIN_ENERGY_ID, 20)], UIRoot.Instance.RemoveTouchBlock));

    internal static void Set(int resourceId, int amount) => UserDataMoudule.Instance.SetResourceAmount(resourceId, amount, true);
}
