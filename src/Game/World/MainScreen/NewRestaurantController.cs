/*
 * Shows the name and picture of the restaurant given to SetData, which must run before the button
 * is used because it stores the map id that the click hands on to the start window.
 */
namespace Dwellory;

/// <summary>Announces a restaurant that has just opened on the hill and leads into its first level.</summary>
public sealed class NewRestaurantController : UIWindow
{
    public const string Path = "UICommon/NewRestaurant";

    const string Board = "Root/Background/";

    int mapId;

    protected override void PrivateAwake() => this.Bind(Board + "InformationsGroup/CookingButton", OnCloseClicked);

    public void SetData(WorldMapConfig config, Action? closeCallBack)
    {
        mapId = config.MapId;
        WhenClosed(closeCallBack);
        this.Part<LocalizeTextLabel>(Board + "InformationsGroup/UnlockedRestaurantText").SetTerm(config.NameKey);
        this.Part<Image>(Board + "MainGroup/MainGroup/UnlockedRestaurantImage").Sprite =
            ResourcesManager.Instance.GetSpriteVariant("AreaFinishAtlas", config.MapUnlockImage);
    }

    public void OnCloseClicked()
    {
        // The -1 stands for no boost chosen ahead.
        GameMain.App.WorldMgr.OpenStartUIWithMapId(mapId, -1);
        CloseWindowWithinUIMgr(false);
    }
}
