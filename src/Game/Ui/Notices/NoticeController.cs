namespace Dwellory;

/// <summary>The common confirm window: a message and up to three buttons.</summary>
public sealed class NoticeController : UIWindow
{
    const int TopOrder = 9999;

    Node panel = null!;
    Tween? closing;
    bool isAnswered;

    /// <summary>A confirm window is up that the back key must not pass over.</summary>
    public static bool IsLockSystemBack { get; private set; }

    public Button CloseButton { get; private set; } = null!;
    public LocalizeTextLabel DescText { get; private set; } = null!;
    public Button CancelButton { get; private set; } = null!;
    public LocalizeTextLabel CancelButtonText { get; private set; } = null!;
    public Button OKButton { get; private set; } = null!;
    public LocalizeTextLabel OKButtonText { get; private set; } = null!;

    public NoticeUIData? Data { get; private set; }

    protected override void PrivateAwake()
    {
        panel = this.Part("notice");
        CloseButton = this.Part<Button>("notice/Title/close");
        DescText = this.Part<LocalizeTextLabel>("notice/Text/Text");
        CancelButton = this.Part<Button>("notice/ButtonObject/MapButton");
        CancelButtonText = this.Part<LocalizeTextLabel>("notice/ButtonObject/MapButton/Text");
        OKButton = this.Part<Button>("notice/ButtonObject/RetryButton");
        OKButtonText = this.Part<LocalizeTextLabel>("notice/ButtonObject/RetryButton/Text");

        CloseButton.OnClick(this, OnClickCloseButton);
        CancelButton.OnClick(this, OnClickCancelButton);
        OKButton.OnClick(this, OnClickOKButton);
    }

    protected override void OnOpenWindow(object[] objs) => CommonUtils.TweenOpen(panel);

    protected override void OnDestroyed() => IsLockSystemBack = false;

    /// <summary>Asks a question; a new one replaces the one before, even while that is closing.</summary>
    public void SetData(NoticeUIData data)
    {
        Data = data;
        isAnswered = false;
        if (closing is not null)
        {
            closing.Kill();
            closing = null;
            panel.SetScale(1);
        }
        ReloadUi();
    }

    void ReloadUi()
    {
        if (Data!.IsHighSortingOrder && Node.Get<Canvas>() is { } canvas)
            canvas.Order = TopOrder;
        IsLockSystemBack = Data.IsLockSystemBack;
        DescText.SetText(Data.DescString);
        CloseButton.Node.Active = Data.HasCloseButton;
        CancelButton.Node.Active = Data.HasCancelButton;
        OKButton.Node.Active = Data.HasOkButton;
        OKButtonText.SetText(Data.OKButtonText ?? LocalizationManager.Instance.GetLocalizedString("&key.UI_button_ok"));
        CancelButtonText.SetText(Data.CancelButtonText ?? LocalizationManager.Instance.GetLocalizedString("&key.UI_button_cancel"));
    }

    void OnClickCloseButton() => Answer(null);

    void OnClickCancelButton() => Answer(Data?.CancelCallback);

    void OnClickOKButton()
    {
        if (Data is { IsOkNotClose: true } && !isAnswered)
            Data.OKCallback?.Invoke();
        else
            Answer(Data?.OKCallback);
    }

    // Only the first answer counts: a second tap while the window closes must not buy twice.
    void Answer(Action? callback)
    {
        if (Data is null || isAnswered)
            return;
        isAnswered = true;
        if (Data.NoTweenClose)
            CloseWindowWithinUIMgr(true);
        else
            closing = CommonUtils.TweenClose(panel, () => CloseWindowWithinUIMgr(true));
        callback?.Invoke();
    }
}
