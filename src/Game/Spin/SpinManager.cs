namespace Dwellory;

/// <summary>Says whether a spin may start and, if not, what the player can do about it. It also plays the wheel's sounds.</summary>
public sealed class SpinManager
{
    const long TopPlayerLasts = TimeSpan.MillisecondsPerDay;

    /// <summary>
    /// What a player without spin energy is offered, in this order. An offer that opens a window says true and calls the given
    /// action when that window closes.
    /// </summary>
    public List<Func<Action, bool>> EnergyOffers { get; } =
    [
        static onClose => SalePackModel.Instance.OnSpinEnergyNotEnough(onClose),
        static onClose => DoubleFlowerActivityModel.Instance.OpenActivityWindowWithCheck(onClose),
        SpinOffers.OfferNewYearBundle,
        SpinOffers.OfferPack,
        static _ => OfferVideo(),
    ];

    /// <summary>The live events and offers that show in the wheel's window, in the order of their buttons.</summary>
    public List<SpinActivity> Activities { get; } =
    [
        new SpringOnWheel(), new EasterOnWheel(), new LanternOnWheel(), new TreasureOnWheel(), new SpinOffers(),
    ];

    /// <summary>The player has been sent to the kitchen since the wheel last turned. Once is enough.</summary>
    bool hasPointedToKitchen;

    /// <summary>Where the slots stood after the last spin, in degrees: a window that opens again shows the same.</summary>
    public float LastStopWheelAngle { get; set; }

    static SpinModule Wheel => SpinModule.Instance;

    /// <summary>
    /// Opens a guided wheel after a login: the first when it is due, the second only if its guide has led there already.
    /// </summary>
    public bool CheckResume()
    {
        var index = Wheel.DueGuidedWheel;
        var hasBegun = UserDataMoudule.Instance.GetOfflineSpinCount(index) > 0
            || !Tutorial.IsSkipped && GameMain.App.WorldGuideMgr.IsFinishedGuide((int)WorldGuideManager.WorldGuideTypes.SecondSpinGuide);
        if (index < 1 || index == 2 && !hasBegun)
            return false;
        Wheel.EnterGuided(index);
        UIManager.Instance.OpenWindow<UISpinController>();
        return true;
    }

    /// <summary>Whether a spin may start. When not, the player is told why.</summary>
    public bool IsCanSpinOnce()
    {
        if (Wheel.IsGuided)
            return Wheel.CanSpin();
        if (!SpinNotices.NeedNetwork())
            return false;
        if (Wheel.OwesTrip || Wheel.CanSpin())
        {
            hasPointedToKitchen = false;
            return true;
        }
        RecommendEarnSpinEnergy();
        return false;
    }

    public void RecommendEarnSpinEnergy()
    {
        EffectManager.Instance.HideWheelPrizes();
        if (!EnergyOffers.Any(offer => offer(OnOfferDeclined)))
            NoticeController.Tell(
                LocalizationManager.Instance.GetLocalizedStringWithFormat("&key.Lack Spin Energy", Utils.FormatNumber(Wheel.SpinBet * Wheel.SpinEnergyCost)),
                () => _ = TellSmallerBet() || PointToKitchen());
    }

    /// <summary>One thing for money is enough. What comes then costs nothing: a video first.</summary>
    void OnOfferDeclined() => _ = UISpinController.Shown is null || OfferVideo() || TellSmallerBet() || PointToKitchen();

    static bool TellSmallerBet()
    {
        var bet = Wheel.SmallerBet;
        if (bet > 0)
            UISpinController.Shown?.TellAtBet(
                LocalizationManager.Instance.GetLocalizedStringWithFormat("&key.UI_spin_smaller_bet", $"{bet}"));
        return bet > 0;
    }

    /// <summary>Who is too tired to cook hears nothing of it.</summary>
    bool PointToKitchen()
    {
        if (!hasPointedToKitchen && !EnergyModel.Instance.IsEnergyEmpty())
            hasPointedToKitchen = UIManager.Instance.OpenWindow<NoticeSpinSwitchToCookingController>() is not null;
        return hasPointedToKitchen;
    }

    [NotUsed] public void CheckRewardVideo() => OfferVideo();

    static bool OfferVideo() =>
        AdLogicManager.Instance.ShouldShowRV(RewardedVideoPositionEnum.E_MainScene, withBI: true)
        && UIManager.Instance.OpenWindow<UISpinNoticeGetEnergyBuyVideoController>() is not null;

    /// <summary>Asks to whom the next visit leads, unless that is known. It stays the same player for a day.</summary>
    public void RequestTopPlayerInfo()
    {
        if (Wheel.TopPlayerInfo is { PlayerId: not 0 })
            return;
        var saved = UserDataMoudule.Instance.StorageCook.TopPlayerData;
        var isFresh = saved.TopPlayerId > 0 && saved.LastRequestTopPlayerTime.Since(Time.UtcMilliseconds) < TopPlayerLasts;
        GameNetConnection.Instance.RequestTopPlayer(isFresh ? saved.TopPlayerId : -1);
    }

