using System.Numerics;
using static Dwellory.Tables.ConstDefine;

namespace Dwellory.Tools;

// The hill: tasks and building first, then what is new, then the wheel, then cooking.
sealed partial class Habits
{
    const int BreatherSeconds = 55, MostDrags = 24;

    static readonly string[] cards = ["Card2", "Card3", "Card4", "Card5", "Card1"];

    bool hasCooked;

    static Rows HomeRows => new()
    {
        [typeof(UIWorldMainController)] = static (player, _) => player.BeAtHome(),
        [typeof(CommonSetController)] = static (_, window) => Leave(window),
        [typeof(UITaskController)] = static (player, window) => player.ReadTasks(window),
        [typeof(ProducerUpgradeWindow)] = static (player, window) => player.TryOnce(window, "UpgradeGroup/UpgradeButton", TreeCanGrow || CandyMakerCanGrow),
        [typeof(UICandyMakerBuyController)] = static (player, window) => player.TryOnce(window, "BottomGroup/BuyButton", canPay: false),
    };

    static DecorationManager Map => GameMain.App.DecorationMgr;

    /// <summary>The open point whose first choice costs least, if the coins reach.</summary>
    static DecorationBuildingPoint? NextPoint =>
        Map.Areas.Values.Where(static area => area.IsUnlock).SelectMany(static area => area.BuildingPointDict.Values)
            .Where(static point => point is { EnableDecorate: true, HasBuilding: false, IsUpgrade: false, IsNeedSelectButton: true }
                && PriceOf(point) <= Player.BuildCoin)
            .MinBy(PriceOf);

    static bool IsHillFinished =>
        Map.Areas.Values.All(static area => area.Config.JoinMaxArea < 1 || area.State == DecorationAreaState.Complete);

    /// <summary>
    /// Another choice for a point that is built. Apples and fragments are good for nothing else; coins are, until the hill is
    /// finished.
    /// </summary>
    static DecorationBuilding? OtherChoice => EventChoice ?? Map.BuildingPoints.Values
        .Where(static point => point is { Area.IsUnlock: true, IsUpgrade: false, HasBuilding: true, EnableDecorate: true })
        .SelectMany(static point => point.BuildingDict.Values)
        .Where(static building => building is { IsUnlock: false, IsSold: true, HasArt: true, Config: var row }
            && row.Price <= Player.GetResourceAmount(row.OpenResource) && (row.OpenResource != RESOURCE_BUILDING_COIN_ID || IsHillFinished)
            && (row.OpenActivityType == 0 || building.CanBuildingWithBuildingResource()))
        .MinBy(static building => building.Config.Price);

    static Node MainScreen => UIManager.Instance.GetUIWindow<UIWorldMainController>()!.Node;

    static List<UIWorldMainBuildInformationItemController> Shelf =>
        MainScreen.GetAllInTree<UIWorldMainBuildInformationItemController>(hidden: false);

    static DecorationBuilding? ChosenBuilding => Shelf.Find(static card => card.IsSelected)?.Building;

    static bool IsWanted(DecorationBuilding? building) =>
        building is { BuildingPoint.HasBuilding: false, Config.OpenResource: RESOURCE_BUILDING_COIN_ID }
            && building.Config.Price <= Player.BuildCoin;

    static int PriceOf(DecorationBuildingPoint point) =>
        point.FindBuilding(int.Parse(point.Config.ReplaceableBuildingList[0]))?.Config is { OpenResource: RESOURCE_BUILDING_COIN_ID } first
            ? first.Price
            : int.MaxValue;

    bool BeAtHome()
    {
        if (Map.IsBuilding || UIRoot.Instance.IsTouchBlocked)
            return false;
        var next = NextPoint;
        return GameMain.App.WorldMgr.BuildUIMode switch
        {
            BuildUIMode.Decoration => Choose(),
            BuildUIMode.ShowBuildPoint => Finger.Tap(next?.SelectButton?.Node)
                || (next ?? OtherChoice?.BuildingPoint) is { } point && TapPoint(point) || Finger.Tap("ReturnlButton"),
            BuildUIMode.Normal => TakeBreather() || DoChores(next) || RunErrands() || Earn(),
            _ => false,
        };
    }

    /// <summary>Sees each choice standing on the spot, and then takes the first.</summary>
    bool Choose()
    {
        if (OtherChoice is { } other && Shelf.Find(card => card.Building == other) is { } wanted)
            return wanted.IsSelected ? Finger.Tap("DetermineButton") : Finger.Tap(wanted.Node);
        if (ChosenBuilding is not { BuildingPoint: { HasBuilding: false } point, Config: var row })
            return Finger.Tap("CancelButton");
        if (IsCurious && row.Price > Player.GetResourceAmount(row.OpenResource) && IsDue("too dear", Day))
            return Finger.Tap("DetermineButton");
        return Array.Exists(cards, card => Aim.At(card) is { } place && IsDue($"{point.Id} {card}", Hour) && Finger.Tap(place))
            || Finger.Tap(IsWanted(ChosenBuilding) ? "DetermineButton" : "CancelButton");
    }

