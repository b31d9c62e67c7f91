/*
 * Builds the two pop-up lists from which the player swaps the present target for a friend or for
 * someone who stole from them. The shared window binds the close button and fills pooled rows, and
 * each row keeps one callback that its button calls. A tap goes through Choose to the steal
 * manager's ChangeTarget, which closes the list by the callback it is given once the server has
 * agreed. The revenge list sends a history id along that path, the friends list an empty one.
 */
namespace Dwellory;

/// <summary>A list of other targets for the steal at hand.</summary>
public abstract class StealListWindow<TRow>(string sheet, string rowTemplate) : UIWindow where TRow : StealListRow, new()
{
    PooledCells<TRow> rows = null!;

    protected Node Sheet => this.Part(sheet);

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        this.Bind(sheet + "/TopGroup/CloseGroup/CloseButton", Close);
        rows = new(rowTemplate, Sheet.Part("InformationGroup/StealPlayerGroup/PlayerList/Viewport/Content"));
    }

    protected override void OnRecycle() => rows.Clear();

    protected void CreateList<T>(IEnumerable<T> lines, Action<TRow, T> fill) => rows.Show(lines, fill);

    /// <summary>
    /// Close is handed over rather than called here, so the list stays open for another choice when
    /// the server can't supply this target.
    /// </summary>
    protected void Choose(ulong playerId, string historyId) => GameMain.App.StealMgr.ChangeTarget((uint)playerId, historyId, Close);
}

public abstract class StealListRow(string button) : Component
{
    const string Player = "ItemBackground/PlayerInformationGroup";

    Action? choose;

    /// <summary>
    /// The button is bound once but reads the field at each tap, so a reused row calls the callback
    /// of its newest data.
    /// </summary>
    protected override void OnCreated() => this.Bind("ItemBackground/" + button, () => choose?.Invoke());

    public void SetData(PlayerInfo player, Action onChoose)
    {
        choose = onChoose;
        PlayerCard.Show(
            player, this.Part<Image>(Player + "/PlayerHeadGroup/PlayerHeadImage"), this.Part<Label>(Player + "/PlayerNameText"),
            this.Part<Label>(Player + "/PlayerHeadGroup/HomeLevelText"));
    }

    /// <summary>
    /// A row out of use lets go of its old line, and a tap on it then does nothing.
    /// </summary>
    protected override void OnDisabled() => choose = null;
}

public sealed class UIStealFriendsListItem() : StealListRow("StealButton");

public sealed class UIStealRevengeListItem() : StealListRow("RevengeButton")
{
    public void SetData(SStealHistory.Types.StealHistory steal, Action onChoose)
    {
        SetData(steal.PlayerInfo ?? new(), onChoose);
        // The shield is tested before the count: a blocked steal with count 0 reads as blocked, an
        // open one with count 0 as empty, and one with count 5 as having taken "5".
        this.Part<Label>("ItemBackground/Deed").Text = LocalizationManager.Instance.GetLocalizedStringWithFormat(
            steal.IsDefensed ? "&key.UI_steal_revenge_blocked"
            : steal.Count == 0 ? "&key.UI_steal_revenge_empty" : "&key.UI_steal_revenge_took",
            $"{steal.Count}");
    }
}

/// <summary>Those whose cats were at the player's tree.</summary>
public sealed class UIStealRevengeListController()
    : StealListWindow<UIStealRevengeListItem>("UIStealRevengeList/BgImage", "UI/UISteal/UIStealRevengeListItem")
{
    public const string Path = "UISteal/UIStealRevengeList";

    static IReadOnlyList<SStealHistory.Types.StealHistory>? History => StealModule.Instance.m_StealMeHistoryList;

    protected override void OnOpenWindow(object[] objs)
    {
        // Draws at once what is already known; only a history that was never fetched is asked for,
        // and the reply draws the list again.
        Refresh();
        if (History is null)
            GameNetConnection.Instance.RequestStealHistoryList(Refresh, waitLoading: true);
    }

    /// <summary>Repays any one of them.</summary>
    [NotUsed]
    public void ClickRandom()
    {
        if (History is { Count: > 0 } steals)
            Revenge(steals[Stage.Random.Next(steals.Count)]);
    }

    void Revenge(SStealHistory.Types.StealHistory steal) => Choose(steal.PlayerId, steal.HistoryId);

    void Refresh()
    {
        // The reply may come after the player has closed the window, and then there is nothing to
        // fill.
        if (!IsWindowOpened)
            return;
        // Null doesn't match this pattern, so the notice stays hidden while the history is still
        // being fetched and shows only for a list known to be empty.
        Sheet.Part("NobodyGroup").Active = History is { Count: 0 };
        CreateList(History ?? [], (row, steal) => row.SetData(steal, () => Revenge(steal)));
    }
}

/// <summary>The player's friends, or an invitation when there are none.</summary>
public sealed class UIStealFriendsListController()
    : StealListWindow<UIStealFriendsListItem>("UIStealFriendsList/BgImage", "UI/UISteal/UIStealFriendsListItem")
{
    public const string Path = "UISteal/UIStealFriendsList";

    protected override void PrivateAwake()
    {
        base.PrivateAwake();
        this.Bind(Sheet.Part<Button>("NoFriendsGroup/InviteButton"), new InvitationReturn(this).InviteByMessenger);
    }

    protected override void OnOpenWindow(object[] objs)
    {
        // Without a bound account the list is empty even if friends are held, so the invitation
        // shows in that case too.
        var friends = AccountManager.Instance.HasBindFacebook() ? StealModule.Instance.FriendList ?? [] : [];
        Sheet.Part("NoFriendsGroup").Active = friends.Count == 0;
        this.Follow(() => Sheet.Part<Label>("NoFriendsGroup/DescriptionText").Text = InvitationReturn.Promise);
        CreateList(friends, (row, friend) =>
        {
            DebugUtil.Log("StealFriend::" + friend.FacebookName);
            row.SetData(friend, () => Choose(friend.PlayerId, ""));
        });
    }
}