    public void Clean() { }

    // ---- sounds

    /// <summary>The wheel's music is its own ticking.</summary>
    public void PlayBgMusic() => AudioManager.StopAllMusic();

    public void PlaySoundLoop(bool fast) =>
        AudioManager.PlaySound(fast ? SpinSoundDefine.RUN_LOOP_2X : SpinSoundDefine.RUN_LOOP, loop: true);
    public void PlaySoundStop(bool fast) => AudioManager.PlaySound(fast ? SpinSoundDefine.RUN_END_2X : SpinSoundDefine.RUN_END);
    public void PlaySoundEnd5b(bool fast) =>
        AudioManager.PlaySound(fast ? SpinSoundDefine.RUN_END_SLOW_2X : SpinSoundDefine.RUN_END_SLOW);
    public void PlaySoundButtonFail() => AudioManager.PlaySound(SpinSoundDefine.BUTTON_FAIL);

    /// <param name="flag">How large the win is: 1 to 3.</param>
    [NotUsed] public void PlaySoundCoin(int flag) => PlaySoundPrize(new() { ItemType = (uint)SpinRewardType.Coins, GoldEffect = (uint)flag });
    [NotUsed] public void PlaySoundCoinSmall() => AudioManager.PlaySound(SpinSoundDefine.WIN_COIN_SMALL);
    [NotUsed] public void PlaySoundCoinMedium() => AudioManager.PlaySound(SpinSoundDefine.WIN_COIN_MEDIUM);
    [NotUsed] public void PlaySoundCoinLarge() => AudioManager.PlaySound(SpinSoundDefine.WIN_COIN_LARGE);
    [NotUsed] public void PlaySoundGetShield() => AudioManager.PlaySound(SpinSoundDefine.WIN_COIN_SHIELD);
    [NotUsed] public void PlaySoundGetEnergy() => AudioManager.PlaySound(SpinSoundDefine.WIN_COIN_SPIN);
    [NotUsed] public void PlaySoundGetVisit() => AudioManager.PlaySound(SpinSoundDefine.WIN_COIN_VISIT);
    [NotUsed] public void PlaySoundGetSteal() => AudioManager.PlaySound(SpinSoundDefine.WIN_COIN_STEAL);

    /// <summary>Plays the sound of a prize. Diamonds ring when they reach their counter.</summary>
    public void PlaySoundPrize(Reel.Types.ReelElement prize)
    {
        var sound = (prize.Kind, prize.GoldEffect) switch
        {
            (SpinRewardType.Coins, 1) => SpinSoundDefine.WIN_COIN_SMALL,
            (SpinRewardType.Coins, 2) => SpinSoundDefine.WIN_COIN_MEDIUM,
            (SpinRewardType.Coins, 3) => SpinSoundDefine.WIN_COIN_LARGE,
            (SpinRewardType.SpinEnergy, _) => SpinSoundDefine.WIN_COIN_SPIN,
            (SpinRewardType.Visit, _) => SpinSoundDefine.WIN_COIN_VISIT,
            (SpinRewardType.Steal, _) => SpinSoundDefine.WIN_COIN_STEAL,
            (SpinRewardType.Shield, _) => SpinSoundDefine.WIN_COIN_SHIELD,
            _ => null,
        };
        if (sound is not null)
            AudioManager.PlaySound(sound);
    }
}

public static class SpinSoundDefine
{
    public const string RUN_LOOP = "sfx_spin_run_loop";
    public const string RUN_LOOP_2X = "sfx_spin_run_loop_2x_h";
    public const string RUN_END = "sfx_spin_end";
    public const string RUN_END_2X = "sfx_spin_end_2x_h";
    public const string RUN_END_SLOW = "sfx_spin_end_slow";
    public const string RUN_END_SLOW_2X = "sfx_spin_end_slow_2x_h";
    public const string BUTTON_FAIL = "sfx_spin_button_fail";
    public const string WIN_COIN_SMALL = "sfx_spin_win_coin_small";
    public const string WIN_COIN_MEDIUM = "sfx_spin_win_coin_medium";
    public const string WIN_COIN_LARGE = "sfx_spin_win_coin_large";
    public const string WIN_COIN_SHIELD = "sfx_spin_win_shield";
    public const string WIN_COIN_SPIN = "sfx_spin_win_spin";
    public const string WIN_COIN_VISIT = "sfx_spin_win_visit";
    public const string WIN_COIN_STEAL = "sfx_spin_win_steal";
}
