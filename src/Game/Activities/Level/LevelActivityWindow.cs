namespace Dwellory;

/// <summary>A window that is made of the part "EventPanel", with its timer and its close button.</summary>
public abstract class LevelActivityWindow : ActivityWindow
{
    protected const string Main = "Root/MainGroup/";
    protected const string Scene = Main + "TextureGroup/";
    protected const string PlayButton = Main + "InteractableGroup/BottomGroup/PlayerButton";

    protected override void PrivateAwake()
    {
        BindClose(Main + "TopGroup/CloseButton");
        BindTimer(Main + "TimerGroup");
    }

    protected void Write(string path, string text) => this.Part<LocalizeTextLabel>(path).SetText(text);
    protected void Write(string path, int number) => this.Part<LocalizeTextLabel>(path).SetText(number);

    protected static string Text(string key) => LocalizationManager.Instance.GetLocalizedString(key);
    protected static string Text(string key, string value) => LocalizationManager.Instance.GetLocalizedStringWithFormat(key, value);
}

/// <summary>Reminds who gives up a level of what an activity loses with it. Its template is made of the part "GiveUpPanel".</summary>
public abstract class GiveUpWarning : UIWindow
{
    protected const string Main = "Root/MainGroup/";

    Action? stay, leave;

    protected LevelCollection? Level { get; private set; }

    /// <param name="actionOpenLastWindow">The way back, if there is one.</param>
    /// <param name="closeWarningCallback">The way on.</param>
    public void Init(Action? actionOpenLastWindow, Action closeWarningCallback, LevelCollection lc) =>
        (stay, leave, Level) = (actionOpenLastWindow, closeWarningCallback, lc);

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_ShowMode = UIFormShowMode.ReverseChange;
        this.Bind(Main + "CloseButton", () => Answer(OpsEventAction.QuitYes, leave));
        this.Bind(Main + "ContinueButton", () => Answer(OpsEventAction.QuitNo, stay));
    }

    protected virtual void OnAnswer(OpsEventAction answer) { }

    void Answer(OpsEventAction answer, Action? then)
    {
        OnAnswer(answer);
        Close();
        then?.Invoke();
    }
}

/// <summary>What a won level has brought an activity, in a corner of the reward window. It goes by itself.</summary>
public abstract class LevelDropWindow : UIWindow
{
    const float SecondsToSound = 3.8f, SecondsAfterSound = 2.5000002f;

    protected override void PrivateAwake()
    {
        isPlayDefaultOpenAudio = isPlayDefaultCloseAudio = false;
        Run(AotuClose);
    }

    async Task AotuClose()
    {
        await Wait.Seconds(SecondsToSound);
        AudioManager.PlaySound("sfx_piggybank_getreward");
        await Wait.Seconds(SecondsAfterSound);
        Close();
    }
}
