using static TorvikSDK.Network.API.Protocol.BiEventQZR.Types;

namespace Quenlo;

/// <summary>Decides whether an advertisement may show now.</summary>
public sealed class AdLogicManager
{
    public static AdLogicManager Instance { get; } = new();

    /// <summary>An advertisement is due when the world is next entered.</summary>
    public bool specialOrder { get; set; }
    public static bool ReturnChooseSceneState { get; set; }

    /// <summary>The player leaves for an outside screen: no interstitial greets their return.</summary>
    public static void SkipNextInterstitial() { }

    /// <summary>Notes when the game went to the background.</summary>
    public void RecordBackgroundTime() { }

    public bool ShouldShowInterstitial(InterstitialEnumeration pos, bool withBI) => false;

    /// <summary>Shows an advertisement if it may; tells whether it did.</summary>
    public bool TryShowInterstitial(InterstitialEnumeration pos) => false;

    /// <summary>Whether a video may be offered at a place now.</summary>
    public bool ShouldShowRV(RewardedVideoPositionEnum pos, bool withBI) => false;

    /// <summary>Plays a video and then tells whether it has earned its reward. False: there is none, and nobody will be called.</summary>
    public bool TryShowRewardedVideo(RewardedVideoPositionEnum pos, Action<bool, string> callback) => false;

    public static MonetizationAdEventPlacement RewardedVideoPositionToMonetizationAdEventPlacement(RewardedVideoPositionEnum pos) =>
        Enum.IsDefined(pos) ? (MonetizationAdEventPlacement)pos : MonetizationAdEventPlacement.PlacementRv11;
}

/// <summary>Places where an advertisement may come between two things.</summary>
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
