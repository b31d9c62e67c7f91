/*
 * Shows the support conversation as rows in a scroll view and sends what the player writes below
 * it. Opening the window runs ReloadUi, which asks ContactUsModel for the messages; the answer
 * rebuilds the rows. Sending goes through the model too, and on success the message it has kept is
 * added as a row without another load. Both requests open the waiting window, so each of their
 * callbacks must close it first, even when this window is gone by then.
 */
using static TorvikSDK.Network.API.Protocol.UserComplainMessage.Types;

namespace Dwellory;

/// <summary>The conversation with support, and a place to write the next message.</summary>
public sealed class ContactUsController : UIWindow
{
    public const string Path = "UICommon/ContactUs";
    public const int MaxInputLength = 2000;

    const string Chat = "ContactUs/MidImage/CoinsEnough/Scroll View", Writing = "ContactUs/Button/InputField";

    InputField message = null!;
    InputField email = null!;
    Node content = null!;
    int shownCaret;

    public string FromPage { get; private set; } = "";

    static ContactUsModel Model => ContactUsModel.Instance;

    /// <param name="fromPage">Where the window was opened.</param>
    public void SetData(string fromPage)
    {
        FromPage = fromPage;
        DIZE.SendGameEvent(GameEventType.GameEventContactUs, fromPage);
    }

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_ShowMode = UIFormShowMode.ReverseChange;
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        content = this.Part(Chat + "/Viewport/Content");
        email = this.Part<InputField>("ContactUs/Email/InputField");
        message = this.Part<InputField>(Writing);
        (message.Limit, message.Text) = (MaxInputLength, "");
        message.OnChanged(this, _ => OnChangeInputField());
        this.Bind("ContactUs/Title/close", OnClickCloseButton);
        this.Bind("ContactUs/Button/UpgradeButton", OnClickSendButton);
        this.Part("ContactUs/MidImage/Empty").Active = true;
        OnChangeInputField();
    }

    protected override void OnOpenWindow(object[] objs) => ReloadUi();

    public void ReloadUi()
    {
        WaitingManager.Instance.OpenWindow(10, 0);
        Model.GetMessageList(OnGetMessageListResult, WaitingManager.Instance.CloseWindow);
        // Without a known address the field keeps what it holds.
        if (Model.GetSubscribeEmailAddress() is { Length: > 0 } address)
            email.Text = address;
    }

    protected override void OnRecycle() => content.DestroyChildren();

    protected override void OnUpdate(float seconds)
    {
        // The caret can move while the text stays, so its position is compared on each update;
        // OnChangeInputField stores the new one, which ends the difference.
        if (shownCaret != message.Caret)
            OnChangeInputField();
    }

    /// <summary>Of a long message three lines show, with the caret in the middle one.</summary>
    void OnChangeInputField()
    {
        shownCaret = message.Caret;
        this.Part(Writing + "/Input").Active = message.Text != "";
        var echo = this.Part<Label>(Writing + "/Input/Image/Text");
        var text = echo.Text;
        // Cut at the caret for a moment, the label measures the height down to the caret's line;
        // the full text must be back before the whole is measured.
        echo.Text = text[..shownCaret];
        var before = echo.PreferredHeight;
        echo.Text = text;
        var (whole, view) = (echo.PreferredHeight, echo.Node.WithRect().Height);
        // Subtracting two thirds of the view leaves the caret's line in the middle third, and the
        // clamp holds the view within the text at both ends. With view 90, whole 300 and before
        // 150 the share is (150 - 60) / 210 = 0.43, so Height becomes 0.57. Text that fits gets 1,
        // which also keeps a zero out of the divisor.
        echo.Height = whole > view ? 1 - Math.Clamp((before - view * 2 / 3) / (whole - view), 0, 1) : 1;
        this.Part<Label>(Writing + "/Counter").Text = $"{message.Text.Length}/{MaxInputLength}";
    }

    void OnGetMessageListResult()
    {
        WaitingManager.Instance.CloseWindow();
        if (!IsWindowOpened)
            return;
        // ReloadUi can run while rows stand, and they would show twice.
        content.DestroyChildren();
        foreach (var line in Model.MessageList!.Messages)
            AddCell(line);
        RedPointCenter.Instance.Set("menu.contact_us", 0);
        Run(GotoScrollviewEnd);
    }

    void AddCell(UserComplainMessage line)
    {
        var isReply = line.MessageType == MessageType.Reply;
        // A message of any other type gets no row, and neither does one whose template fails to
        // load; the empty hint then stays as it was.
        if (!isReply && line.MessageType != MessageType.Complain
            || ResourcesManager.Instance.LoadResource<Template>(
                isReply ? "UI/UICommon/ContactUsItem" : "UI/UICommon/ContactUsItem2") is not { } row)
            return;
        row.Create(content).Add<ContactUsCellController>().SetData(line);
        this.Part("ContactUs/MidImage/Empty").Active = false;
    }

    // The rows have their heights only after the layout.
    async Task GotoScrollviewEnd()
    {
        await Wait.Frame;
        await Wait.Frame;
        this.Part<ScrollView>(Chat).NormalizedPosition = default;
    }

    void OnClickSendButton()
    {
        if (message.Text == "")
            NoticeController.Tell("&key.UI_contactus_panel_input_popup_text", hasCloseButton: true);
        else if (email.Text != "" && !ContactUsModel.IsEmail(email.Text))
            NoticeController.Tell("&key.UI_contactus_panel_email_err_text", hasCloseButton: true);
        else
        {
            // Only an account without an address takes the typed one; a stored address is not
            // overwritten here.
            if (StorageManager.Instance.GetStorage<StorageCommon>() is { Email: "" } account)
                account.Email = email.Text;
            WaitingManager.Instance.OpenWindow(30, 0);
            Model.SenMyMessage(email.Text, message.Text, OnSendMessageResult, OnSendMessageError);
        }
    }

    void OnSendMessageResult()
    {
        WaitingManager.Instance.CloseWindow();
        // The badge tells of a reply, also when the window has gone.
        GameNetConnection.Instance.RefreshContactUsRedPoint();
        if (!IsWindowOpened)
            return;
        message.Text = "";
        // SenMyMessage has set this before sending, so it is not null here.
        AddCell(Model.TempSendMessage!);
        Run(GotoScrollviewEnd);
    }

    /// <summary>
    /// The typed text stays in the field, so the player can send it again.
    /// </summary>
    void OnSendMessageError()
    {
        WaitingManager.Instance.CloseWindow();
        if (IsWindowOpened)
            NoticeController.Tell("&key.UI_contactus_panel_send_err_text", hasCloseButton: true);
    }

    void OnClickCloseButton()
    {
        Close();
        AdLogicManager.Instance.TryShowInterstitial(InterstitialEnumeration.E_PopupClose);
    }
}

/// <summary>A row of the conversation. Support's replies may hold links; the player's own words are plain text.</summary>
public sealed class ContactUsCellController : Component
{
    public void SetData(UserComplainMessage line)
    {
        if (line.MessageType == MessageType.Reply)
            this.Part<LinkImageText>("Image/Text").SetText(line.Message);
        else
            this.Part<Label>("Image/Text").SetName(line.Message);
        this.Part<Label>("Image/Text/Time").Text = Utils.GetTimeStampDateString(line.CreatedAt, "yyyy-MM-dd HH:mm:ss");
    }
}
