/*
 * Shows the level rush in two small places: a main screen button and a badge on the windows around
 * a level. Both take progress and time from the shared model and open its main window on a tap.
 * The badge also hands over its window and level, so that the player can return there, and after a
 * win it may play the cake's growth.
 */
using EntryMode = Dwellory.LevelRushActivityModel.MainUIEntryMode;

namespace Dwellory;

/// <summary>The level rush on the main screen. Its time shows only in the last half hour.</summary>
public sealed class LevelRushButtonController : EntryButton
{
    public const string Template = "UI/UILevelRush/LevelRushButton";

    const long HALF_HOUR = 1_800_000;
    const float LeastBar = 0.17f;

    static LevelRushActivityModel Model => LevelRushActivityModel.Instance;

    protected override bool IsDue => Model.IsActivityOpened();
    protected override string Caption => Model.GetTargetProgressString();

    public override void Refresh()
    {
        // Also writes the text that Caption returns, so it has to run before base.Refresh.
        var progress = Model.GetTargetProgress();
        // A first win stays visible: 1 of 10 gives 0.1 and is drawn as 0.17, while 2 of 10 stays
        // 0.2. No win leaves the bar empty.
        this.Part<Slider>("Root/ProgressBar").Value = progress > 0 ? Math.Max(LeastBar, progress) : 0;
        this.Part("Root/TimerGroup").Active = Model.TimeToWin <= HALF_HOUR;
        this.Part<LocalizeTextLabel>("Root/TimerGroup/Text").SetText(Model.GetLevelRushLeftTimeString());
        base.Refresh();
    }

    protected override void OnClicked() => Model.OpenMainUI(isAuto: false);
}

public sealed class LevelRushFloatingObjectController : LevelBadge
{
    const string CAKE_ICON_STRING = "LevelRush_Icon_Cake_{0}";
    const int WinsForLayer = 3, LastCake = 5;

    static LevelRushActivityModel Model => LevelRushActivityModel.Instance;

    protected override long TimeLeft => Model.TimeToWin;

    Image Cake => this.Part<Image>("Root/Cake");

    /// <summary>Puts the badge among a window's others, if a cycle runs.</summary>
    public static void AddTo(Node group, EntryMode entryMode, int levelId)
    {
        if (Model.IsActivityOpened())
            Create<LevelRushFloatingObjectController>("UI/UILevelRush/LevelRushFloatingObject", group)?.SetData(entryMode, levelId);
    }

    /// <summary>
    /// Whole division gives a new picture every third win: 0 to 2 wins are cake 0, 3 to 5 are cake
    /// 1, and from 15 on it stays cake 5.
    /// </summary>
    public static Sprite? CakeOf(int wins) =>
        ResourcesManager.Instance
            .GetSpriteVariant("UILevelRushAtlas", string.Format(CAKE_ICON_STRING, Math.Min(wins / WinsForLayer, LastCake)));

    protected override void OnStarted()
    {
        var wins = Model.GetCompletedLevels();
        // Only a win that completes a layer grows the cake. With 6 wins the badge starts with the
        // picture for 5, cake 1, and Grow changes it to cake 2. IsLevelComplete comes from
        // SetData, which has to be called before this.
        var grows = IsLevelComplete && wins > 0 && wins % WinsForLayer == 0;
        (this.Part("Root/Npc").Active, Cake.Node.Active) = (wins < 1, wins >= 1);
        Cake.Sprite = CakeOf(grows ? wins - 1 : wins);
        // Arguments are evaluated from left to right, so the text belongs to the progress just
        // computed.
        ShowProgress(Model.GetTargetProgress(), Model.GetTargetProgressString());
        if (grows)
            Run(() => Grow(wins));
    }

    protected override void OnClicked()
    {
        CloseHost();
        Model.OpenMainUI(isAuto: false)?.SetData(m_EntryMode, m_LevelId);
    }

    async Task Grow(int wins)
    {
        await Wait.Seconds(1.5f);
        // Not awaited, so that the picture changes half a second into the animation and not after
        // it.
        _ = AnimationExchange.Play(Exchange);
        await Wait.Seconds(0.5f);
        Cake.Sprite = CakeOf(wins);
    }
}
