namespace Dwellory;

/// <summary>Whether candies go out by themselves. It holds for later levels, too.</summary>
public sealed partial class UICookingLevelPauseController
{
    const string Switch = Window + "AutomaticUseCandy/SwitchGroup/SwitchToggle/";

    // Two halves of one switch: the one that shows is the one that can be tapped, and a tap chooses it.
    Toggle AutoSmallFoodToggleOn = null!, AutoSmallFoodToggleOff = null!;

    /// <summary>The player is about to leave: the switch stays as it is.</summary>
    bool lockForExit;

    void FindCandySwitch()
    {
        AutoSmallFoodToggleOn = this.Part<Toggle>(Switch + "SwitchOn");
        AutoSmallFoodToggleOff = this.Part<Toggle>(Switch + "SwitchOff");
    }

    void RefreshToggle()
    {
        var hasCandies = GameHelper.Instance.CheckIsBoostUnlock(LevelCollection, (int)BoostTypeEnum.E_SmallFood);
        this.Part(Window + "AutomaticUseCandy").Active = hasCandies;
        this.Part("UICookingLevelPause").WithRect().Height = hasCandies ? 508 : 408;
        AutoSmallFoodToggleOn.ClearChanged();
        var isAutomatic = LevelCollection.CustomerMgr.useSmallFoodAutomatically;
        AutoSmallFoodToggleOn.SetQuietly(!isAutomatic);
        AutoSmallFoodToggleOff.SetQuietly(isAutomatic);
        AutoSmallFoodToggleOn.Enabled = AutoSmallFoodToggleOn.Node.Part("SwitchOn").Active = isAutomatic;
        AutoSmallFoodToggleOff.Enabled = AutoSmallFoodToggleOff.Node.Part("SwitchOff").Active = !isAutomatic;
        AutoSmallFoodToggleOn.OnChanged(this, OnSwitch);
    }

    void OnSwitch(bool isOn)
    {
        if (lockForExit)
            return;
        LevelCollection.CustomerMgr.useSmallFoodAutomatically = !isOn;
        DebugUtil.LogError("useSmallFoodAutomatically : " + !isOn);
        RefreshToggle();
    }
}
