/*
 * Passes what happens in the level on to its result, its window and its living parts. Listeners
 * pairs each event key with its handler; the handlers for food, orders and combos let LevelResult
 * score first, then tell the window. At the end LevelResult decides, and the level is won, offered
 * a second chance or lost. OnGameReset starts another try with the same LevelCollection.
 */
namespace Dwellory;

/// <summary>What the level does when something happens in it.</summary>
public sealed partial class SceneFsmGame
{
    (string Key, Delegate Listener)[] Listeners =>
    [
        (GameEventConst.C_GameEnd, OnGameEnd),
        (GameEventConst.C_Combo, OnCombo),
        (GameEventConst.C_OrderFinish, OnOrderFinish),
        (GameEventConst.C_ProvideFood, OnProvideFood),
        (GameEventConst.C_GamePause, Pause),
        (GameEventConst.C_GameResume, Resume),
        (GameEventConst.C_UseBoost, OnUseBoost),
        (GameEventConst.C_UseVideoBoost, OnUseVideoBoost),
        (GameEventConst.C_OrderHalfDone, OnOrderHalfDone),
        (GameEventConst.C_GameReset, OnGameReset),
    ];

    public void OnProvideFood(int foodId, Customer customer)
    {
        lvCollection.LevelResult.OnPrivideFood(foodId);
        lvCollection.GameUICtr.OnPrivideFood(customer);
        lvCollection.ComboMgr.AddCombo(customer);
    }

    public void OnOrderFinish(Customer customer)
    {
        lvCollection.LevelResult.OnOrderFinish(customer);
        lvCollection.GameUICtr.OnOrderFinish(customer);
    }

    /// <summary>
    /// A partly served order is scored the same way: LevelResult pays for the foods done, but
    /// counts the customer as served only if the order is complete.
    /// </summary>
    public void OnOrderHalfDone(Customer customer) => OnOrderFinish(customer);

    public void OnCombo(Customer customer, int comboCount)
    {
        lvCollection.LevelResult.OnCombo(comboCount);
        lvCollection.GameUICtr.OnCombo(customer, comboCount);
        customer.AddComboEffect(comboCount);
    }

    public void OnGameEnd()
    {
        // This call also sets IsSuccess and RewardCoins. A score of 12 out of 10 still loses if a
        // mishap is set.
        if (lvCollection.LevelResult.OnGameEnd())
            OnGameWin();
        else
            OnGameFail();
    }

    public void OnGameWin()
    {
        Pause();
        GameEndHelper.GameWinLogic(lvCollection);
    }

    /// <summary>Offers a second chance as long as there is one, else shows that the level is lost.</summary>
    public void OnGameFail()
    {
        Pause();
        var tries = GameStaticMemberManager.Instance;
        if (tries.SecondChanceBoostTime >= GameCommonConst.C_MaxSecondChanceBoostTime
            || !GameHelper.Instance.CheckIfCanUseBoostWhenFailed(lvCollection))
        {
            GameEndHelper.GameFailLogic(lvCollection);
            return;
        }
        // The offer itself counts, whether or not it is taken. With a limit of 1, the next loss
        // goes straight to GameFailLogic.
        tries.SecondChanceBoostTime++;
        UIManager.Instance.OpenWindow<UICookingMoreguestController>()?.Init(lvCollection);
    }

    /// <summary>Begins the level anew where it stands.</summary>
    public void OnGameReset(List<BoostTypeEnum> boosts, List<BoostTypeEnum> adBoosts)
    {
        GameSpeedRatio = 1;
        GameEndHelper.CloseGameFailUI(lvCollection);
        Pause();
        AvatarConfig.ResetRandomNames();
        // This comes before the parts are reset because it replaces the level's rows, customers
        // and LevelResult, whose constructor also takes the chosen boosts from the stock. Parts
        // reset earlier could still read those of the last try.
        lvCollection.ResetByGame(boosts, adBoosts);
        lvCollection.DeskCtr.ResetByGame();
        lvCollection.CustomerMgr.ResetByGame();
        lvCollection.ComboMgr.ResetByGame();
        lvCollection.GameUICtr.ResetByGame();
        robotController?.ResetByGame();
        SceneTotalElapseTime = 0;
        PlayMusic();
        SendBiEvent(lvCollection.LevelId);
        GameGuideManager.Instance.ResetSpecialGuide(lvCollection.LevelId);
        CostEnergy();
        Resume();
        lvCollection.GameUICtr.ShowGameTargetUI();
    }
}
