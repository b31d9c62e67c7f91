namespace Dwellory;

/// <summary>The way into the level, with or without a video that brings a boost along.</summary>
public partial class CookingLevelStartUIController
{
    const float PlayWidth = 264, LonePlayWidth = 460;

    Node m_PlayAdBtnTr = null!;
    bool m_IsPlayingAd;

    // Somebody tapped Play before the window listened.
    bool isPlayAwaited;

    protected Button PlayButton { get; private set; } = null!;

    /// <summary>What videos have brought along.</summary>
    protected List<BoostTypeEnum> AdGainBoost { get; } = [];

    /// <summary>An event's kitchen: a video may bring what a win streak gives elsewhere.</summary>
    protected bool m_IsActivityRestaurantStart { get; set; }

    void FindPlayButtons()
    {
        PlayButton = this.Bind(Buttons + "PlayButton", () => OnBtnPlay());
        var video = this.Bind(Buttons + "PlayAdButton", () => OnBtnPlayWithAd());
        m_PlayAdBtnTr = video.Node;
        m_PlayAdBtnTr.Part<LocalizeTextLabel>("Label")
            .SetText(LocalizationManager.Instance.GetLocalizedString("&key.UI_button_claim_text"));
    }

    protected virtual void OnBtnPlay()
    {
        isPlayAwaited = m_IsCheckingGuider;
        if (IsBusy)
            return;
        PlayButton.Enabled = false;
        if (!EnergyModel.Instance.IsEnergyEmpty())
        {
            DIZE.SendGameEvent(GameEventType.GameEventLevelEntryPlay, LevelId.ToString());
            // What a streak gives now costs nothing, even if its event ends behind the curtains.
            List<BoostTypeEnum> earned =
            [
                .. WinStreakActivityModel.Instance.GetActivedBuffs(m_CookLevel.ActivityType).Select(static buff => (BoostTypeEnum)buff),
                .. AdGainBoost,
            ];
            List<BoostTypeEnum> boosts = [.. SelectBoost.Select(static boost => boost.m_TheBoostType), .. earned];
            if (GameStaticMemberManager.Instance.IsRetryUINow)
                PlayAgain(boosts, earned);
            else
                EnterLevel(boosts, earned);
        }
        else
        {
            BuyEnergy();
            PlayButton.Enabled = true;
        }
        if (LevelId == LevelIds.First)
            GameMain.App.WorldGuideBIMgr.SendBIOnce(GameEventType.GameEventFteLevel11TapPlay);
    }

    /// <summary>The level is still there and begins anew.</summary>
    void PlayAgain(List<BoostTypeEnum> boosts, List<BoostTypeEnum> earned)
    {
        Close();
        GameBIManager.Instance.EnterLevel(LevelId, isRetry: true);
        GameEventDispatcher.Instance.Dispatch(GameEventConst.C_GameReset, boosts, earned);
    }

    void EnterLevel(List<BoostTypeEnum> boosts, List<BoostTypeEnum> earned)
    {
        OnBtnClose();
        GameBIManager.Instance.EnterLevel(LevelId, isRetry: false);
        UserDataMoudule.Instance.StorageCook.EventResumeData[LevelResult.ResumeKeyOf(LevelId)] = true;

        var parm = new CurtainsLoadingParm
        {
            m_NextSceneType = SceneType.Game,
            m_ActivityType = m_CookLevel.ActivityType,
            m_Parm1 = int.Parse(m_CookLevel.m_LevelCfg.MapId),
        };
        var level = new EnterGameParm
        {
            LevelID = LevelId, ActivityType = parm.m_ActivityType, BoostIds = boosts, AdBoosts = earned,
            loadingParm = parm
        };
        UIRoot.Instance.ShowCookingLoading(parm, () => SceneFsm.mInstance.ChangeScene(SceneType.Game, level), null);
    }

    protected virtual void OnBtnPlayWithAd()
    {
        if (m_IsPlayingAd)
        {
            DebugUtil.Log("Ad is not finished!!");
            return;
        }
        if (EnergyModel.Instance.IsEnergyEmpty())
        {
            BuyEnergy();
            return;
        }
        m_IsPlayingAd = true;
        BoostVideo.Play(OnVideoEnd);
    }

    void OnVideoEnd(bool isEarned)
    {
        if (!isEarned)
        {
            ShowAd(false);
            return;
        }
        var boost = RandomAdBoost();
        AdGainBoost.Add(boost);
        BoostVideo.Earn(boost);
        BoostVideo.TellEarned(boost);
        m_PlayAdBtnTr.Part<Image>("BoostsEffect/ItemIcon1").Sprite = Icons.OfBoost(boost);
        m_PlayAdBtnTr.Get<Animator>().PlayThen("PlayButtonItem_Appear", () =>
        {
            if (!this.Alive())
                return;
            OnBtnPlay();
            ShowAd(false);
        });
    }

    protected bool ShouldShowAd() => BoostsToWin().Count > 0 && BoostVideo.IsOffered(LevelId);

    protected void ShowAd(bool show)
    {
        m_PlayAdBtnTr.Active = show;
        m_IsPlayingAd = false;
        // The way in takes the room of the one beside it.
        PlayButton.Node.WithRect().Width = show ? PlayWidth : LonePlayWidth;
    }

    /// <summary>What a video can bring: all that helps and that a win streak doesn't give already.</summary>
    List<BoostTypeEnum> BoostsToWin()
    {
        var given = m_IsActivityRestaurantStart ? [] : WinStreakActivityModel.Instance.GetActivedBuffs(EActivityType.NONE);
        return BoostUse.Helping(m_CookLevel.ActivityType).FindAll(boost => !given.Contains((int)boost));
    }

    /// <summary>One of the boosts that don't come along yet; any, when all do.</summary>
    protected BoostTypeEnum RandomAdBoost()
    {
        var candidates = BoostsToWin();
        var missing = candidates.FindAll(boost => !SelectBoost.Exists(chosen => chosen.m_TheBoostType == boost));
        var boost = BoostUse.Draw(missing.Count > 0 ? missing : candidates);
        DebugUtil.Log($"CookingLevelStartUI random boost {boost}");
        return boost;
    }

    static void BuyEnergy() => UIManager.Instance.OpenWindow<BuyEnergyController>();
}
