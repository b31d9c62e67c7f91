/*
 * Runs the shelf from the selection of a point to the placing of a building. A selection fills up
 * to five pooled cards with what BuildingChoice offers and chooses one of them. The confirm button
 * takes the chosen card, plays a video first if that covers the missing coins, and has the map
 * build; its answer leads to the payment's flight, the shortage window or a network notice.
 * IsChoosing guards the taps, the selection and the confirm button, so isBuying must be cleared at
 * the end of every purchase or the shelf stays dead.
 */
using System.Numerics;
using static Dwellory.Tables.ConstDefine;
using BuildingCard = Dwellory.UIWorldMainBuildInformationItemController;
using Shortage = Dwellory.UIWorldBuildShortNoticeController.NoticeType;

namespace Dwellory;

/// <summary>The shelf with the buildings of the selected point, and the purchase of one.</summary>
public sealed partial class UIWorldMainController
{
    /// <summary>
    /// Also the limit of what is shown: a sixth building on offer would get no card.
    /// </summary>
    const int CardCount = 5;

    /// <summary>Points of the first steps whose first purchase is reported.</summary>
    static readonly Dictionary<int, GameEventType> firstPurchases = new()
    {
        [3100500] = GameEventType.GameEventFteMailboxSelect,
        [3100510] = GameEventType.GameEventFteFloorDone,
        [3100530] = GameEventType.GameEventFteFountainBaseDone,
        [3100540] = GameEventType.GameEventFteFountainWaterDone,
        [3101600] = GameEventType.GameEventArea101Unlock,
        [3101610] = GameEventType.GameEventFteGardenDone,
    };

    readonly List<BuildingCard> cards = [];
    /// <summary>
    /// The point whose cards are shown or about to be shown; HideSelectGroup sets it to -1, so that
    /// the same point can be selected again.
    /// </summary>
    int buildPointId;

    /// <summary>The building whose card is chosen first; below 1 for the one that stands on the point.</summary>
    int firstCardBuildingId;

    /// <summary>From the confirm until the payment has landed or failed. The touch blocker alone gives way after two taps.</summary>
    bool isBuying;

    /// <summary>The shelf is up and takes taps.</summary>
    bool IsChoosing => currentMode == BuildUIMode.Decoration && !isBuying;

    void BindChoice()
    {
        PreloadAllItems();
        this.Bind("WorldBuildGroup/BuildGroup/DetermineButton/ButtonBg", PreConfirmCheckAd);
        this.AllowGuide(PreConfirmCheckAd);
        this.ListenWhileShown<SelectBuildingPointEvent>(OnSelectAndStartBuildEvent);
        // The clip must send an event named exactly "change". Renaming the method changes the name
        // that is listened for, but not the clip.
        this.Part<Animator>("").OnEvent(this, nameof(change), change);
    }

    // ---- the cards

    void PreloadAllItems()
    {
        var shelf = this.Part("WorldBuildGroup/BuildGroup/SelectGroup");
        for (var i = 0; i < CardCount; i++)
        {
            var node = GameMain.App.ObjectPoolMgr.SpawnSceneObject(BuildingCard.Template, shelf)!;
            node.Name = $"Card{i + 1}";
            node.Active = false;
            // A node from the pool may already have its card, so none is added twice, and Init
            // clears the choice and discount of its last use.
            var card = node.GetOrAdd<BuildingCard>();
            card.Init();
            this.Bind(node.Part<Button>(""), () =>
            {
                if (IsChoosing)
                    card.OnClicked();
            });
            cards.Add(card);
        }
    }

    /// <summary>
    /// Afterwards the nodes belong to the pool again, though the list still holds their cards.
    /// </summary>
    void RecycleItems()
    {
        foreach (var card in cards)
            SceneObjectPoolManager.Return(card.Node);
    }

