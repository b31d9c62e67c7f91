/*
 * Applies boosts while the level runs, paid from the player's stock in OnUseBoost or by a video in
 * OnUseVideoBoost, which takes nothing from the stock and divides added customers and seconds by
 * VideoShare. Both lead into AddCustomers, AddTime or Forgive, which change the level and then
 * call Resume. Uses are counted in the shared LevelInfo report.
 */
namespace Dwellory;

/// <summary>The boosts that are used while the level runs.</summary>
public sealed partial class SceneFsmGame
{
    static LevelInfo Report => GameBIManager.Instance.LevelInfo;

    /// <summary>
    /// Where Pay stands in the case guard, a refused payment matches no case, so nothing happens
    /// and nothing is counted.
    /// </summary>
    public void OnUseBoost(BoostTypeEnum type)
    {
        switch (type)
        {
            case BoostTypeEnum.E_AddCustomer when Pay():
                AddCustomers(GameCommonConst.C_AddCustomerCountOnce);
                Report.BoostMoreCustomer++;
                break;
            case BoostTypeEnum.E_AddTime when Pay():
                AddTime(GameHelper.Instance.GetAddedSeconds(lvCollection));
                Report.BoostMoreTime++;
                break;
            case BoostTypeEnum.E_SmallFood:
                // The effect is tried before the payment, so a try that returns false costs no
                // boost.
                if (lvCollection.CustomerMgr.TryUseSmallFood() && Pay())
                    Report.BoostCandyUsed++;
                break;
            case BoostTypeEnum.E_BigFood:
                if (lvCollection.CustomerMgr.UseBigFood() && Pay())
                    Report.BoostCakeUsed++;
                break;
            case BoostTypeEnum.E_Resurgence when Pay():
                Forgive();
                break;
        }

        bool Pay() => StoreUIModel.Instance.UseBoost((int)type, 1, GameStartHelper.PlayReason(lvCollection.LevelId), disEvent: true);
    }

    public void OnUseVideoBoost(BoostTypeEnum type)
    {
        DIZE.SendItemChangeEvent(Item.Boost, 0, 0, new(ItemChangeReason.Ads)
        {
            data1 = "E_GameBoost",
            data2 = lvCollection.LevelId.ToString(),
        });
        switch (type)
        {
            case BoostTypeEnum.E_AddCustomer:
                AddCustomers(GameCommonConst.C_AddCustomerCountOnce / GameCommonConst.VideoShare);
                Report.BoostMoreCustomerAd++;
                break;
            case BoostTypeEnum.E_AddTime:
                AddTime(GameHelper.Instance.GetAddedSeconds(lvCollection) / GameCommonConst.VideoShare);
                Report.BoostMoreTimeAd++;
                break;
            case BoostTypeEnum.E_Resurgence:
                Forgive();
                break;
        }
    }

    void AddCustomers(int count)
    {
        lvCollection.LevelResult.OnUseBoost(BoostTypeEnum.E_AddCustomer);
        lvCollection.CustomerMgr.AddMoreCustomer(count);
        Resume();
    }

    void AddTime(int seconds)
    {
        lvCollection.LevelResult.OnUseBoost(BoostTypeEnum.E_AddTime);
        // Added time is taken off the time used: with 50 seconds gone, 20 more leave 30. After
        // only 12 seconds they leave 0, as the clock can't go negative.
        SceneTotalElapseTime = Math.Max(SceneTotalElapseTime - seconds, 0);
        Resume();
    }

    /// <summary>What has lost the level is undone, and it goes on.</summary>
    void Forgive()
    {
        // This must be read before OnUseBoost below sets it back to E_None, or lost patience would
        // be handled as burnt food.
        if (lvCollection.LevelResult.TriggeredFailedType == GameFailedTypeEnum.E_Leave)
            lvCollection.CustomerMgr.ResetPatienceByBoost();
        else
            lvCollection.DeskCtr.ResetBurntCookComponentByBoost();
        lvCollection.LevelResult.OnUseBoost(BoostTypeEnum.E_Resurgence);
        Resume();
        Report.BoostRespawn++;
        lvCollection.GameUICtr.IsGameEnd = false;
    }
}
