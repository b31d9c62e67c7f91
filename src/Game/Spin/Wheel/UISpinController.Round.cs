using System.Numerics;
using static TorvikSDK.Network.API.Protocol.Reel.Types;

namespace Dwellory;

/// <summary>One spin, from the tap to its prize, as one flow that ends with the window.</summary>
public sealed partial class UISpinController
{
    const string EnergyNumber = "SpinMain/EnergyNumber", DiamondNumber = "SpinMain/DiamondNumber";
    const float BeforePrize = 0.5f, BetweenSpins = 0.5f; // seconds

    bool isSettingOut;

    public void SpinOnce() => Spin(fast: false);
    public void AutoSpin() => Spin(fast: true);

    /// <summary>Goes on with auto-spin after a visit, a steal or an event's reward, if it is on.</summary>
    public void ResumeAutoSpin(float delay) => Run(async () =>
    {
        if (delay > 0)
            await Wait.Seconds(delay);
        if (Module.m_IsAutoSpinState)
            AutoSpin();
    });

    public void Spin(bool fast)
    {
        if (IsSpinning || !TakesTaps)
            return;
        if (!Manager.IsCanSpinOnce())
            StopSpinWheel();
        else if (Module.OwesTrip)
            Run(MakeOwedTrip);
        else
            Run(() => Round(fast));
    }

    /// <summary>Stops the wheel where no prize is to come, and leaves auto-spin.</summary>
    public void StopSpinWheel()
    {
        // A wheel at rest leaves the sounds alone: the back button's click is one of them.
        if (IsSpinning)
            AudioManager.StopAllSound();
        (IsSpinning, stoppedTime) = (false, 0);
        wheel.ForceStop();
        Module.Clear();
        spinButton.ExitAutoSpinState();
    }

    async Task Round(bool fast)
    {
        (IsSpinning, stoppedTime) = (true, 0);
        Module.Clear();
        AskForResult();
        Manager.PlaySoundLoop(fast);
        if (!await wheel.Spin(fast))
        {
            StopSpinWheel();
            SpinNotices.TellServerError();
            return;
        }
        await Wait.Seconds(BeforePrize);
        await RewardPlayer(Module.GetRewardItem());
    }

    static void AskForResult()
    {
        if (Module.IsGuided)
        {
            SendOnce(Module.GuideSpinIndex == 1 ? GameEventType.GameEventFteWheelSpin : GameEventType.GameEventFteFailBuildSpin);
            Module.GenerateOfflineSpinResult();
            return;
        }
        // A visit needs somebody to go to, also when the first request for them was lost.
        Manager.RequestTopPlayerInfo();
        if (Module.m_DebugSpinType < 0)
            GameNetConnection.Instance.RequestSpin(Module.CostSpinEnergy());
        else
            GameNetConnection.Instance.RequestDebugSpin(Module.CostSpinEnergy(), (SpinType)Module.m_DebugSpinType);
    }

    async Task RewardPlayer(ReelElement prize)
    {
        var isTrip = prize.Kind is SpinRewardType.Visit or SpinRewardType.Steal;
        if (Module.IsGuided && !isTrip)
            Module.AddReward();
        ShowReward(prize);
        Module.LastSpinRewardType = prize.Kind;
        if (isTrip)
        {
            await SetOut(prize.Kind);
            return;
        }
        IsSpinning = false;
        GoOn(BetweenSpins);
        if (!Module.IsGuided || !Module.IsCurrSpinGuideOver())
            return;
        await Wait.Seconds(Module.GetDelayCloseTime());
        Close();
    }

