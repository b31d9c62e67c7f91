using System.Numerics;

namespace Dwellory.Tools;

// The hill: tasks and building first, then what is new, then the wheel, then cooking.
sealed partial class Habits
{
    const int BreatherSeconds = 55;

    static readonly string[] cards = ["Card2", "Card3", "Card4", "Card5", "Card1"];

    bool hasCooked;

    static Rows HomeRows => new()
    {
        [typeof(UIWorldMainController)] = static (player, _) => player.BeAtHome(),
        [typeof(UITaskController)] = static (player, window) => player.ReadTasks(window),
    };

    static DecorationManager Map => GameMain.App.DecorationMgr;

    /// <summary>The open point whose first choice costs least, if the coins reach.</summary>
    static DecorationBuildingPoint? NextPoint => Map.Areas.Values.Where(static area => area.IsUnlock).SelectMany(static area => area.BuildingPointDict.Values)
        .Where(static point => point is { EnableDecorate: true, HasBuilding: false, IsUpgrade: false, IsNeedSelectButton: true } && PriceOf(point) <= Player.BuildCoin)
        .MinBy(PriceOf);

    static Node MainScreen => UIManager.Instance.GetUIWindow<UIWorldMainController>()!.Node;

    static DecorationBuilding? ChosenBuilding =>
        MainScreen.GetAllInTree<UIWorldMainBuildInformationItemController>(hidden: false).Find(static card => card.IsSelected)?.Building;

    static bool IsWanted(DecorationBuilding? building) =>
        building is { BuildingPoint.HasBuilding: false, Config.OpenResource: ConstDefine.RESOURCE_BUILDING_COIN_ID } && building.Config.Price <= Player.BuildCoin;

    static int PriceOf(DecorationBuildingPoint point) =>
        point.FindBuilding(int.Parse(point.Config.ReplaceableBuildingList[0]))?.Config is { OpenResource: ConstDefine.RESOURCE_BUILDING_COIN_ID } first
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
            BuildUIMode.ShowBuildPoint => next is null ? Finger.Tap("ReturnlButton") : Finger.Tap(next.SelectButton?.Node) || BringIntoView(next),
            BuildUIMode.Normal => TakeBreather() || DoChores(next) || RunErrands() || Earn(),
            _ => false,
        };
    }

    /// <summary>Sees each choice standing on the spot, and then takes the first.</summary>
    bool Choose()
    {
        if (ChosenBuilding is not { BuildingPoint: { HasBuilding: false } point })
            return Finger.Tap("CancelButton");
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
        return (hasNews || next is not null && IsDue("tasks", 20)) && Finger.Tap("TaskButton/ButtonBg") || next is not null && Finger.Tap("BuildButton");
    }

    /// <summary>The bubbles over tree and candy maker.</summary>
    bool HomeErrands() => UIRoot.Instance.Node.GetAllInTree<ProducerBubble>(hidden: false).Exists(bubble =>
        bubble.Node.GetInTree<Button>() is { } button && Aim.At(button.Node) is { } point && IsDue(bubble.GetType().Name, 20 * Minute) && Finger.Tap(point));

    bool Earn()
    {
        var wheel = SpinModule.Instance;
        var hasWheel = GameMain.App.WorldGuideMgr.CanEnterNormalSpin();
        if ((hasWheel ? Player.SpinEnergy >= 4 * Math.Max(wheel.SpinEnergyCost, 10) : wheel.GetShouldEnterOfflineIndex() > 0) && Finger.Tap("MainGroup/SpinButton"))
            return true;
        if (!EnergyModel.Instance.IsEnergyEmpty() && Finger.Tap("NextLevelButton/NextLevelButton"))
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

    static bool BringIntoView(DecorationBuildingPoint point)
    {
        if (point.TipTransform is not { } tip)
            return false;
        var way = Vector2.Clamp(Screen.Center - Map.GetCamera().WorldToScreen(tip.WorldPosition), new(-400, -200), new(400, 200));
        return way.Length() > 30 && Finger.Drag(Screen.Center - way / 2, Screen.Center + way / 2);
    }
}
