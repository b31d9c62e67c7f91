namespace Dwellory;

/// <summary>The screen follows the world's <see cref="BuildUIMode"/>.</summary>
public sealed partial class UIWorldMainController
{
    static readonly Dictionary<(BuildUIMode From, BuildUIMode To), string> transitions = new()
    {
        [(BuildUIMode.Non, BuildUIMode.Normal)] = WorldMainUIAnimationDefine.APPEAR,
        [(BuildUIMode.Normal, BuildUIMode.Non)] = WorldMainUIAnimationDefine.DISAPPEAR,
        [(BuildUIMode.Normal, BuildUIMode.ShowBuildPoint)] = WorldMainUIAnimationDefine.NORMAL_TO_BUILDING,
        [(BuildUIMode.ShowBuildPoint, BuildUIMode.Decoration)] = WorldMainUIAnimationDefine.BUILDING_TO_DECORATION,
        [(BuildUIMode.Decoration, BuildUIMode.ShowBuildPoint)] = WorldMainUIAnimationDefine.DECORATION_TO_BUILDING,
        [(BuildUIMode.ShowBuildPoint, BuildUIMode.Normal)] = WorldMainUIAnimationDefine.BUILDING_TO_NORMAL,
        [(BuildUIMode.Normal, BuildUIMode.Decoration)] = WorldMainUIAnimationDefine.NORMAL_TO_DECORATION,
        [(BuildUIMode.Decoration, BuildUIMode.Normal)] = WorldMainUIAnimationDefine.DECORATION_TO_NORMAL,
    };

    Animator animator = null!;
    BuildUIMode currentMode;

    void BindModes()
    {
        animator = this.Part<Animator>("");
        this.Bind("MainGroup/BuildButton/ButtonBg", OnBtnBuild);
        this.Bind("WorldBuildGroup/ReturnlButton", OnBtnReturn);
        this.AllowGuide(OnBtnBuild);
    }

    /// <summary>For <see cref="WorldManager.SwitchBuildUIMode"/> alone.</summary>
    public void SwitchMode(BuildUIMode mode, bool fromLongPress, int defaultShowBuildingId)
    {
        animator.Trigger(transitions[(currentMode, mode)]);
        currentMode = mode;
    }

    void OnBtnBuild() => World.SwitchBuildUIMode(BuildUIMode.ShowBuildPoint);

    void OnBtnReturn() => World.SwitchBuildUIMode(BuildUIMode.Normal);
}

/// <summary>The clips of the main screen.</summary>
public static class WorldMainUIAnimationDefine
{
    public const string APPEAR = "UIWorldMain_appear";
    public const string DISAPPEAR = "UIWorldMain_disappear";
    public const string NORMAL_TO_BUILDING = "UIWorldMain_appearBuilding_1";
    public const string BUILDING_TO_DECORATION = "UIWorldMain_appearBuilding_2";
    public const string DECORATION_TO_BUILDING = "UIWorldMain_appearBuilding_3";
    public const string BUILDING_TO_NORMAL = "UIWorldMain_appearBuilding_4";
    public const string NORMAL_TO_DECORATION = "UIWorldMain_appearBuilding_5";
    public const string DECORATION_TO_NORMAL = "UIWorldMain_appearBuilding_6";
    public const string REFRESH_DECORATION = "UIWorldMain_appearBuilding_7";
}
