/*
 * Habits with friends, letters, sharing and support, in two halves. SocialErrands is asked from
 * the main screen through RunErrands and opens windows; SocialRows says what to do once such a
 * window is on top, and Act finds the row by the window's type. An errand and a row thus meet only
 * over several turns, one action each. Both halves limit themselves through IsDue, whose clocks
 * are shared by all of Habits under the errand's text, so two errands with the same text would
 * hold each other back.
 */
namespace Dwellory.Tools;

// Friends, letters and sharing; and the daily tasks, whose day begins only in their window.
sealed partial class Habits
{
    const string Menu = "MenuButton/ButtonBg", TaskButton = "TaskButton/ButtonBg";

    /// <summary>
    /// A row that returns false makes Act wait: its fallback of green button or way out serves only
    /// windows without a row. That is why rows end in GoOn or Leave.
    /// </summary>
    static Rows SocialRows => new()
    {
        [typeof(UiRenameController)] = static (_, window) => Finger.Type(window.GetInTree<InputField>(), "Sunny Side") || GoOn(window),
        [typeof(FBLoginFirstController)] = static (player, window) =>
            player.IsCurious && Finger.TapInTurn("FBLoginFirst/FirstButton", "ConnectButton") || Leave(window),
        [typeof(FBMailBoxController)] = static (player, window) => player.ReadMailbox(window),
        [typeof(MailController)] = static (player, window) =>
            player.IsDue("link " + window.Get<MailController>()!.MailId, Day) && Finger.TapLink(window) || GoOn(window),
        [typeof(InviteBackgroundController)] = static (player, window) => player.MeetFriends(window),
        [typeof(ContactUsController)] = static (player, window) => player.WriteToSupport(window),
        [typeof(NoticeOldAreaFinishedController)] = static (player, window) => player.Share(window) || GoOn(window),
    };

    static bool IsConnected => AccountManager.Instance.HasBindFacebook();

    /// <summary>
    /// The letter is aimed at before IsDue is asked, because asking starts the clock: a button that
    /// cannot be tapped does not use up the minute.
    /// </summary>
    bool SocialErrands() =>
        Aim.At("FunctionGroup/MailButton/ButtonBg") is { } letter && IsDue("letter", Minute) && Finger.Tap(letter)
        || GameMain.App.DailyTaskManager.IsOpen && IsDue("daily tasks", 4 * Hour) && Finger.Tap(TaskButton)
        || IsCurious && GameMain.App.WorldGuideMgr.CanEnterNormalSpin() && CuriousSocialErrands();

    /// <summary>
    /// The first errand that succeeds ends the chain, and the others wait for a later turn. Mailbox
    /// and gifts tap the same buttons but keep separate clocks, so gifts can open the mailbox again
    /// within the four hours when energy has room.
    /// </summary>
    bool CuriousSocialErrands() =>
        IsDue("mailbox", 4 * Hour) && Finger.TapInTurn(Menu, "CommonSet/MailButton")
        || IsDue("support", 7 * Day) && Finger.TapInTurn(Menu, "CommonSet/ContactButton")
        || IsDue("home news", Day) && Finger.TapInTurn(Menu, "CommonSet/HomeNewsButton")
        || IsDue("task box", 7 * Day) && Finger.TapInTurn(TaskButton, "TaskBoxButton")
        || IsDue("other daily task", Day) && Finger.TapInTurn(TaskButton, "ButtonGroup/RefreshButton")
        || IsConnected && !EnergyModel.Instance.IsEnergyFull() && IsDue("friends", Day)
            && Finger.TapInTurn("LifeNum/BgImage/AddButton", "MidImage2/Btn2Button")
        || IsConnected && !EnergyModel.Instance.IsEnergyFull() && IsDue("gifts", 4 * Hour)
            && Finger.TapInTurn(Menu, "CommonSet/MailButton");

    // Each row once: a gift beyond the day's limit stays where it is. Energy is taken only while there is room for it.
    bool ReadMailbox(Node window) =>
        IsCurious && Finger.Tap("FBMailBox/FBButton")
        || window.GetAllInTree<IdRow>(hidden: false).Exists(row =>
            !(row is FBMailBoxFriendItemController && row.Part("Diamond").Active && EnergyModel.Instance.IsEnergyFull())
            && Aim.At(row.Part("Button")) is { } point && IsDue(row.Id, Hour) && Finger.Tap(point))
        || IsDue("letters", Hour) && Finger.Tap("FBMailBox/SystemButton")
        || Finger.Tap("FBMailBox/Button");

    /// <summary>
    /// The count covers all successful actions since this window came on top, not only this button.
    /// At 12 the sending stops, and the turn passes on to gifts, inviting and leaving.
    /// </summary>
    bool MeetFriends(Node window) =>
        tapsInWindow < TriesOfGreen && Finger.Tap("SendallButton")
        || IsDue("send gifts", Hour) && Finger.Tap("StorButton")
        || IsDue("invite", 2 * Day) && Finger.TapInTurn("Image/InviteButton", "InviteButton3")
        || Leave(window);

    bool WriteToSupport(Node window) =>
        IsCurious && IsDue("write", Day)
            && Finger.Type(window.Part<InputField>("ContactUs/Button/InputField"), "Pim ate my apples.")
            && Finger.Tap("Button/UpgradeButton")
        || Leave(window);

    /// <summary>
    /// Window.Name is part of the errand, so each window name has its own two days. False lets the
    /// calling row go on with its green button.
    /// </summary>
    bool Share(Node window) =>
        IsCurious && Aim.At("ButtonGroup/ShareButton") is { } point && IsDue("share " + window.Name, 2 * Day) && Finger.Tap(point);
}
