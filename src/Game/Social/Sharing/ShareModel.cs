/*
 * Builds shares out of a picture, localized words and a link, and hands them to the messenger, the
 * Facebook feed or the system's sheet. Pictures that ship with the game go through ShareShipped
 * and are written to the local folder when first needed. Cards for a theft, visit or finished area
 * go through ShareCard: drawn from a template, uploaded, then shared with the address the server
 * returns. Both ways end in Share, while invites have their own path.
 */
using System.Net;
using Google.Protobuf;

namespace Dwellory;

/// <summary>
/// Shows others what was achieved, and invites them: each share is a link to a page of the server, a picture and some
/// words.
/// </summary>
public sealed class ShareModel : Manager<ShareModel>
{
    const string InvitePicture = "share_invite_1";
    const int Quality = 75;

    /// <summary>A picture that is drawn for one share. Its texts are "&amp;key.UI_share_{Words}_title" and "…_msg".</summary>
    sealed record Card(string Template, string Picture, string Page, string Words);

    /// <summary>
    /// The picture name is also the file name, so cards of one kind use the same path. The words
    /// "steal" lead to "&amp;key.UI_share_steal_title".
    /// </summary>
    static readonly Card
        steal = new(UIStealShareController.Template, "StealShare", "steal_share", "steal"),
        visit = new(UIVisitShareController.Template, "VisitShare", "visit_share", "visit"),
        area = new(NoticeOldAreaFinishedShareController.Template, "ArenaFinishedShare", "arena_finished_share", "area_done");

    static ConfigurationController Settings => ConfigurationController.Instance;
    static string Caption => Text("&key.UI_button_playnow");
    static string InviteTitle => Text("&key.UI_social_invite_share_title", $"{Config.Common.GlobalConfig.InviteRewardSpinEnergy}");
    static string InviteMessage => Text("&key.UI_social_invite_share_msg");
    string InviteLink => CombineUrl("invite", $"invite_code={StorageManager.Instance.GetStorage<StorageCommon>().PlayerId}");

    [NotUsed]
    public void ShareAchievement(string achievementName) => ShareShipped(
        "achievement", "share_achievement_1", CombineUrl("achivements", "name=" + Encode(achievementName)),
        Text("&key.UI_share_achievement_title", achievementName), Text("&key.UI_share_achievement_msg"));

    [NotUsed]
    public void ShareRestaurant(int index) => ShareShipped(
        $"map{index}", $"share_level_{index}", CombineUrl("share", $"map=map{index}"),
        Text("&key.UI_share_unlock_restaurant_title"), Text("&key.UI_share_unlock_restaurant_msg"));

    public void SystemInvite()
    {
        // The sheet is given a file, so the picture has to be on disk before it opens.
        if (!CheckLoadImageToLocalPath(PathOf(InvitePicture), InvitePicture))
            return;
        AdLogicManager.Instance.SkipsNextInterstitial = true;
        ShareSheet.Show(new(InviteTitle, InviteMessage, InviteLink, PathOf(InvitePicture), IsFile: true));
    }

    public void MessagerInvite()
    {
        var picture = CombineImageUrl("invite", InvitePicture);
        // The messenger takes the picture by its address on the server. When it returns false, the
        // invite goes through the system's sheet with the local file.
        if (!FacebookManager.Instance.MessangerShare(
            InviteLink, picture, Settings.SocialPageId, InviteTitle, InviteMessage, Caption))
            SystemInvite();
    }

    public void StealShare(int rewardNum, string fromPlayerName, bool isDefended)
    {
        var title = isDefended
            ? Text("&key.UI_share_steal_shield_result", fromPlayerName)
            : Text("&key.UI_share_steal_result", $"{rewardNum}", fromPlayerName);
        // The title here is the result with names and numbers; ShareCard looks up the card's
        // general title itself and it goes into the link as "name". The query starts with "&" and
        // is encoded already, because it is appended to the link as it is.
        ShareCard<UIStealShareController>(steal, card => card.SetData($"{rewardNum}", fromPlayerName, isDefended), title,
            $"&title={Encode(title)}&msg={Encode(Text("&key.UI_share_steal_msg"))}");
    }

    public void VisitShare(string visitName, IReadOnlyList<Proceeds> proceedsList) => ShareCard<UIVisitShareController>(
        visit, card => card.SetData(visitName, proceedsList),
        Text("&key.UI_share_visit_result", visitName), "&playerName=" + Encode(visitName));

    public void ArenaFinishedShare(int areaId, string arenaName) => ShareCard<NoticeOldAreaFinishedShareController>(
        area, card => card.SetData(areaId, arenaName), Text("&key.UI_share_area_done_result"), "");

    public void UploadImageAndShare(
        byte[]? data, string imageName, string imagePath, string linkUrlName, string titleName,
        string title, string msg, string extraPara)
    {
        // Checked before the waiting window opens, so a missing picture doesn't leave that window
        // up.
        if (data is null)
            throw new InvalidOperationException(imagePath + " data cannot be null");
        WaitingManager.Instance.OpenWindow(30, 0);
        // The upload has to come first, because the link and the messenger both need the address
        // in the reply. If it fails, the error is logged and nothing is shared.
        APIManager.Instance.Send<CUploadFile, SUploadFile>(
            new CUploadFile { File = new() { FileType = "jpg", FileData = ByteString.CopyFrom(data) } },
            reply =>
            {
                WaitingManager.Instance.CloseWindow();
                var link = CombineUrl(linkUrlName, $"name={Encode(titleName)}&imgUrl={Encode(reply.FileRul)}{extraPara}");
                Share(imageName, imagePath, title, msg, Caption, link, reply.FileRul, Settings.SocialPageId, fixedImage: false);
            },
            (error, message, _) =>
            {
                WaitingManager.Instance.CloseWindow();
                DebugUtil.LogError("{0} was not uploaded: {1} {2}", imagePath, error, message);
            });
    }

