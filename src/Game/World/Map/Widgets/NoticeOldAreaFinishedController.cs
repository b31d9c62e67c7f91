/*
 * Fills a window for one finished area and plays its sound in SetData, which has to run before the
 * share button is pressed, as that button needs the area's id and name.
 */
namespace Dwellory;

/// <summary>Celebrates a finished area with its picture.</summary>
public sealed class NoticeOldAreaFinishedController : UIWindow
{
    public const string Path = "UICommon/NoticeOldAreaFinished";

    const string Root = "NoticeOldAreaFinished/";

    LocalizeTextLabel areaName = null!;
    int areaId;

    protected override void PrivateAwake()
    {
        areaName = this.Part<LocalizeTextLabel>(Root + "MiddleGroup/ContentGroup/TextGroup/RestaurantText");
        this.Bind(Root + "TopGroup/CloseButton", Close);
        this.Bind(Root + "ButtonGroup/ComfirmButton", Close);
        // Both values are read at the press, so the shared name is the text that the label shows
        // then.
        this.Bind(Root + "ButtonGroup/ShareButton", () => ShareModel.Instance.ArenaFinishedShare(areaId, areaName.GetText()));
    }

    public void SetData(DecorationAreaConfig areaConfig, Action? closeCallBack)
    {
        areaId = areaConfig.AreaId;
        WhenClosed(closeCallBack);
        areaName.SetTerm(areaConfig.AreaName);
        // A NextAreaId of 0 or less means that no area follows, which selects the last title.
        this.Part<LocalizeTextLabel>(Root + "TopGroup/Plate/Text")
            .SetTerm(areaConfig.NextAreaId > 0 ? "&key.UI_area_finished_title" : "&key.UI_area_finished_last_title");
        // The sprite is found by id: area 3 loads ShareUI_areafinish_area_3.
        this.Part<Image>(Root + "MiddleGroup/DecorationImage").Sprite =
            ResourcesManager.Instance.LoadResource<Sprite>("Share/ShareUI_areafinish_area_" + areaId);
        AudioManager.PlaySound("sfx_win");
    }
}
