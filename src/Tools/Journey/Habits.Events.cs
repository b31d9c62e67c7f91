namespace Dwellory.Tools;

// Live events: everybody takes what they pay and cooks for the beach party. The curious open each window, and the piggy bank.
sealed partial class Habits
{
    static Rows EventRows => new()
    {
        [typeof(PiggyBankMainUIController)] = static (player, window) =>
            player.Peeks("HelpButton", "CanNotBuyButton")
            || player.IsCurious && PiggyBankActivityModel.Instance.GetNowConfigId() == "1" && player.Peeks("MainGroup/BuyButton")
            || Leave(window),
        [typeof(PiggyBankHelpController)] = static (_, _) => Finger.Tap("Root/Anywhere"),
        [typeof(UIActivityRestaurantStartUIController)] = static (player, window) =>
            !CooksOnTheBeach ? Leave(window)
            : player.Peeks("NoticeButton", "UIPropRushFloatingObject/Root") || TakeRushBoost(window) || player.StartLevel(window),
        [typeof(UIBeachPartyActivityMainUIController)] = static (player, window) =>
            Finger.Tap("ClaimButton") || player.TapEntry(window, player.IsCurious ? 2 * Day : null)
            || player.Peeks("MainGroup/TextureGroup/ShowButton", "Root/PreviewButton") || Leave(window),
        [typeof(UISpringChallengeMainController)] = static (player, window) =>
            Finger.Tap("ProgressGroup/BuildButton") || player.Peeks("InformationButton", "SubBackground/ShowButton") || Leave(window),
        [typeof(UIEasterChallengeMainUIController)] = static (player, window) =>
            Finger.TapButton(window, static nest => nest.Node.Find("StateGroup/AvailableState") is { Active: true })
            || player.Peeks("GiftCell3/Root", "Background/TextureGroup/ShowButton", "Content/BuildingCommodityCell") || Leave(window),
        [typeof(UIEasterChallengeBuildPanelController)] = static (_, _) => Finger.Tap("BuildGroup/DetermineButton"),
        // Cooking has its turn when the wheel is empty.
        [typeof(UILevelPassGuideMainUIController)] = static (_, window) => Leave(window),
        [typeof(UIOpenTreasureBoxActivityMainController)] = static (player, window) => player.OpenCloverChests(window),
    };

    /// <summary>The summer kitchen is open, and there is a hut or a prize of the props rush to cook for.</summary>
    static bool CooksOnTheBeach =>
        ActivityRestaurantModel.Instance is var kitchen && kitchen.IsActivityOpened() && kitchen.GetActivityLeftTime() > 0
        && (BeachPartyActivityModel.Instance is var party && party.IsActivityOpened() && party.GetExpProgressValue() < 0.999f
            || RushBoost is not null);

    /// <summary>The boost that the props rush asks for, if the player has one.</summary>
    static int? RushBoost => PropsRushActivityModel.Instance is var rush && rush.IsActivityOpened()
        && rush.Target?.m_ResourceId is { } boost && Player.GetResourceAmount(boost) > 0 ? boost : null;

    /// <summary>A building of an event whose fragments are all there.</summary>
    static DecorationBuilding? EventChoice => Config.Common.FragementConfigs.Select(static row => Map.FindBuilding(row.Building))
        .FirstOrDefault(static building => building is { IsUnlock: false, BuildingPoint: var point }
            && (building.IsActivityBuilding || point.IsFriendTree) && building.CanBuildingWithBuildingResource());

    bool EventErrands() => TapEntry(MainScreen, 4 * Hour);

    /// <summary>Taps the button of an event or an offer now and then, and soon when a prize waits behind it.</summary>
    bool TapEntry(Node window, int? seconds) => window.GetAllInTree<Component>(hidden: false).Exists(entry =>
        entry is (EntryButton or UILevelPassGuideEntry) and not UIActivityRestaurantButtonController
        && (entry is CollectionButton or UIBeachPartyActivityButtonController or UIProgressRewardButtonController
                && entry.Part("Root/RedPoint").Active && TapsNowAndThen(entry.Node, $"news of {entry.GetType()}", 3 * Minute)
            || seconds is { } pause && TapsNowAndThen(entry.Node, $"{entry.GetType()}", pause)));

    /// <summary>The curious tap each of these buttons of a window once in some days.</summary>
    bool Peeks(params string[] paths) => Array.Exists(paths, path => TapsOutOfCuriosity(path, 5 * Day));

    static bool TakeRushBoost(Node window) =>
        window.Get<CookingLevelStartUIController>()!.m_CookLevel.Boosts.ToList()
            .FindIndex(static boost => boost.m_BoostConfig.Id == RushBoost) is >= 0 and var slot
        && window.FindDeep($"Boost{slot + 1}")?.Find("checked") is { Active: false } && Finger.Tap($"MiddleBG/Boost{slot + 1}");

    /// <summary>Takes the free chest, and saves for ten until the last day.</summary>
    bool OpenCloverChests(Node window)
    {
        const ulong LastDay = Day * 1000;
        var boxes = GreenbackTreasureModel.Instance;
        if (window.GetAllInTree<UIOpenTreasureBoxAnimationController>(hidden: false).Count > 0)
            return Finger.Tap("GoOnButton");
        var opensOne = boxes.CanFreeOpenBox() || boxes.GetActivityLeftTime() < LastDay && boxes.IsEnoughCurrencyOpenBox(true);
        return boxes.IsEnoughCurrencyOpenBox(false) && Finger.Tap("TenButton") || opensOne && Finger.Tap("OnceButton")
            || TapEntry(window, IsCurious ? 2 * Day : null)
            || Peeks("DescribeImage", "SwitchButton", "Content/UIOpenTreasureBoxActivityItem/Background") || Leave(window);
    }
}
