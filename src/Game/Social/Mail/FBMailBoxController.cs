/*
 * Builds the mailbox rows from ids that FBModel and MailModel hold. SelectTab sets TabType,
 * Refresh fills the row list of that tab and empties the other, and RefreshMessageMark then picks
 * what to show when there are no rows. Each row looks its id up in the models again and keeps no
 * gift or mail itself. A click on a friend row sends a claim or a reply through FBModel, one on a
 * mail row opens MailController; both mark the id as read first. PrivateAwake must have run before
 * the rest, as it creates the tabs and both row lists.
 */
using System.Numerics;
using static Dwellory.MailModel;

namespace Dwellory;

/// <summary>The mailbox: gifts and asks of friends on one tab, the server's mails on the other.</summary>
public sealed class FBMailBoxController : UIWindow
{
    public const string Path = "UICommon/FBMailBox";

    const string Board = "FBMailBox/";

    TabStrip<MailType> tabs = null!;
    Rows<FBMailBoxSystemItemController> systemRows = null!;
    Rows<FBMailBoxFriendItemController> friendRows = null!;

    /// <summary>
    /// Starts as 0, which is neither tab (System is 1, Friend is 2), so the first SelectTab gets
    /// past its check for an unchanged tab.
    /// </summary>
    public MailType TabType { get; private set; }

    static bool IsBound => AccountManager.Instance.HasBindFacebook();

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        var content = this.Part(Board + "Scroll View/Viewport/Content");
        friendRows = new("UI/UICommon/FBMailBoxItem", content);
        systemRows = new("UI/UICommon/FBMailBoxItem2", content);
        tabs = new(this, "UIStoreAtlas", static (_, isChosen) => isChosen ? "Store_Button_Enabled_1" : "Store_Button_Disabled_1");
        tabs.Add(MailType.Friend, Board + "FriendButton", () => SelectTab(MailType.Friend));
        tabs.Add(MailType.System, Board + "SystemButton", () => SelectTab(MailType.System));
        this.Part<RedPointController>(Board + "FriendButton/Badge").SetData("menu.mailbox.friend");
        this.Part<RedPointController>(Board + "SystemButton/Badge").SetData("systemMail");
        this.Bind(Board + "Button", Close);
        this.Bind(Board + "FBButton", OnButtonFacebookButtonClick);
        this.Follow(Refresh);
        this.ListenWhileShown<RepliedFriendGiftEvent>(static _ => AudioManager.PlaySound("sfx_get_like"));
        // The energy flies from the row of the claimed gift, found by its id, so this depends on
        // friendRows being keyed by GiftId as Refresh does it.
        this.ListenWhileShown<ClaimedFriendGiftEvent>(claimed =>
            RewardView.Fly(new(ConstDefine.RESOURCE_ENERGY_ID, 1), friendRows.PlaceOf(claimed.GiftId)));
    }

    protected override void OnOpenWindow(object[] objs) => SelectTab(MailType.Friend);

    protected override void OnRecycle()
    {
        ClearSystemMails();
        ClearFriendMails();
    }

    public void ClearSystemMails() => systemRows.Show([]);
    public void ClearFriendMails() => friendRows.Show([]);

    public void SelectTab(MailType tab)
    {
        // Without this a second click on the chosen tab would scroll the list back to its start
        // and ask the server again.
        if (tab == TabType)
            return;
        TabType = tab;
        // What the models hold already is shown at once; the request further down can only bring
        // newer data later.
        Refresh();
        tabs.Show(tab);
        this.Part<ScrollView>(Board + "Scroll View").NormalizedPosition = new(0, 1);
        // MailModel drops this request while its cooldown of 2 seconds runs, so quick switching
        // between the tabs doesn't flood the server. Friends are asked for only with a bound
        // account.
        if (tab == MailType.System)
            MailModel.Instance.RequestMailList();
        else if (IsBound)
            FBModel.Instance.RequestFacebookFriendsList();
    }

    public void Refresh()
    {
        var friends = FBModel.Instance;
        // "is not <= 0" lets null through as well: a mail without an expiry has no time left to
        // count and stays listed, while one with 0 or less is left out.
        systemRows.Show(TabType == MailType.System
            ? MailModel.Instance.Mails.Keys.Where(static id => MailModel.Instance.TimeLeft(id) is not <= 0)
            : []);
        // Gifts need a bound account and at least one known friend; otherwise the list is emptied,
        // even if FBGifts still holds some. They are sorted by Order, since a dictionary's values
        // promise no order.
        friendRows.Show(TabType == MailType.Friend && IsBound && friends.FBFriends.Count > 0
            ? friends.FBGifts.Values.OrderBy(static held => held.Order).Select(static held => held.Gift.GiftId)
            : []);
        // Has to come after both Show calls, because it counts their rows.
        RefreshMessageMark();
    }

    [NotUsed] public void OnRefreshSystemMail(BaseEvent? evt) => Refresh();
    [NotUsed] public void OnRefreshFriendMail(BaseEvent? evt) => Refresh();
    [NotUsed] public void OnClaimedSystemMailRewardEvent(BaseEvent? evt) => Refresh();
    [NotUsed] public void OnClaimedFriendGiftEvent(BaseEvent? evt) => Refresh();
    [NotUsed] public void OnRepliedFriendGiftEvent(BaseEvent? evt) => Refresh();

    /// <summary>Shows what stands in place of an empty list.</summary>
    public void RefreshMessageMark()
    {
        // Three states exclude each other: the binding button, the empty picture, or the rows. An
        // unbound player on the friend tab gets the button; Refresh gives neither list a row in
        // that case, so the scroll view is hidden too.
        var (hasRows, needsBinding) = (systemRows.Count + friendRows.Count > 0, TabType == MailType.Friend && !IsBound);
        this.Part(Board + "FBButton").Active = this.Part(Board + "Facebook").Active = needsBinding;
        this.Part(Board + "MidImage").Active = !needsBinding && !hasRows;
        this.Part<Label>(Board + "MidImage/Text").Key =
            TabType == MailType.Friend ? "&key.UI_mailbox_no_gifts" : "&key.UI_mailbox_no_letters";
        this.Part(Board + "Scroll View").Active = hasRows;
    }

    static void OnButtonFacebookButtonClick() => UIManager.Instance.OpenWindow<FBLoginFirstController>();

    [NotUsed]
    public void RemoveSystemMailById(string id)
    {
        systemRows.Remove(id);
        RefreshMessageMark();
    }

    [NotUsed]
    public void RemoveFriendGiftById(string id)
    {
        friendRows.Remove(id);
        RefreshMessageMark();
    }
}

