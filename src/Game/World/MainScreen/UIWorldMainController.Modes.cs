/*
 * Moves the main screen between its modes and handles the build, return and cancel buttons. The
 * button handlers do not change the screen themselves: they ask the WorldManager, and SwitchMode
 * is the one place that stores the new mode, plays the matching clip and hides the card selection.
 * BindModes must have run before the first switch, since SwitchMode needs the animator.
 */
using static Dwellory.WorldMainUIAnimationDefine;
using Mode = Dwellory.BuildUIMode;

namespace Dwellory;

/// <summary>The screen follows the world's <see cref="BuildUIMode"/>. Its clips decide what shows in each.</summary>
public sealed partial class UIWorldMainController
{
    /// <summary>
    /// The key is an ordered pair, so each direction has a clip of its own. Decoration to Non, for
    /// instance, has no entry and takes the error path in SwitchMode.
    /// </summary>
    static readonly Dictionary<(BuildUIMode From, BuildUIMode To), string> transitions = new()
    {
        [(Mode.Non, Mode.Normal)] = APPEAR,
        [(Mode.Normal, Mode.Non)] = DISAPPEAR,
        [(Mode.Normal, Mode.ShowBuildPoint)] = NORMAL_TO_BUILDING,
        [(Mode.ShowBuildPoint, Mode.Decoration)] = BUILDING_TO_DECORATION,
        [(Mode.Decoration, Mode.ShowBuildPoint)] = DECORATION_TO_BUILDING,
        [(Mode.ShowBuildPoint, Mode.Normal)] = BUILDING_TO_NORMAL,
        [(Mode.Normal, Mode.Decoration)] = NORMAL_TO_DECORATION,
        [(Mode.Decoration, Mode.Normal)] = DECORATION_TO_NORMAL,
    };

    Animator animator = null!;
    /// <summary>
    /// PlaceOf reads this too: only in Normal does it take the shift of sliding parts off a
    /// flight's target.
    /// </summary>
    BuildUIMode currentMode;
    /// <summary>
    /// Remembered from the last switch, because OnBtnCancel needs it to know where the player came
    /// from.
    /// </summary>
    bool isFromLongPress;

    void BindModes()
    {
        animator = this.Part<Animator>("");
        this.Bind("MainGroup/BuildButton/ButtonBg", OnBtnBuild);
        this.Follow(UpdateBuildRedPoint);
        this.Bind("WorldBuildGroup/ReturnlButton", OnBtnReturn);
        this.Bind("WorldBuildGroup/BuildGroup/CancelButton/ButtonBg", OnBtnCancel);
        this.AllowGuide(OnBtnBuild);
    }

    /// <summary>For <see cref="WorldManager.SwitchBuildUIMode"/> alone.</summary>
    public void SwitchMode(BuildUIMode mode, bool fromLongPress, int defaultShowBuildingId)
    {
        var old = currentMode;
        // A repeated call ends before anything is stored, so it can neither replay a clip nor
        // overwrite the long-press mark and the first card.
        if (mode == old)
            return;
        (currentMode, isFromLongPress, firstCardBuildingId) = (mode, fromLongPress, defaultShowBuildingId);
        // The new mode is stored by now. A pair without a clip is only logged, and the remaining
        // steps still run.
        if (transitions.TryGetValue((old, mode), out var clip))
            animator.Trigger(clip);
        else
            DebugUtil.LogError($"SwitchMode failed not animation from[{old} to [{mode}]]");

        if (mode != Mode.Decoration)
            HideSelectGroup();
        // A long press takes precedence: even when it leads from Normal to ShowBuildPoint, it is
        // reported as "building" and the recommended point gets no focus.
        if (fromLongPress)
            DIZE.SendHomeEvent(HomeActionType.HomeEnter, "building");
        else if ((old, mode) == (Mode.Normal, Mode.ShowBuildPoint))
        {
            // Coming back from Decoration to ShowBuildPoint does not get here, so it neither
            // counts as entering nor moves the focus.
            DIZE.SendHomeEvent(HomeActionType.HomeEnter, "icon");
            Map.CurrentWorld?.FocusRecommendBuildingPoint();
        }
    }

    /// <summary>The build button has a badge while the fragments of some building are complete.</summary>
    public void UpdateBuildRedPoint() => this.Part("MainGroup/BuildButton/RedPoint").Active =
        Map.BuildingPoints.Values.Any(static point => point.Area.IsUnlock && point.HasCanBuildingWithBuildingResource);

    void OnBtnBuild() => World.SwitchBuildUIMode(Mode.ShowBuildPoint);

    void OnBtnReturn() => World.SwitchBuildUIMode(Mode.Normal);

    void OnBtnCancel()
    {
        if (!IsChoosing)
            return;
        // Comes before the switch, because leaving Decoration makes SwitchMode hide the selection
        // to which this point belongs.
        TellLackOfResources(buildPointId);
        // Cancel goes back one step: to Normal if a long press on the home led here, otherwise to
        // the build points.
        World.SwitchBuildUIMode(isFromLongPress ? Mode.Normal : Mode.ShowBuildPoint);
    }

    /// <summary>The player leaves a point on which nothing is built yet: a story may have something to say.</summary>
    static void TellLackOfResources(int pointId)
    {
        // The pattern also fails for null, so an id without a point sends nothing.
        if (Map.FindBuildingPoint(pointId) is { HasBuilding: false })
            EventDispatcher.Instance.DispatchEvent(new LackBuildingResourceEvent(pointId));
    }
}

/// <summary>The clips of the main screen.</summary>
public static class WorldMainUIAnimationDefine
{
    /// <summary>
    /// SwitchMode hands these values to the animator as trigger names, so they must match the names
    /// there.
    /// </summary>
    public const string APPEAR = "UIWorldMain_appear";
    public const string DISAPPEAR = "UIWorldMain_disappear";
    public const string NORMAL_TO_BUILDING = "UIWorldMain_appearBuilding_1";
    public const string BUILDING_TO_DECORATION = "UIWorldMain_appearBuilding_2";
    public const string DECORATION_TO_BUILDING = "UIWorldMain_appearBuilding_3";
    public const string BUILDING_TO_NORMAL = "UIWorldMain_appearBuilding_4";
    public const string NORMAL_TO_DECORATION = "UIWorldMain_appearBuilding_5";
    public const string DECORATION_TO_NORMAL = "UIWorldMain_appearBuilding_6";
    /// <summary>
    /// Not among the transitions, since it belongs to no change of mode.
    /// </summary>
    public const string REFRESH_DECORATION = "UIWorldMain_appearBuilding_7";
}
