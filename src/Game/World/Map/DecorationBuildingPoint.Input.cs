/*
 * Decides what a touch on a point leads to. OnTap and OnLongPress first check that the point can
 * be touched. OnTap then goes by Home.BuildUIMode: in Normal mode Use runs the point's own action,
 * and in the other two modes the choice of buildings may open. EnterDecorate and OnLongPress both
 * end in Select, which may switch the mode and then announces the point by an event.
 */
using static Dwellory.Tables.ConstDefine;

namespace Dwellory;

/// <summary>What a tap or a long press on a point does.</summary>
public sealed partial class DecorationBuildingPoint
{
    const int NoBuilding = -1;
    const float DoubleClick = 0.4f; // seconds

    /// <summary>
    /// Starts at the lowest double, so the first tap can't count as a second click.
    /// </summary>
    double usedAt = double.MinValue;

    static WorldManager Home => GameMain.App.WorldMgr;

    bool TakesTouches => SceneFsm.IsAtHome && Area.IsUnlock && Area.ResourceLoaded;

    /// <summary>A tap on it opens or brings something. All others only jump.</summary>
    internal bool HasUse => IsCandy || IsCandyUpgrade || IsFriendTree || IsFriendTreeUpgrade || CurrentBuilding is { Config.MapId: > 0 };

    /// <summary>Opens the point's choice of buildings.</summary>
    /// <param name="switchMode">False when the choice of another point is open already.</param>
    /// <param name="defaultShowBuildingId">The building to try first; -1 for none.</param>
    public void EnterDecorate(bool switchMode, int defaultShowBuildingId) =>
        Select(switchMode, isLongPress: false, defaultShowBuildingId);

    public void OnLongPress()
    {
        // While the choice is open already, a long press does nothing; only a tap moves on to
        // another point.
        if (TakesTouches && !IsCandy && !IsCandyUpgrade && EnableDecorate && Home.BuildUIMode != BuildUIMode.Decoration)
            Select(switchMode: true, isLongPress: true, NoBuilding);
    }

    public void OnTap()
    {
        // Comes before TakesTouches, so the Steal scene gets its request whatever the state of the
        // area is.
        if (IsFriendTree && SceneFsm.mInstance.GetCurrSceneType() == SceneType.Steal)
            GameMain.App.StealMgr.RequestSteal();
        if (!TakesTouches)
            return;
        switch (Home.BuildUIMode)
        {
            case BuildUIMode.Normal:
                Use();
                break;
            // Must stay above the next case: a special point that also has EnableDecorate would
            // otherwise open the choice instead of going back to Normal.
            case BuildUIMode.ShowBuildPoint when IsSpecial && !IsFriendTree:
                Home.SwitchBuildUIMode(BuildUIMode.Normal, false, true, NoBuilding);
                break;
            case BuildUIMode.ShowBuildPoint or BuildUIMode.Decoration when EnableDecorate:
                EnterDecorate(switchMode: Home.BuildUIMode == BuildUIMode.ShowBuildPoint, NoBuilding);
                break;
        }
    }

    /// <summary>
    /// The mode is switched before the event goes out. firstBuildingId travels with the switch
    /// alone, as the event carries only Id and switchMode.
    /// </summary>
    void Select(bool switchMode, bool isLongPress, int firstBuildingId)
    {
        if (switchMode)
            Home.SwitchBuildUIMode(BuildUIMode.Decoration, isLongPress, true, firstBuildingId);
        EventDispatcher.Instance.DispatchEvent(new SelectBuildingPointEvent(Id, switchMode));
    }

    void Use()
    {
        CurrentBuilding?.PlayTabAnimation();
        // A double click picks once. Its second half would find nothing, and offer a new batch for diamonds.
        var isSecondClick = Time.RealNow < usedAt + DoubleClick;
        // Set on ignored taps too: with taps at 0, 0.3 and 0.6 seconds, the third is still a
        // second click, being 0.3 after the second.
        usedAt = Time.RealNow;
        if (isSecondClick && (IsCandy || IsFriendTree))
            return;
        if (IsCandy)
            Candy.CheckCollect();
        else if (IsCandyUpgrade)
            OpenCandyMaker();
        else if (IsFriendTree)
            PickApples();
        else if (IsFriendTreeUpgrade)
            OpenFriendTree();
        else if (CurrentBuilding is { Config.MapId: > 0 and var restaurant } && HasAndUnlockedBuilding)
            Home.OpenStartUIWithMapId(restaurant, -1);
    }

    void OpenCandyMaker()
    {
        Area.World.FocusBuildingPoint(BUILDING_POINT_CANDY, null);
        UIManager.Instance.OpenWindow<UICandyMakerController>()?.BindBuilding(CurrentBuilding);
    }

    void PickApples()
    {
        PlayFriendTreeTabAnimation();
        // A tree with CacheSendUnlock is collected without asking for the network. RequireNetwork
        // stands last, so a locked tree brings no notice about it.
        if (Tree.CacheSendUnlock || Tree.IsUnlock() && RequireNetwork())
            Tree.Collect(true);
    }

    void OpenFriendTree()
    {
        Area.World.FocusBuildingPoint(BUILDING_POINT_FRIEND_TREE, null);
        if (RequireNetwork())
            UIManager.Instance.OpenWindow<UIFriendTreeController>();
    }

    static bool RequireNetwork()
    {
        if (!IServerClient.Current.HasNetwork)
            NoticeController.Tell("&key.UI_download_resources_error");
        return IServerClient.Current.HasNetwork;
    }
}