/// <summary>A gift to take, or an ask to answer.</summary>
public sealed class FBMailBoxFriendItemController : IdRow
{
    public override Vector3 IconPlace => this.Part("Diamond").WorldPosition;

    static FBModel Model => FBModel.Instance;

    protected override void OnCreated()
    {
        this.Bind("Button", OnButtonButton2Click);
        this.Follow(() => this.Part("New").Active = !MailModel.Instance.GetIsReadStateById(Id));
        // A gift that has gone from the model leaves the row with its button bound but its texts
        // untouched.
        if (!Model.FBGifts.TryGetValue(Id, out var held))
            return;
        // Sent means a gift to take; any other status gets the wording of an ask and no diamond.
        var isGift = held.Gift.GiftStatus == GiftStatus.Sent;
        this.Part<Label>("Button/BurronText_Green").Key =
            isGift ? "&key.UI_mailbox_panel_accept_btn" : "&key.UI_mailbox_panel_help_text";
        this.Part<Label>("Desc").Key = isGift ? "&key.UI_mailbox_panel_info_text" : "&key.UI_mailbox_panel_needhelp_text";
        this.Part("Diamond").Active = isGift;
        // The sender may be missing from the friends list; name and head then stay as the prefab
        // has them.
        if (Model.FBFriends.TryGetValue(held.Gift.SenderFacebookId, out var friend))
        {
            this.Part<Label>("Name").SetName(friend.Info.Name);
            Model.AddHead(this.Part("Image"), friend.Info.Id);
        }
    }

    void OnButtonButton2Click()
    {
        MailModel.Instance.SetIsReadStateById(Id, true);
        // The status is read at the click and not kept from OnCreated, as the gift may have
        // changed or gone since. A missing gift gives null, which matches neither case, so nothing
        // is sent.
        var status = Model.FBGifts.GetValueOrDefault(Id)?.Gift.GiftStatus;
        if (status == GiftStatus.Sent)
            Model.ClaimGifts([Id]);
        else if (status == GiftStatus.Asked)
            Model.ReplyGifts([Id]);
    }
}

/// <summary>A mail with its first reward.</summary>
public sealed class FBMailBoxSystemItemController : IdRow
{
    static MailModel Model => MailModel.Instance;

    protected override void OnCreated()
    {
        this.Bind("Button", OnButtonButton1Click);
        this.Follow(() => this.Part("New").Active = !Model.GetIsReadStateById(Id));
        if (!Model.Mails.TryGetValue(Id, out var held))
            return;
        this.Part<Label>("Title").SetName(Model.GetSystemMailTitle(held));
        var first = held.Mail.Rewards.FirstOrDefault();
        // Both a mail without rewards and a reward name missing from the resource table end up as
        // -1, which hides icon and number together.
        var position = first is null ? -1 : Model.ParseRewardId(first.RewardType);
        this.Part("Diamond").Active = this.Part("Number").Active = position >= 0;
        if (position < 0)
            return;
        // A position of 0 or more implies that there is a first reward and that its row exists in
        // the table, hence the two exclamation marks.
        var line = MailModel.RewardAt(position, first!.RewardValue)!;
        this.Part<Label>("Number").Text = RewardView.AmountText(line, AmountStyle.Plain);
        this.Part<Image>("Diamond").Sprite = Icons.OfResource(line.m_ResourceId);
    }

    void OnButtonButton1Click()
    {
        Model.SetIsReadStateById(Id, true);
        MailController.Open(Id);
    }
}
