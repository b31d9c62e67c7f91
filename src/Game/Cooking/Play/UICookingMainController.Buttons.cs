/*
 * BindButtons ties the buttons to their handlers and shrinks them on tablets, InitProps hides
 * boosts that are still locked, and RefreshFoodBoostUI writes the stock. A press on candy or
 * muffin first answers with sound, motion and a guide event, and then sends the boost's use to the
 * game if the level is running. The back key and a switch to another app share the pause button's
 * handler.
 */
using System.Numerics;

namespace Dwellory;

/// <summary>Candy, muffin and pause.</summary>
public partial class UICookingMainController
{
    const int Candy = (int)BoostTypeEnum.E_SmallFood, Muffin = (int)BoostTypeEnum.E_BigFood;

    LocalizeTextLabel candyCount = null!, muffinCount = null!;
    Node pauseButton = null!, debugButton = null!;

    public Node SmallFoodTS { get; private set; } = null!;
    public Node BigFoodTS { get; private set; } = null!;

    void BindButtons()
    {
        SmallFoodTS = this.Bind("CandyButton", OnClickSmallFood).Node;
        BigFoodTS = this.Bind("MuffinButton", OnClickBigFood).Node;
        pauseButton = this.Bind("PauseButton", OnClickPauseBtn).Node;
        debugButton = this.Bind("DebugButton", OnClickDebug).Node;
        candyCount = this.Part<LocalizeTextLabel>("CandyButton/NumText");
        muffinCount = this.Part<LocalizeTextLabel>("MuffinButton/NumText");
        this.Follow(RefreshFoodBoostUI);
        if (DeviceHelper.IsTablet)
            FitNarrowScreen();
    }

    // On a screen that is nearly square the corners belong to the kitchen.
    void FitNarrowScreen()
    {
        foreach (var (button, place) in ((Node, Vector2)[])[(SmallFoodTS, new(60, -40)), (BigFoodTS, new(140, -40)),
            (pauseButton, new(-50, -50))])
        {
            button.SetScale(0.7f);
            button.WithRect().AnchoredPosition = place;
        }
        // Reaches only the icons that exist by now, so boostIcons has to be filled before
        // BindButtons runs.
        foreach (var icon in boostIcons.Values)
            icon.SetScale(0.7f);
    }

    /// <summary>
    /// False while the level is starting and once it has ended.
    /// </summary>
    bool IsUsable => !IsGameEnd && !IsStarting;

    /// <summary>
    /// Reads LevelCollection, so the level must be set before this is called.
    /// </summary>
    void InitProps()
    {
        SmallFoodTS.Active = GameHelper.Instance.CheckIsBoostUnlock(LevelCollection, Candy);
        BigFoodTS.Active = GameHelper.Instance.CheckIsBoostUnlock(LevelCollection, Muffin);
    }

    public void RefreshFoodBoostUI()
    {
        candyCount.SetText(GameHelper.Instance.GetBoostCount(Candy));
        muffinCount.SetText(GameHelper.Instance.GetBoostCount(Muffin));
    }

    void OnClickSmallFood()
    {
        // Comes before the tests, so the guide hears of the press even if no candy is left or the
        // level isn't running.
        Answer(SmallFoodTS, nameof(SmallFoodTS), GGEventTypeEnum.TouchSmallFoodButton);
        // An empty stock ends here, whereas the muffin button opens its store.
        if (IsUsable && GameHelper.Instance.GetBoostCount(Candy) > 0)
            GameEventDispatcher.Instance.Dispatch(GameEventConst.C_UseBoost, BoostTypeEnum.E_SmallFood);
    }

    void OnClickBigFood()
    {
        Answer(BigFoodTS, nameof(BigFoodTS), GGEventTypeEnum.TouchBigFoodButton);
        if (!IsUsable)
            return;
        if (GameHelper.Instance.GetBoostCount(Muffin) > 0)
            GameEventDispatcher.Instance.Dispatch(GameEventConst.C_UseBoost, BoostTypeEnum.E_BigFood);
        else
            UIManager.Instance.OpenWindow<UICookingBigMagicPuddingStoreController>()?.Init(LevelCollection);
    }

    static void Answer(Node button, string key, GGEventTypeEnum lesson)
    {
        AudioManager.PlaySound("sfx_button_s");
        button.Pulse(key);
        EventDispatcher.Instance.DispatchEvent(new GuideGameEvent(lesson, 0));
    }

    /// <summary>A touch that a lesson has let through, in the display's own space.</summary>
    public void CheckClickEvent(Vector2 clickLocalPos)
    {
        // Candy is tested first and wins where the two areas overlap. The handlers are called
        // directly, so a touch let through acts like a press.
        if (IsHit(SmallFoodTS))
            OnClickSmallFood();
        else if (IsHit(BigFoodTS))
            OnClickBigFood();

        // Moves the touch into the button's own space: at (150, -30) on a button placed at (140,
        // -40), the point tested is (10, 10). A hidden button is never hit.
        bool IsHit(Node button) =>
            button.Active && button.WithRect().Area.Contains(clickLocalPos - new Vector2(button.Position.X, button.Position.Y));
    }

    void OnClickPauseBtn()
    {
        AudioManager.PlaySound("sfx_button_s");
        pauseButton.Pulse("PauseButton");
        // During a lesson, or outside running play, the press has its sound and motion but opens
        // nothing.
        if (IsUsable && !GameGuideManager.Instance.IsRunning)
            UIManager.Instance.OpenWindow<UICookingLevelPauseController>()?.Init(LevelCollection, false);
    }

    /// <summary>
    /// The pattern also fails for a missing level or state machine, and a level that is already
    /// paused gets no second pause window.
    /// </summary>
    void BackButtonCallBack()
    {
        // The key can be pressed while the level is still being loaded.
        if (LevelCollection?.SceneFsmGame is { IsReady: true, IsPause: false })
            Guard.Call(OnClickPauseBtn);
    }

    /// <summary>
    /// Coming back does nothing: the level isn't resumed from here.
    /// </summary>
    void OnApplicationPause(bool isPaused)
    {
        if (isPaused)
            BackButtonCallBack();
    }

    void OnClickDebug()
    {
        AudioManager.PlaySound("sfx_button_s");
        GameDebugModel.Instance.Init(LevelCollection);
        UIManager.Instance.OpenWindow<GameDebugUIController>();
    }
}
