/*
 * Fills the announcement popup from what AnnouncementManager holds. PrivateAwake sets the window
 * up and loads the content once; ReloadFromData can be called again whenever the held announcement
 * changes. Opening and the update button only send events, while OnRecycle leaves the server time
 * with the manager as the time of the last popup.
 */
using static TorvikSDK.Network.API.Protocol.Announcement.Types;

namespace Dwellory;

/// <summary>Shows the announcement that is held: its picture, its text, and the way to the update page.</summary>
public sealed class NewEventController : UIWindow
{
    public const string Path = "UICommon/NewEvent";

    const string Middle = "Root/MiddleGroup/";

    static AnnouncementManager Manager => GameMain.App.AnnouncementMgr;

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        this.Bind("Root/TopGroup/CloseButton", Close);
        this.Bind("Root/ButtonGroup/UpdateButton", OnBtnUpdate);
        ReloadFromData();
    }

    protected override void OnOpenWindow(object[] objs) => Report(OpsEventAction.PopMain, isAuto: true);

    protected override void OnRecycle() => Manager.m_LastPopWindowTime = APIManager.Instance.GetServerTime();

    [NotUsed] public void InitData() => ReloadFromData();

    public void ReloadFromData()
    {
        // Without a picture from the manager, the one already on the image stays.
        if (Manager.GetAnnouncementBgImage() is { } picture)
            this.Part<Image>(Middle + "DecorationImage").Sprite = picture;
        var type = Manager.m_Announcement?.MsgType;
        // One of the two labels is active at a time. With no announcement the type is null, which
        // counts as not Customize, so the usual label shows.
        var (usual, own) = (this.Part<Label>(Middle + "DiscriptionText"), this.Part<Label>(Middle + "DiscriptionTextNormal"));
        (usual.Node.Active, own.Node.Active) = (type != MsgType.Customize, type == MsgType.Customize);
        own.SetName(Manager.GetLocalizationMsg().ReplaceLineEndings(" "));
        // Null and types without an arm of their own get the new feature words.
        usual.Key = type switch
        {
            MsgType.NewRestaurant => "&key.UI_game_announcement_new_map_msg",
            MsgType.NewEvent => "&key.UI_game_announcement_new_event_msg",
            _ => "&key.UI_game_announcement_new_feature_msg",
        };
    }

    void OnBtnUpdate()
    {
        Machine.OpenPage(ConfigurationController.Instance.UPDATE_URL);
        Close();
        Report(OpsEventAction.Play, isAuto: false);
    }

    static void Report(OpsEventAction action, bool isAuto) =>
        DIZE.SendEvent(new OpsEvent { EventType = OpsEventType.Announcement, EventAction = action, IsAuto = isAuto });
}
