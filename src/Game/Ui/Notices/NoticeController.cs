namespace Dwellory;

/// <summary>The common confirm window: a message and up to three buttons.</summary>
public sealed class NoticeController : UIWindow
{
    const double LongestNews = 10; // seconds

    public const string Path = "UICommon/Notice";

    const int TopOrder = 9999;

    /// <summary>A confirm window is up that the back key must not pass over.</summary>
    public static bool IsLockSystemBack { get; private set; }

    public Button CloseButton { get; private set; } = null!;
    public LocalizeTextLabel DescText { get; private set; } = null!;
    public Button CancelButton { get; private set; } = null!;
    public LocalizeTextLabel CancelButtonText { get; private set; } = null!;
    public Button OKButton { get; private set; } = null!;
    public LocalizeTextLabel OKButtonText { get; private set; } = null!;

    public NoticeUIData? Data { get; private set; }

    /// <summary>What the player has answered; null as long as the window stands, and for ever when something else has closed it.</summary>
    public Answer? Given { get; private set; }

    /// <summary>Says the text of a key, with an OK button.</summary>
    /// <param name="holds">For what may have changed before it can be told.</param>
    public static void Tell(string key, Action? ok = null, bool hasCloseButton = false, Func<bool>? holds = null) => Questions.Tell(
        new NoticeUIData
        {
            DescString = LocalizationManager.Instance.GetLocalizedString(key),
            HasCloseButton = hasCloseButton,
            OKCallback = ok,
            Holds = holds,
        },
        // What can't be refused is told again when the scene ends before the answer.
        owner: ok is null || hasCloseButton ? null : UIRoot.Instance);

    /// <summary>Says which task on the hill opens what was tapped.</summary>
    /// <param name="key">A text with room for the task's name.</param>
    public static void TellLocked(string key, int pointId, bool hasCloseButton = false)
    {
        var texts = LocalizationManager.Instance;
        var task = Config.Tasks.TaskList.Find(task => task.Para == pointId)?.Name;
        Tell(texts.GetLocalizedStringWithFormat(key, texts.GetLocalizedString(task)), hasCloseButton: hasCloseButton);
    }

    /// <summary>Says that a tap has come to nothing for want of a connection. Who is busy until long after isn't told any more.</summary>
    public static void TellNoNetwork(bool hasCloseButton = false)
    {
        var latest = Time.RealNow + LongestNews;
        Tell("&key.UI_no_internet_tips", hasCloseButton: hasCloseButton, holds: () => Time.RealNow < latest);
    }

    /// <summary>Says why the game has to start again, and starts it again on the only answer.</summary>
    public static void TellAndRestart(string key, Action? then = null) => Questions.Tell(new NoticeUIData
    {
        DescString = LocalizationManager.Instance.GetLocalizedString(key),
        HasCloseButton = false,
        IsLockSystemBack = true,
        OKCallback = GameMain.App.Restart + then,
    }, owner: UIRoot.Instance);

    protected override void PrivateAwake()
    {
        CloseButton = this.Bind("notice/Title/close", OnClickCloseButton);
        DescText = this.Part<LocalizeTextLabel>("notice/Text/Text");
        CancelButton = this.Bind("notice/ButtonObject/MapButton", OnClickCancelButton);
        CancelButtonText = this.Part<LocalizeTextLabel>("notice/ButtonObject/MapButton/Text");
        OKButton = this.Bind("notice/ButtonObject/RetryButton", OnClickOKButton);
        OKButtonText = this.Part<LocalizeTextLabel>("notice/ButtonObject/RetryButton/Text");
    }

    // Shown again after a story, it must come back above the mask of the guide that may follow.
    protected override void OnReloadWindow() => ReloadUi();

    protected override void OnDestroyed() => IsLockSystemBack = false;

    /// <summary>Asks a question. Who asks goes through <see cref="Questions"/>, so that none replaces another.</summary>
    public void SetData(NoticeUIData data)
    {
        Data = data;
        ReloadUi();
    }

    public void ReloadUi()
    {
        if (Data is null)
            return;
        if (Data.IsHighSortingOrder && Node.Get<Canvas>() is { } canvas)
            canvas.Order = TopOrder;
        IsLockSystemBack = Data.IsLockSystemBack;
        DescText.SetText(Data.DescString);
        CloseButton.Node.Active = Data.HasCloseButton;
        CancelButton.Node.Active = Data.HasCancelButton;
        OKButton.Node.Active = Data.HasOkButton;
        OKButtonText.SetText(Data.OKButtonText ?? LocalizationManager.Instance.GetLocalizedString("&key.UI_button_ok"));
        CancelButtonText.SetText(Data.CancelButtonText ?? LocalizationManager.Instance.GetLocalizedString("&key.UI_button_cancel"));
    }

    void OnClickCloseButton() => End(Answer.Closed, null);

    void OnClickCancelButton() => End(Answer.Cancel, Data?.CancelCallback);

    void OnClickOKButton()
    {
        if (Data is { IsOkNotClose: true })
            Data.OKCallback?.Invoke();
        else
            End(Answer.OK, Data?.OKCallback);
    }

    void End(Answer answer, Action? callback)
    {
        if (Data is null)
            return;
        Given = answer;
        PlaysWayOut = !Data.NoTweenClose;
        Close();
        callback?.Invoke();
    }
}