    /// <summary>
    /// Tries the messenger first; then the feed where the network's application is there, else the system's sheet.
    /// </summary>
    public void Share(
        string imageName, string imagePath, string title, string des, string buttonText,
        string linkUrl, string imageUrl, string pageId, bool fixedImage)
    {
        // Shipped pictures may not be on disk yet. Cards pass false, as their picture has no
        // sprite to load under that name.
        if (fixedImage && !CheckLoadImageToLocalPath(imagePath, imageName))
            return;
        AdLogicManager.Instance.SkipsNextInterstitial = true;
        if (FacebookManager.Instance.MessangerShare(linkUrl, imageUrl, pageId, title, des, buttonText))
            return;
        // The feed gets only the link, without the picture and words, and the link must be
        // absolute or Uri throws.
        if (TorvikNativeBridge.IsFacebookInstalled())
            FacebookManager.Instance.FeedShare(new Uri(linkUrl), "", "", "", null, "");
        else
            ShareSheet.Show(new(title, des, linkUrl, imagePath, IsFile: true));
    }

    /// <summary>
    /// The suffix must be encoded by the caller. With "map=map3" the result ends in "?locale=", the
    /// current locale, and "&amp;map=map3".
    /// </summary>
    public string CombineUrl(string urlName, string suffixName) =>
        $"{Settings.PageOf(urlName)}?locale={LocalizationManager.Instance.GetCurrentLocale()}&{suffixName}";

    /// <summary>
    /// ResServerURL has to end with a slash, as none is added: "map3" and "share_level_3" give
    /// "share/map3/share_level_3.jpg" after it.
    /// </summary>
    public string CombineImageUrl(string urlName, string suffixName) => $"{Settings.ResServerURL}share/{urlName}/{suffixName}.jpg";

    /// <summary>
    /// The slash at the end is needed, because PathOf appends the file name directly.
    /// </summary>
    public string GetLocalShareImageSavePath() => Path.Combine(Machine.DataFolder, "cache", "ShareImages") + "/";

    public bool CheckLoadImageToLocalPath(string imagePath, string imageName)
    {
        // A file that exists is used as it is and not drawn again. A new one is written to
        // PathOf(imageName), so imagePath must be that same path.
        if (File.Exists(imagePath) || LoadImageToLocalPath(imageName))
            return true;
        DebugUtil.LogError("There is no share picture {0}.", imageName);
        return false;
    }

    /// <summary>Writes a picture that comes with the game as a file; false when there is none of that name.</summary>
    public bool LoadImageToLocalPath(string imageName)
    {
        if (ResourcesManager.Instance.LoadResource<Sprite>("Share/" + imageName) is not { } picture)
            return false;
        // The sprite is put on a temporary node of its own size, captured as JPEG, and the node is
        // destroyed before the file is written.
        var easel = Node.AddChild(imageName);
        easel.WithRect().Size = picture.Size;
        easel.Add<Image>().Sprite = picture;
        var jpeg = Snapshot.Of(easel).ToJpeg(Quality);
        easel.DestroyNow();
        return TryWriting(() => WholeFile.Write(PathOf(imageName), jpeg));
    }

    void ShareShipped(string folder, string picture, string link, string title, string message) => Share(
        picture, PathOf(picture), title, message, Caption, link, CombineImageUrl(folder, picture),
        Settings.SocialPageId, fixedImage: true);

    void ShareCard<T>(Card card, Action<T> fill, string title, string query) where T : Component, new() => TryWriting(() =>
        UISnapShotModel.Instance.SnapShot(card.Template, PathOf(card.Picture), fill, jpeg => UploadImageAndShare(
            jpeg, card.Picture, PathOf(card.Picture), card.Page,
            Text($"&key.UI_share_{card.Words}_title"), title, Text($"&key.UI_share_{card.Words}_msg"), query)));

    /// <summary>
    /// Turns the usual file errors into a log entry and false. UnauthorizedAccessException is named
    /// separately because it is no IOException; other exceptions pass through.
    /// </summary>
    static bool TryWriting(Action write)
    {
        try
        {
            write();
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            DebugUtil.LogError("A share picture can't be written: {0}", error.Message);
            return false;
        }
    }

    string PathOf(string picture) => $"{GetLocalShareImageSavePath()}{picture}.jpg";

    /// <summary>
    /// Keeps names from breaking the query: "Tom &amp; Jo" becomes "Tom+%26+Jo".
    /// </summary>
    static string Encode(string text) => WebUtility.UrlEncode(text);

    static string Text(string key, params ReadOnlySpan<string> values) =>
        LocalizationManager.Instance.GetLocalizedStringWithFormats(key, values);
}

/// <summary>The card of a finished area.</summary>
public sealed class NoticeOldAreaFinishedShareController : Component
{
    public const string Template = "UI/UICommon/NoticeOldAreaFinishedShare";

    public void SetData(int areaId, string arenaName)
    {
        // An area without a picture of its own keeps the one in the template.
        if (ResourcesManager.Instance.LoadResource<Sprite>($"Share/ShareUI_areafinish_area_{areaId}") is { } picture)
            this.Part<Image>("StealImage").Sprite = picture;
        this.Part<Label>("StealImage/TextGroup/RestaurantText").Text = arenaName;
    }
}
