/*
 * Shows one mail, found in MailModel by MailId, and settles it when the button is pressed. Open
 * creates the window and then sets MailId, so the mail is read in OnStarted and not in
 * PrivateAwake or OnOpenWindow, which may still see an empty id. OnOk either marks the mail as
 * read and closes, or starts MailModel.ClaimMail and leaves the window open until OnClaimed lets
 * the rewards fly. The button component below opens the first unread mail through the same Open.
 */
namespace Dwellory;

/// <summary>One mail: its text, picture and rewards, and the button that takes them.</summary>
public sealed class MailController : UIWindow
{
    public const string Path = "UICommon/Mail";
    [NotUsed] public const int MaxItemNum = 3;

    /// <summary>Above all ordinary windows.</summary>
    public const int Order = 3000;

    const string Picture = "Floor/Image/Mail_content/Content/ActivityGroup", Page = "Floor/Image/Mail_content/Content/Scroll View/";

    sealed class RewardItem() : RewardView("Icon", "Number", AmountStyle.Plain);

    List<RewardItem> rewardItems = [];

    /// <summary>Set by whoever opens the window, before its first frame.</summary>
    public string MailId { get; set; } = "";

    static MailModel Model => MailModel.Instance;

    /// <summary>
    /// Null both for a mail that doesn't expire and for one that has left the model.
    /// </summary>
    long? TimeLeft => Model.TimeLeft(MailId);

    /// <summary>
    /// Null counts as due, so the window isn't treated as expired when a successful claim removes
    /// its mail from the model.
    /// </summary>
    protected override bool IsDue => TimeLeft is not <= 0;

    public static void Open(string mailId) => UIManager.Instance.OpenWindow<MailController>()?.MailId = mailId;

    /// <summary>"Ends in 1d 1h" or "Ends in 24:00", for milliseconds.</summary>
    public static string TimeLeftText(long remaining)
    {
        // The cap keeps FromMilliseconds from throwing on an expiry too far away for a TimeSpan.
        var span = TimeSpan.FromMilliseconds(Math.Min(remaining, (long)TimeSpan.MaxValue.TotalMilliseconds));
        // 90,000,000 ms are about 1.04 days and give "1d 1h". Exactly 86,400,000 ms are not more
        // than one day and give "24:00"; that takes TotalHours, as Hours would be 0 there.
        return Texts.Get("&key.UI_common_expired_time") + " " + (remaining / (float)TimeSpan.MillisecondsPerDay > 1
            ? $"{span.Days}{Texts.Get("&key.UI_common_time_d")} {span.Hours}{Texts.Get("&key.UI_common_time_h")}"
            : $"{(int)span.TotalHours:00}:{span.Minutes:00}");
    }

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_ShowMode = UIFormShowMode.ReverseChange;
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        // The number of slots comes from the numbered nodes of the prefab; rewards beyond the last
        // slot are not shown.
        rewardItems = [.. Node.Numbered(Page + "Bonus/").Select(static slot => slot.GetOrAdd<RewardItem>())];
        this.Bind(Page + "Button", OnOk);
        this.Bind("Floor/close", Close);
        this.Follow(() => this.Part<Label>(Page + "RemainingTime").Text = TimeLeft is { } left ? TimeLeftText(left) : "");
    }

    protected override void OnOpenWindow(object[] objs) => Node.GetOrAdd<Canvas>().Order = Order;

    protected override void OnReloadWindow() => OnOpenWindow([]);

    protected override void OnStarted()
    {
        if (!Model.Mails.TryGetValue(MailId, out var held))
            return;
        var mail = held.Mail;
        foreach (var (index, slot) in rewardItems.Index())
        {
            // Clearing comes first, so a reward whose name is not in the resource table leaves a
            // blank slot instead of an old picture. With two rewards and three slots, the first
            // two are active and the third is hidden.
            slot.Show(picture: null);
            slot.Node.Active = index < mail.Rewards.Count;
            if (mail.Rewards.ElementAtOrDefault(index) is { } reward
                && MailModel.RewardAt(Model.ParseRewardId(reward.RewardType), reward.RewardValue) is { } line)
                slot.Show(line);
        }
        this.Part(Page + "Greeting").Active = mail.Rewards.Count == 0;
        this.Part<Label>(Page + "Button/BurronText_Green").Key =
            mail.Rewards.Count == 0 ? "&key.UI_button_ok" : "&key.UI_button_claim_text";
        this.Part<Label>(Page + "Title").SetName(Model.GetSystemMailTitle(held));
        this.Part<LinkImageText>(Page + "Viewport/Content/Text1").SetText(Model.GetSystemMailMessage(held));
        this.Part<ScrollView>(Page + "Viewport").NormalizedPosition = new(0, 1);
        ShowPicture(mail.ImgUrl);
        DIZE.SendGameEvent(GameEventType.GameEventMailPop, mail.MailInfo?.Title);
    }

    protected override void Dismiss()
    {
        Close();
        NoticeController.Tell("&key.UI_mail_expired");
    }

    void ShowPicture(string address)
    {
        var (image, loading) = (this.Part<Image>(Picture + "/ActivityImage"), this.Part(Picture + "/Loading"));
        (this.Part(Picture).Active, image.Node.Active, loading.Active) = (address != "", false, true);
        // The loading mark is switched on before the fetch, so that a callback, however early, has
        // the last word. After a failure the image stays hidden and the mark goes.
        WebPicture.Fetch(address, this,
            picture => (image.Sprite, image.Node.Active, loading.Active) = (picture, true, false),
            failed: () => loading.Active = false);
    }

    void OnOk()
    {
        // Being offline ends in the Close at the bottom as well; the mail stays unread and can be
        // opened again.
        if (!Machine.IsOnline)
            NoticeController.Tell("&key.UI_store_common_offlineerr_text");
        else if (Model.Mails.GetValueOrDefault(MailId)?.Mail is { } mail)
        {
            // An announcement is claimed from the server even without rewards. Other mails without
            // rewards are only marked as read on this device.
            if (mail.MailType == Mail.Types.MailType.Announcement || mail.Rewards.Count > 0)
            {
                // Returning without Close matters: ClaimMail runs its callback only while a mail
                // window is open.
                Model.ClaimMail(MailId, OnClaimed);
                return;
            }
            Model.SetIsReadStateById(MailId, true);
        }
        Close();
    }

    void OnClaimed()
    {
        // The answer can arrive after the window has been destroyed, and its slots with it.
        if (!IsAlive)
            return;
        foreach (var slot in rewardItems)
            slot.FlyReward();
        Close();
    }
}

/// <summary>The main screen's button. It shows while a mail is unread, and opens the first of them.</summary>
public sealed class MailButtonController : Component
{
    protected override void OnCreated()
    {
        this.Bind("MailButton/ButtonBg", static () =>
        {
            // The unread mail is looked up at the click, since the one found earlier may have been
            // read or have expired by then.
            if (MailModel.Instance.FirstUnread is { } unread)
                MailController.Open(unread);
        });
        this.Part<RedPointController>("MailButton").SetData("systemMail");
    }
}
