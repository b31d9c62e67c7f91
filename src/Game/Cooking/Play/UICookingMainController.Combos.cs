namespace Dwellory;

/// <summary>The combo that runs, and the boosts that work.</summary>
public partial class UICookingMainController
{
    const float SecondsBetweenBoosts = 0.2f;

    readonly List<(Node Node, Slider Time, LocalizeTextLabel Count)> combos = [];
    readonly OrderedDictionary<BoostTypeEnum, Node> boostIcons = [];
    int comboCount;

    public Node ComboRootTs { get; private set; } = null!;

    /// <summary>A marker for each step. The second is never reached: two in a row look like three.</summary>
    int ComboSlot => comboCount <= 1 ? 0 : Math.Min(comboCount, GameCommonConst.C_MaxComboUICount - 1);

    void FindCombos()
    {
        ComboRootTs = this.Part(Top + "Combo");
        for (var i = 1; i <= GameCommonConst.C_MaxComboUICount; i++)
        {
            var marker = ComboRootTs.Part("ComboSlider_" + i);
            combos.Add((marker, marker.Part<Slider>(""), marker.Part<LocalizeTextLabel>("ComboTimeGroup/BgImage/ComboTimeText")));
        }
    }

    public void SetComboCount(int count)
    {
        comboCount = count;
        for (var i = 0; i < combos.Count; i++)
            combos[i].Node.Active = i == ComboSlot && count > 0;
        combos[ComboSlot].Count.SetText(count);
        if (count > 0)
            ComboRootTs.Pulse("Combo");
    }

    /// <summary>How much of the combo's time is left, from 0 to 1.</summary>
    public void SetComboProgressValue(float percent) => combos[ComboSlot].Time.Value = percent;

    void FindBoosts()
    {
        foreach (var boost in GameStartHelper.LastingBoosts)
            boostIcons[boost] = this.Part($"Buff/Buff{boostIcons.Count + 1}");
    }

    void ShowBoostsOneByOne()
    {
        var delay = 0f;
        foreach (var (boost, icon) in boostIcons)
        {
            icon.Active = false;
            icon.Part("WinStreakIconImage").Active = false;
            if (!LevelCollection.LevelResult.Uses(boost))
                continue;
            var wait = delay;
            Run(async () =>
            {
                await Wait.Seconds(wait);
                icon.Active = true;
            });
            delay += SecondsBetweenBoosts;
        }
    }

    /// <summary>Shows at once what works since the pause.</summary>
    public void RefreshBoostIconVisible()
    {
        foreach (var (boost, icon) in boostIcons)
            icon.Active = LevelCollection.LevelResult.Uses(boost);
    }
}
