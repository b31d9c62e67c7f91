/*
 * Runs the pop-up in which the player sends friends energy, asks them for it or invites somebody
 * new. PrivateAwake sets up the rows, tabs and buttons; opening picks a tab, and SelectTab draws
 * it through Refresh before it asks FBModel for newer friends. Refresh derives what is shown from
 * SelectTabType, the Facebook binding, FBModel's dictionaries and whether an invitation is of use.
 * Taps on rows and on the button for all go to FBModel, while invitations go through
 * InvitationReturn.
 */
namespace Dwellory;

/// <summary>
/// Starts at 1 so that SelectTabType, which is 0 before the first choice, equals no tab and the
/// first SelectTab is not turned away.
/// </summary>
public enum InviteTab { Send = 1, Ask, Invite }

/// <summary>Sends friends energy, asks them for some, or invites a new one.</summary>
public sealed class InviteBackgroundController : UIWindow
{
    public const string Path = "UICommon/InviteBackground";

    const string Board = "Store/Image/", Buttons = Board + "LayoutButton/";

    TabStrip<InviteTab> tabs = null!;
    Rows<InviteSendItem> sendRows = null!;
    Rows<InviteAskItem> askRows = null!;
    InvitationReturn invitation = null!;

    public InviteTab SelectTabType { get; private set; }

    static FBModel Model => FBModel.Instance;
    static bool IsBound => AccountManager.Instance.HasBindFacebook();

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        // Both kinds of row share this node. That works because Refresh fills at most one of the
        // two lists.
        var content = this.Part(Board + "Scroll View/Viewport/Content");
        sendRows = new("UI/UICommon/InviteItem", content);
        askRows = new("UI/UICommon/InviteItem2", content);
        invitation = new(this);
        // The chosen Ask tab gets Common_Toggle_Enabled_2, and the Send tab beside it
        // Common_Toggle_Disabled_1.
        tabs = new(this, "CommonGameAtlas", static (tab, isChosen) =>
            $"Common_Toggle_{(isChosen ? "Enabled" : "Disabled")}_{(tab == InviteTab.Ask ? 2 : 1)}");
        tabs.Add(InviteTab.Send, Board + "StorButton", () => SelectTab(InviteTab.Send));
        tabs.Add(InviteTab.Ask, Board + "DiamondButton", () => SelectTab(InviteTab.Ask));
        tabs.Add(InviteTab.Invite, Board + "InviteButton", GoToInvite);
        this.Bind(Board + "close", Close);
        this.Bind(Buttons + "InviteButton", GoToInvite);
        this.Bind(Buttons + "SendallButton", OnAll);
        this.Bind(Buttons + "InviteButton2", OnSystemInvite);
        // The delegate takes its target here, so invitation has to be made before this line.
        this.Bind(Buttons + "InviteButton3", invitation.InviteByMessenger);
        this.Bind(Buttons + "LoginButton", static () => FBLoginFirstController.Open("invite"));
        this.Follow(Refresh);
        this.ListenWhileShown<SenttoFriendGiftEvent>(static _ => AudioManager.PlaySound("sfx_get_like"));
        this.ListenWhileShown<AskedforFriendGiftEvent>(static _ => AudioManager.PlaySound("sfx_get_like"));

