namespace Dwellory;

/// <summary>Celebrates a finished area with its picture.</summary>
public sealed class NoticeOldAreaFinishedController : UIWindow
{
    public const string Path = "UICommon/NoticeOldAreaFinished";

    const string Root = "NoticeOldAreaFinished/";

    LocalizeTextLabel areaName = null!;
    Action? closeCallBack;
    int areaId;

    protected override void PrivateAwake()
    {
        areaName = this.Part<LocalizeTextLabel>(Root + "MiddleGroup/ContentGroup/TextGroup/RestaurantText");
        this.Part<Button>(Root + "TopGroup/CloseButton").OnClick(this, OnClose);
        this.Part<Button>(Root + "ButtonGroup/ComfirmButton").OnClick(this, OnClose);
        this.Part<Button>(Root + "ButtonGroup/ShareButton").OnClick(this, () => ShareModel.Instance.ArenaFinishedShare(areaId, areaName.GetText()));
    }

    public void SetData(DecorationAreaConfig areaConfig, Action? closeCallBack)
    {
        (areaId, this.closeCallBack) = (areaConfig.AreaId, closeCallBack);
        areaName.SetTerm(areaConfig.AreaName);
        this.Part<Image>(Root + "MiddleGroup/DecorationImage").Sprite =
            ResourcesManager.Instance.LoadResource<Sprite>("Share/ShareUI_areafinish_area_" + areaId);
        AudioManager.PlaySound("sfx_win");
    }

    void OnClose()
    {
        CloseWindowWithinUIMgr(true);
        closeCallBack?.Invoke();
    }
}
