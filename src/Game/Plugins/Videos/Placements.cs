namespace Quenlo;

/// <summary>Places where an interstitial may come between two things.</summary>
public enum InterstitialEnumeration { E_EnterGame, E_Background, E_ReturnChooseScene, E_DailyTaskReward, E_PopupClose }

/// <summary>Places where a video earns something.</summary>
public enum RewardedVideoPositionEnum
{
    E_MainScene,
    E_AdDialog,
    E_Energy,
    E_GameBoost,
    E_RefreshDailyTask,
    E_GameWin,
    E_AskForEnergy,
    E_DailyBonus,
    E_UpgradeCook,
    E_CloseStore,
    E_PlayOrRetryGame,
    E_MystChestBeforeInsertAd,
    E_UnlockBuilding,
    E_ExtraChanceInGame,
}
