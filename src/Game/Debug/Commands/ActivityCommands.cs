/*
 * Builds the debug commands for the level activities: the activity kitchen, the level rush, the
 * piggy bank and the shell buff. They all need the home map. Input that doesn't parse, or a
 * missing bank, throws Stop, which Comand.ClickCallBack catches; the command ends there and the
 * panel stays open.
 */
using static Dwellory.BuffModel.BuffType;
using static Dwellory.CommandInput;

namespace Dwellory;

/// <summary>Cheats for the activities that are played in levels.</summary>
static class ActivityCommands
{
    /// <summary>Outside its run there is no bank to act on.</summary>
    static PiggyBankActivityModel Bank => Found(PiggyBankActivityModel.Instance is { ActivityId: not "" } bank ? bank : null);

    public static Comand JumpToLevel => new("Activity kitchen level\n(map@no)", Needs.First | Needs.World, Closes: true, input =>
        GameMain.App.WorldMgr.OpenActivityStartUIWithLevelId(input.LevelId,
            ActivityRestaurantModel.Instance.GetFoodLevelDict(input.LevelId)));

    public static Comand ResetLevelRush => new("Reset the level rush", Needs.World, Closes: true,
        _ => LevelRushActivityModel.Instance.ResetActivityProgress());

    /// <summary>
    /// Goes to the model directly instead of through Bank, so it also runs when the ActivityId is
    /// empty.
    /// </summary>
    public static Comand ClearPiggyBank => new("Piggy bank: clear", Needs.World, Closes: true,
        _ => PiggyBankActivityModel.Instance.DEBUG_ClearStorageActivityData());

    public static Comand NextPiggyBank => new("Piggy bank: next one", Needs.World, Closes: true, _ => Bank.SelectNextConfigId());

    public static Comand FillPiggyBank => new("Piggy bank: fill\n(amount, or a drop)", Needs.World, Closes: false, input =>
    {
        // The field may be empty here, which is why the command doesn't need First. A number
        // replaces the amount in the bank, it isn't added.
        if (input.First == "")
            Bank.AddRandomDiamondData(0);
        else
            Bank.GetOneData().DiamondData = input.X;
    });

    /// <summary>1 doubles and 2 triples the shells; 3 and 4 end that.</summary>
    public static Comand SetShellBuff => new("Shell buff\n(1, 2 on; 3, 4 off)", Needs.World, Closes: true, input =>
    {
        Require(input.X is >= 1 and <= 4);
        // Odd numbers mean the double buff, even ones the triple: 1 adds double and 3 removes it,
        // 2 adds triple and 4 removes it. An added buff is given the time that the activity has
        // left.
        var buff = input.X % 2 == 1 ? Buff_BeachParty_Double : Buff_BeachParty_Triple;
        if (input.X <= 2)
            BuffModel.Instance.AddBuff(buff, BeachPartyActivityBuildingSaleModel.Instance.GetActivityLeftTime());
        else
            BuffModel.Instance.RemoveBuff(buff);
    });
}