    public void OnSelectAndStartBuildEvent(SelectBuildingPointEvent selected)
    {
        var id = selected.m_BuildingPointId;
        // A repeated selection of the same point is ignored, as is a point that is unknown or
        // whose area has not loaded.
        if (!IsChoosing || id == buildPointId || Map.FindBuildingPoint(id) is not { Area.ResourceLoaded: true })
            return;
        buildPointId = id;
        // With the switch the cards are filled at once and a wish in firstCardBuildingId is kept.
        // Without it the wish is dropped, and the clip first takes the old cards away and then
        // calls change.
        if (selected.m_SwitchMode)
        {
            ShowBuildGroup(id);
            return;
        }
        firstCardBuildingId = -1;
        ResetBuildingGroup();
        animator.Trigger(WorldMainUIAnimationDefine.REFRESH_DECORATION);
    }

    /// <summary>Called by the clip, when the last point's cards are out of sight.</summary>
    public void change() => ShowBuildGroup(buildPointId);

    public void ShowBuildGroup(int buildingPointId)
    {
        if (Map.FindBuildingPoint(buildingPointId) is not { } point)
            return;
        GameMain.App.WorldGuideBIMgr.SendClickBuildTip(buildingPointId);
        // Must come before the filling: a card that is still chosen would ignore SetSelected(true)
        // below.
        ResetBuildingGroup();
        var offered = BuildingChoice.Offered(point).Take(CardCount).ToList();
        foreach (var (i, card) in cards.Index())
        {
            // With three buildings on offer, cards 1 to 3 show and 4 and 5 are hidden.
            card.Node.Active = i < offered.Count;
            if (i < offered.Count)
                card.SetData(point, offered[i]);
        }
        // FirstChosen falls back to 0, which would choose a hidden card if nothing were on offer.
        // At an upgrade point a standing 10012 chooses the offered 10011, since both give 1001
        // when divided by 10.
        if (offered.Count > 0)
            cards[BuildingChoice.FirstChosen(point, offered, firstCardBuildingId)].SetSelected(true);
    }

    public void ResetBuildingGroup()
    {
        foreach (var card in cards)
            card.Reset();
    }

    void HideSelectGroup()
    {
        // Sent before the id is cleared, because the event carries it.
        EventDispatcher.Instance.DispatchEvent(new UnselectBuildingPointEvent(buildPointId));
        buildPointId = firstCardBuildingId = -1;
        ResetBuildingGroup();
    }

    // ---- the purchase

    /// <summary>The confirm button. Where a video covers the missing coins, it plays first.</summary>
    public void PreConfirmCheckAd()
    {
        if (!IsChoosing)
            return;
        if (cards.Find(static card => card.IsSelected) is not { } card)
        {
            NoticeController.Tell("&key.Not Select Any Building");
            return;
        }
        // The discount belongs to this building, whatever the card shows when the video is over.
        var (building, discount) = (card.Building!, card.AdEqualCoins);
        if (!card.UseAdInsteadCoin)
            OnConfirmClicked(building, card.Node, 0);
        else
            BuildingChoice.Video.Play(isEarned =>
            {
                // Nothing is bought if the video earned nothing or this window is gone by the time
                // it ends.
                if (!isEarned || !IsAlive)
                    return;
                DebugUtil.Log("UnlockBuilding Ad watched, change price by {0}", discount);
                OnConfirmClicked(building, card.Node, discount);
            });
    }