    void ShowReward(ReelElement prize)
    {
        var (effects, amount) = (EffectManager.Instance, Module.SpinBet * (int)prize.ItemCount);
        switch (prize.Kind)
        {
            case SpinRewardType.Coins:
                effects.SpinEffectBuildCoin((int)prize.GoldEffect, amount);
                effects.FlyCoin(PlaceOf(EffectStart), PlaceOf(coins.Part("CoinImage")), 0.7f);
                break;
            case SpinRewardType.Diamond:
                ShowNumber(DiamondNumber, Module.RewardGemCount);
                effects.SpinEffectGem(EffectStart, diamonds.Part("DiamondImage"), Module.RewardGemCount);
                break;
            case SpinRewardType.SpinEnergy:
                effects.SpinEffectEnergy(amount);
                break;
            case SpinRewardType.Shield:
                FlyShields(Module.m_SpinRewardShield);
                break;
        }
        CountUp();
        Manager.PlaySoundPrize(prize);
        ShowDrops();

        static Vector2 PlaceOf(Node node) => node.WorldPosition.AsVector2();
    }

    void FlyShields(SpinRewardShield won)
    {
        var held = (int)Module.ShieldCount;
        var slots = shields.GetEmptyShieldSlots(held - won.m_GetedShieldCount, held);
        EffectManager.Instance.SpinEffectShield(slots, shields.GetLastShieldSlot(), won, () =>
        {
            if (won.m_ExceedCount > 0)
                Shown?.ShowEnergyNumber(won.m_EnergyCount);
        });
    }

    /// <summary>Shows spin energy that has come, over its bar.</summary>
    public void ShowEnergyNumber(int amount)
    {
        ShowNumber(EnergyNumber, amount);
        Module.LandSpinEnergy();
    }

    // Its clip lets it fade again.
    void ShowNumber(string path, int amount)
    {
        var number = this.Part(path);
        number.Active = false;
        number.Part<Label>("Text").Text = $"+{amount}";
        number.Active = true;
    }

    // ---- visits and steals

    /// <summary>Fetches the other home and starts the card that leads there. Without it the player stays at an idle wheel.</summary>
    async Task SetOut(SpinRewardType trip)
    {
        var isReady = trip == SpinRewardType.Visit ? await PrepareVisit() : await PrepareSteal();
        if (!isReady)
        {
            Module.LastSpinRewardType = SpinRewardType.Non;
            StopSpinWheel();
            SpinNotices.TellServerError();
            return;
        }
        (IsSpinning, isSettingOut, PlaysWayOut) = (false, true, false);
        StopTakingTaps();
        if (trip == SpinRewardType.Visit)
            EffectManager.Instance.SpinEffectVisit();
        else
            EffectManager.Instance.SpinEffectSteal();
    }

    static async Task<bool> PrepareVisit()
    {
        if (!Module.IsGuided)
            return await Wait.Answer<bool>(
                static answer => GameNetConnection.Instance.GetVisitData((uint)Module.TopPlayerId, answer, waitLoading: true));
        SendOnce(GameEventType.GameEventFteWheelResultVisit);
        SendOnce(GameEventType.GameEventFteVisitTextStart);
        VisitFriendMoudule.Instance.OfflineVisit();
        return true;
    }

    static async Task<bool> PrepareSteal()
    {
        if (!await Wait.Answer<bool>(static answer => GameNetConnection.Instance.RequestStealMapData(answer, 0, waitLoading: true)))
            return false;
        GameNetConnection.Instance.RequestStealHistoryList(null, waitLoading: true);
        return true;
    }

    /// <summary>Makes up for a visit or steal that quitting or a lost request has cut off.</summary>
    async Task MakeOwedTrip()
    {
        const float LongestWaitForTopPlayer = 5;
        IsSpinning = true;
        Manager.RequestTopPlayerInfo();
        var end = Time.Now + LongestWaitForTopPlayer;
        await Wait.Seconds(BeforePrize);
        await Wait.Until(() => Module.TopPlayerInfo is not null || Time.Now > end);
        await SetOut(Module.TakeUpOwedTrip());
    }

    static void SendOnce(GameEventType type) => GameMain.App.WorldGuideBIMgr.SendBIOnce(type);
}
