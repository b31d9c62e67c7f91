/*
 * Tells the player what is missing for a building on one of six pages, one for each kind of
 * shortage, and leads to where it can be got. SetData stores the kind, the callbacks and the
 * building's row and switches the pages; Describe, registered through Follow, fills the visible
 * one from that row. Describe also sets mustWait, by which the page's button decides whether it
 * leads on or merely closes the window. The store button is a second way out, shown for pieces
 * that are on sale today.
 */
namespace Dwellory;

/// <summary>A building costs more than the player has: says where more comes from, and leads there.</summary>
public sealed class UIWorldBuildShortNoticeController : UIWindow
{
    public const string Path = "UIWorld/UIWorldBuildShortNotice";

    const string Board = "UIWorldBuildShortNotice/";
    const string Item = "UIWorldMainBuildInformationItem/";
    const string StoreButton = Board + "StoreButton";

    /// <summary>The story after which the second guided wheel may turn.</summary>
    const int DinerPriceStory = 10110301;

    public enum NoticeType { HomeCoin, Spin, FriendCoin, Fragment, FragmentGuide, StoreFragment }

    /// <summary>
    /// Each kind needs an entry, since Describe looks up the current kind here and a missing key
    /// would throw. Each page also needs a TargetButton, which PrivateAwake binds.
    /// </summary>
    static readonly Dictionary<NoticeType, string> pages = new()
    {
        [NoticeType.HomeCoin] = "ShortCoinToSpinNotice",
        [NoticeType.Spin] = "ShortChipToSpinNotice",
        [NoticeType.FriendCoin] = "ShortFriendshipToStealNotice",
        [NoticeType.Fragment] = "ShortFragmentToSpinNotice",
        [NoticeType.FragmentGuide] = "ShortFragmentToBuildGuideNotice",
        [NoticeType.StoreFragment] = "ShortFragmentToStoreNotice",
    };

    Button closeButton = null!;
    NoticeType type;
    DecorationBuildingConfig? wanted;
    Action? gotoCallback, closeCallback;