    void OnConfirmClicked(DecorationBuilding building, Node card, int price_change)
    {
        var point = building.BuildingPoint;
        // Dropped silently while the map is already building or when the guide does not allow this
        // point.
        if (Map.IsBuilding || !GameMain.App.WorldGuideMgr.CanBuildPoint(point.Id))
            return;
        // Missing art is asked for and the purchase ends here, before anything is paid; the player
        // has to confirm again.
        if (!building.HasArt)
        {
            ActivityArt.Ask(point.Area.Id);
            return;
        }
        // Set before the call: if the answer came during it, setting the flag afterwards would
        // undo its release.
        isBuying = true;
        // The discount is capped at the price, so 120 against a price of 100 is passed on as 100.
        Map.Build(point, building, this, OnBuildAnswered, Math.Min(price_change, building.Config.Price));

        void OnBuildAnswered(DecorationManager.BuildResult result, int resourceId, Action? place)
        {
            // Success keeps the shelf blocked until Finish runs; the other results free it at
            // once.
            isBuying = result == DecorationManager.BuildResult.Success;
            if (isBuying)
                ShowPayment(building, resourceId, card.WorldPosition.AsVector2(), place);
            else if (result == DecorationManager.BuildResult.CostNotEnough)
                ShowShortage(building, resourceId);
            else
                NoticeController.TellNoNetwork();
        }
    }

    /// <summary>The price flies into the card, the shelf goes, and the map places the building.</summary>
    void ShowPayment(DecorationBuilding building, int resourceId, Vector2 card, Action? place)
    {
        // Coins and friend coins fly, and Finish waits for them to land. Other payments finish at
        // once, so for them the building is placed before the reports below are sent.
        if (resourceId == RESOURCE_BUILDING_COIN_ID)
            Effects.FlyCoin(PlaceOf(coinRoot), card, FlightSeconds, Finish);
        else if (resourceId == RESOURCE_FRIEND_COIN_ID)
            Effects.FlyFriendCoin(PlaceOf(friendCoinRoot), card, FlightSeconds, Finish);
        else
            Finish();
        // No sound when the answer names no resource.
        if (resourceId != 0)
            AudioManager.PlaySound("sfx_get_coin");

        var (reports, pointId) = (GameMain.App.WorldGuideBIMgr, building.BuildingPoint.Id);
        reports.SendClickConfirmBuildSuccess(pointId, building.Id);
        EventDispatcher.Instance.DispatchEvent(new FragmentChangedEvent());
        if (firstPurchases.TryGetValue(pointId, out var firstPurchase))
            reports.SendBIOnce(firstPurchase, $"{building.Id}");

        void Finish()
        {
            // The flag is released and the shelf left before the map places the building; place
            // may be null.
            isBuying = false;
            World.SwitchBuildUIMode(BuildUIMode.Normal);
            place?.Invoke();
        }
    }

    static void ShowShortage(DecorationBuilding building, int resourceId)
    {
        var knowsWheel = Map.FindBuildingPoint(BUILDING_POINT_DINER) is { HasBuilding: true }
            || GameMain.App.WorldGuideMgr.IsFinishedGuide((int)WorldGuideManager.WorldGuideTypes.SecondSpinGuide);
        // The order decides. Friend coins lead to their tree whether or not the wheel is known;
        // before the wheel is known, everything else gets the guided page. After that come coins,
        // then pieces by the type of their fragment row, and a resource without such a row counts
        // as Spin.
        var type = resourceId == RESOURCE_FRIEND_COIN_ID ? Shortage.FriendCoin
            : !knowsWheel ? Shortage.FragmentGuide
            : resourceId == RESOURCE_BUILDING_COIN_ID ? Shortage.HomeCoin
            : Config.Common.GetFragementConfig(resourceId) is { } fragment
                ? fragment.Type == FragementConfig.OfStore ? Shortage.StoreFragment : Shortage.Fragment
            : Shortage.Spin;
        // The guided notice has no close button, and its own button then tells of the lack of
        // resources at this point.
        var isGuided = type == Shortage.FragmentGuide;
        UIManager.Instance.OpenWindow<UIWorldBuildShortNoticeController>()
            ?.SetData(type, hasClose: !isGuided, isGuided ? () => TellLackOfResources(building.BuildingPoint.Id) : null, null, building);
    }
}

/// <summary>A building was paid for, perhaps with the fragments of an event.</summary>
public sealed class FragmentChangedEvent() : BaseEvent("NEW_YEAR_CHALLENGE_FRAGMENT_CHANGED");
