/*
 * Two small notice windows, each with a close button and one button that acts. Both handlers close
 * their own window before handing over, one to a rewarded video and the other to the main screen's
 * start window.
 */
namespace Dwellory;

/// <summary>Offers a video for spin energy.</summary>
public sealed class UISpinNoticeGetEnergyBuyVideoController : UIWindow
{
    public const string Path = "Spin/UISpinNoticeGetEnergyBuyVideo";

    protected override void PrivateAwake()
    {
        this.Bind("Root/TopGroup/CloseButton", Close);
        this.Bind("Root/MainGroup/ConfirmButton", OnBtnSure);
    }

    void OnBtnSure()
    {
        const RewardedVideoPositionEnum Place = RewardedVideoPositionEnum.E_MainScene;
        Close();
        DIZE.SendGameEvent(GameEventType.GameEventRewardVideoTap, $"{(int)Place}");
        AdShowModel.Instance.TryShowRewardedVideo(Place);
    }
}

/// <summary>Sends a player without spin energy to the next cooking level.</summary>
public sealed class NoticeSpinSwitchToCookingController : UIWindow
{
    public const string Path = "Spin/NoticeSpinSwitchToCooking";

    protected override void PrivateAwake()
    {
        this.Bind("NoticeSpinSwitchToCooking/TopGroup/CloseButton", Close);
        this.Bind("NoticeSpinSwitchToCooking/ButtonGroup/ComfirmButton", OnBtnPlay);
    }

    void OnBtnPlay()
    {
        // The wheel goes first, which stops auto-spin and ends its flows, so the map's camera is
        // switched on again. Nothing happens here when the wheel isn't showing.
        UISpinController.Shown?.Close();
        Close();
        UIManager.Instance.GetUIWindow<UIWorldMainController>()?.OpenStartUI(-1);
    }
}