        var reward = $"{Config.Common.GlobalConfig.InviteRewardSpinEnergy}";
        string[] amounts = [Buttons + "InviteButton2/Text_Suntan", Buttons + "InviteButton3/Text_Suntan", Board + "InviteItem1/Text2"];
        foreach (var path in amounts)
            this.Part<Label>(path).Text = "+" + reward;
        this.Part<Label>(Board + "InviteItem1/InviteItemText").Text = InvitationReturn.HowTo;
    }

    protected override void OnOpenWindow(object[] objs) => SelectTab(IsBound ? InviteTab.Send : InviteTab.Invite);

    protected override void OnRecycle()
    {
        sendRows.Show([]);
        askRows.Show([]);
    }

    public void SelectTab(InviteTab tab)
    {
        if (tab == SelectTabType)
            return;
        SelectTabType = tab;
        Refresh();
        tabs.Show(tab);
        this.Part<ScrollView>(Board + "Scroll View").NormalizedPosition = new(0, 1);
        // RequestFacebookFriendsList does not look at the binding itself. It does nothing during
        // its cooldown, so the tab has been drawn from what is already known.
        if (IsBound)
            Model.RequestFacebookFriendsList();
    }

    void Refresh()
    {
        var (invites, asks) = (SelectTabType == InviteTab.Invite, SelectTabType == InviteTab.Ask);
        var inVain = invites ? InvitationReturn.NoNeed : null;
        sendRows.Show(SelectTabType == InviteTab.Send ? InOrder(Model.FBFriendsSendingTo) : []);
        askRows.Show(asks ? InOrder(Model.FBFriendsAskingFor) : []);
        var hasRows = sendRows.Count + askRows.Count > 0;
        this.Part(Board + "InviteItem1").Active = invites && inVain is null;
        this.Part<Label>(Board + "InviteItem1/Text").Text = InvitationReturn.Promise;
        // On the invite tab this notice takes the place of InviteItem1 when an invitation would be
        // in vain; on the other two it fills an empty list.
        this.Part(Board + "InviteItem2").Active = invites ? inVain is not null : !hasRows;
        // The first reason that holds wins. A bound player with 4 friends and an empty
        // FBFriendsAskingFor reads on the ask tab that all are asked; with no friends at all, the
        // text for nobody comes first.
        this.Part<Label>(Board + "InviteItem2/Text").Key =
            inVain is not null ? inVain.Text
            : !IsBound ? "&key.UI_mailbox_connect"
            : Model.FBFriends.Count == 0 ? "&key.UI_invite_nobody"
            : asks ? "&key.UI_invite_all_asked" : "&key.UI_invite_all_sent";
        this.Part(Buttons + "InviteButton").Active = !invites;
        this.Part(Buttons + "LoginButton").Active = !invites && !IsBound;
        this.Part(Buttons + "SendallButton").Active = hasRows;
        this.Part<Label>(Buttons + "SendallButton/Text").Key = asks ? "&key.UI_button_ask_all" : "&key.UI_button_send_all";
        this.Part(Buttons + "InviteButton2").Active = this.Part(Buttons + "InviteButton3").Active = invites && inVain is null;

        // A dictionary promises no order, so the rows are sorted by the position each friend had
        // in the fetched list.
        static IEnumerable<string> InOrder(Dictionary<string, FBModel.FacebookFriend> friends) =>
            friends.Values.OrderBy(static friend => friend.Order).Select(static friend => friend.Info.Id);
    }

    void GoToInvite()
    {
        // Reported only when the player comes from another tab, and before SelectTab overwrites
        // which one it was.
        if (SelectTabType != InviteTab.Invite)
            DIZE.SendGameEvent(
                SelectTabType == InviteTab.Ask ? GameEventType.GameEventSocialAskInvite : GameEventType.GameEventSocialSendInvite);
        SelectTab(InviteTab.Invite);
    }

    void OnAll()
    {
        var asks = SelectTabType == InviteTab.Ask;
        if (asks)
            Model.AskAllGifts();
        else
            Model.SendAllGifts();
        DIZE.SendGameEvent(asks ? GameEventType.GameEventSocialAskAll : GameEventType.GameEventSocialSendAll);
    }

    void OnSystemInvite()
    {
        invitation.HandOver(ShareModel.Instance.SystemInvite);
        DIZE.SendGameEvent(GameEventType.GameEventSocialInviteSystem);
    }
}

/// <summary>A friend with one button. The row stays until the model tells that the server has agreed.</summary>
public abstract class InviteItem(Action<IReadOnlyList<string>> act, GameEventType report) : IdRow
{
    protected override void OnCreated()
    {
        this.Bind("Button", () =>
        {
            act([Id]);
            DIZE.SendGameEvent(report);
        });
        // The friend may be missing from FBFriends; the row then has an empty name and no head,
        // but its button still passes on the id.
        var friend = FBModel.Instance.FBFriends.GetValueOrDefault(Id);
        this.Part<Label>("Desc").SetName(friend?.Info.Name ?? "");
        if (friend is not null)
            FBModel.Instance.AddHead(this.Part("Image"), Id);
    }
}

public sealed class InviteSendItem() : InviteItem(FBModel.Instance.SendGifts, GameEventType.GameEventSocialSend);

public sealed class InviteAskItem() : InviteItem(FBModel.Instance.AskGifts, GameEventType.GameEventSocialAsk);