    /// <summary>Nothing gives it now, so there is nowhere to lead to.</summary>
    bool mustWait;

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        closeButton = this.Bind(Board + "TopGroup/CloseButton", OnCloseClicked);
        this.Follow(Describe);
        // The pages share one handler, which tells them apart by the stored type.
        foreach (var page in pages.Values)
            this.Bind(Board + page + "/TargetButton", OnGotoClicked);
        this.Bind(StoreButton, OnStoreClicked);
    }

    /// <summary>
    /// Without a building the row is null, and Describe then leaves the page's texts and pictures
    /// as they are. Both callbacks may be null.
    /// </summary>
    public void SetData(NoticeType type, bool hasClose, Action? gotoCallback, Action? closeCallback, DecorationBuilding? building)
    {
        (this.type, this.gotoCallback, this.closeCallback) = (type, gotoCallback, closeCallback);
        closeButton.Node.Active = hasClose;
        foreach (var (other, page) in pages)
            this.Part(Board + page).Active = other == type;
        wanted = building?.Config;
    }

    void Describe()
    {
        if (wanted is not { } row)
            return;
        var (page, resourceId) = (this.Part(Board + pages[type]), row.OpenResource);
        var isOnOffer = type == NoticeType.Fragment && StoreUIModel.SellsToday(resourceId);
        this.Part(StoreButton).Active = isOnOffer;
        // The friend coin page has no case here because nothing on it depends on the row.
        switch (type)
        {
            case NoticeType.HomeCoin:
                TellMissingCoins("&key.UI_short_coins");
                break;
            case NoticeType.Spin or NoticeType.StoreFragment:
                page.Part<Image>("SwitchGroup/To").Sprite = Icons.OfResource(resourceId);
                break;
            case NoticeType.Fragment:
                var (box, chest) = (page.Part<Image>("SwitchGroup/BoxImage"), Config.Common.GetFragementConfig(resourceId)?.Type);
                // Visits don't bring the pieces of events. The golden tree's come with the lanterns, but it is always for sale.
                mustWait = chest == 0 && row.OpenActivityType == 0 && !LanternFestivalModel.Instance.IsActivityOpened();
                // Builds the end of the text's key: an event of type 7 gives "_7", pieces that
                // must wait give "_later", and a chest gives nothing. A resource without a
                // fragment row has a null chest, which counts as not 0, so it gets no ending here
                // and the perfect box below.
                var source = chest != 0 ? "" : mustWait ? "_later"
                    : $"_{(row.OpenActivityType > 0 ? row.OpenActivityType : (int)EActivityType.OPS_EVENT_TYPE_SPIN_LANTERN_FESTIVAL)}";
                // An offer in the store replaces the ending but not mustWait, so the page can
                // speak of today's sale while its own button only says OK and closes.
                page.Part<LocalizeTextLabel>("Text").SetTerm("&key.UI_short_pieces" + (isOnOffer ? "_today" : source));
                var way = page.Part("TargetButton");
                way.Part<LocalizeTextLabel>("Text").SetTerm(mustWait ? "&key.UI_button_ok" : "&key.UI_short_go_wheel");
                // Beside a visible store button this one takes the mirrored place: a store button
                // at x 150 puts it at -150. Alone it stands at 0.
                way.Move(isOnOffer ? -this.Part(StoreButton).Position.X : 0, way.Position.Y);
                box.Part<Image>(Item + "PropImage").Sprite = Icons.OfResource(resourceId);
                box.Sprite = ResourcesManager.Instance.GetSpriteVariant("CommonIconsAtlas", chest switch
                {
                    0 => "Common_Icon_Gift_1",
                    1 => "Common_Icon_Box_Normal_1",
                    _ => "Common_Icon_Box_Perfect_1",
                });
                break;
            case NoticeType.FragmentGuide:
                // The guided page serves coins as well as pieces, and only coins have an amount to
                // tell.
                if (resourceId == ConstDefine.RESOURCE_BUILDING_COIN_ID)
                    TellMissingCoins("&key.UI_short_first_coins");
                else
                    page.Part<LocalizeTextLabel>("Text").SetTerm("&key.UI_short_first_steps");
                page.Part<Image>($"SwitchGroup/{Item}PropImage").Sprite = Icons.OfResource(resourceId);
                page.Part<Image>($"SwitchGroup/{Item}CoinTypeGroup/TypeImage").Sprite = Icons.CornerOf(resourceId);
                break;
        }

        void TellMissingCoins(string term)
        {
            // A price of 500 with 380 coins tells 120. If the coins have come to exceed the price,
            // 0 is told instead of a negative number.
            var missing = Utils.FormatNumber(Math.Max(0, row.Price - UserDataMoudule.Instance.BuildCoin));
            page.Part<LocalizeTextLabel>("Text").SetText(LocalizationManager.Instance.GetLocalizedStringWithFormat(term, missing));
        }
    }

    void OnGotoClicked()
    {
        // First, or the wheel would hide this window and bring it back afterwards.
        CloseWindowWithinUIMgr(false);
        // Reported before the check below.
        if (type == NoticeType.Spin)
            GameMain.App.WorldGuideBIMgr.SendBIOnce(GameEventType.GameEventFteFailBuildPopWheel);
        // A tree that sleeps has nothing to give: the other choices stay.
        if (mustWait || type == NoticeType.FriendCoin && !FriendTreeModule.Instance.IsAwake)
            return;
        // The shelf is left before the map moves or another window opens. Friend coins lead to the
        // tree and store pieces to the store; the other kinds lead to the normal wheel, or to the
        // guided one if the normal wheel is still closed and its story is finished.
        GameMain.App.WorldMgr.SwitchBuildUIMode(BuildUIMode.Normal);
        if (type == NoticeType.FriendCoin)
            GameMain.App.DecorationMgr.CurrentWorld?.FocusBuildingPoint(ConstDefine.BUILDING_POINT_FRIEND_TREE, null);
        else if (type == NoticeType.StoreFragment)
            StoreUIController.Open(null);
        else if (GameMain.App.WorldGuideMgr.CanEnterNormalSpin())
            UIManager.Instance.GetOpenWindow<UIWorldMainController>()?.OnBtnSpin();
        else if (GameMain.App.StoryMgr.IsStoryFinished(DinerPriceStory))
            UIWorldMainController.OfflineSpin();
        // Reached even when neither wheel could be opened, so a guided caller can still tell the
        // player something. A tap that only closes the window returns earlier and skips it.
        gotoCallback?.Invoke();
    }

    /// <summary>
    /// This way out calls neither callback.
    /// </summary>
    void OnStoreClicked()
    {
        CloseWindowWithinUIMgr(false);
        GameMain.App.WorldMgr.SwitchBuildUIMode(BuildUIMode.Normal);
        StoreUIController.Open(null);
    }

    void OnCloseClicked()
    {
        closeCallback?.Invoke();
        CloseWindowWithinUIMgr(false);
    }
}