    /// <summary>
    /// After a level a person leans back and looks over the hill. With that a won level takes the three minutes or so that
    /// the economy reckons with: twelve wins and three tanks in fifty minutes.
    /// </summary>
    bool TakeBreather()
    {
        if (!hasCooked)
            return false;
        hasCooked = false;
        for (var end = Time.RealNow + BreatherSeconds; Time.RealNow < end && !Tutorial.IsBusy && TopWindow is UIWorldMainController;)
            GameRun.Play(10);
        return true;
    }

    bool DoChores(DecorationBuildingPoint? next)
    {
        var hasNews = MainScreen.FindDeep("TaskFinishState") is { ActiveInTree: true } && IsDue("task news", 20);
        return (hasNews || next is not null && IsDue("tasks", 20)) && Finger.Tap("TaskButton/ButtonBg")
            || (next is not null || OtherChoice is not null && IsDue("other choice", Minute)) && Finger.Tap("BuildButton");
    }

    static bool TreeCanGrow => FriendTreeModule.Instance is { IsFullyGrown: false } tree
        && Player.FriendTreeCost >= tree.GetBuildingLevelConfig(tree.Level).Price;

    static bool CandyMakerCanGrow => CandyMakerModule.Instance is var maker && maker.Level < maker.MaxLevel
        && CanSpare(maker.GetBuildingLevelConfig(maker.Level).Price);

    /// <summary>
    /// Picks apples, takes candy and lets both grow when there is enough for it. The curious also try the empty ones, and read
    /// their signs.
    /// </summary>
    bool HomeErrands()
    {
        var (tree, candy) = (FriendTreeModule.Instance, CandyMakerModule.Instance);
        return tree.IsUnlock() && (Visit(BUILDING_POINT_FRIEND_TREE, tree.FriendTreeCoinsNum > 0, 20 * Minute)
                || Visit(BUILDING_POINT_FRIEND_TREE_UPGRADE, IsCurious || TreeCanGrow, Day))
            || candy.EnableShow && (Visit(BUILDING_POINT_CANDY, candy.CurrentCandyMakerNum > 0 && (IsCurious || !candy.IsFull), Hour)
                || IsCurious && IsDue("empty candy maker", Day) && TapPoint(HomeMap.Point(BUILDING_POINT_CANDY))
                || Visit(BUILDING_POINT_CANDY_UPGRADE, IsCurious || CandyMakerCanGrow, Day));

        bool Visit(int point, bool isWorthIt, int seconds) =>
            isWorthIt && IsDue($"point {point}", seconds) && TapPoint(HomeMap.Point(point));
    }

    /// <summary>Presses a button that costs something once a day. The curious also do it when they can't pay.</summary>
    bool TryOnce(Node window, string button, bool canPay) =>
        (IsCurious || canPay) && Aim.At(button) is { } place && IsDue(window.Name, Day) && Finger.Tap(place) || GoOn(window) || Leave(window);

    bool Earn()
    {
        var wheel = SpinModule.Instance;
        var hasWheel = GameMain.App.WorldGuideMgr.CanEnterNormalSpin();
        if ((hasWheel ? wheel.CanSpin() : wheel.DueGuidedWheel > 0) && Finger.Tap("MainGroup/SpinButton"))
            return true;
        if (!EnergyModel.Instance.IsEnergyEmpty()
            && (CooksOnTheBeach && Finger.Tap("UIActivityRestaurantButton/Root") || Finger.Tap("NextLevelButton/NextLevelButton")))
            return true;
        IsOutOfWork = hasWheel && EnergyModel.Instance.IsEnergyEmpty();
        return false;
    }

    bool ReadTasks(Node window) =>
        Finger.Tap("OkayButton", "ClaimButton")
        || GameMain.App.MainTaskManager.CurTaskLineIsOnFinish() && Finger.Tap("TaskBoxButton")
        || NextPoint is { } next && TaskRowOf(next) is >= 0 and var row && Finger.Tap($"MainTaskCell{row}/MainTaskCell/ToDoButton")
        || Leave(window);

    static int TaskRowOf(DecorationBuildingPoint point) =>
        GameMain.App.MainTaskManager.DoingTaskList.FindIndex(id => Config.Tasks.TaskDict[id].Para == point.Id);

    /// <summary>Drags the map until what stands on a point can be reached, and taps it.</summary>
    static bool TapPoint(DecorationBuildingPoint point)
    {
        for (var drags = 0; drags < MostDrags && HomeMap.FindOnScreen(point) is null; drags++)
        {
            var way = Screen.Center - Map.GetCamera().WorldToScreen(point.FocusTipTransform!.WorldPosition);
            way = Vector2.Clamp(way, new(-400, -300), new(400, 300));
            // A hand that keeps landing on a bubble tries a little further on.
            var middle = Screen.Center + new Vector2(drags % 3 * 90 - 90, 0);
            if (way.Length() < 30 || !Finger.Drag(middle - way / 2, middle + way / 2))
                break;
        }
        return Finger.Tap(HomeMap.FindOnScreen(point));
    }
}
