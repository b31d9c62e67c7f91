/*
 * Turns a server message about a theft, a defence or a visit into a small notice. PopNoticeTip has
 * Read translate the message into a News record, from which Show fills the parts that PrivateAwake
 * has looked up, so the window must be awake first. A timer then closes the window, and a further
 * call on the same window starts that timer anew.
 */
using Google.Protobuf;

namespace Dwellory;

/// <summary>Says at the upper edge that somebody was at the player's home. It goes away by itself.</summary>
public sealed class CommonNoticeController : UIWindow
{
    public const string Path = "UICommon/CommonNotice";

    const float ShownSeconds = 3;

    /// <param name="Detail">Takes the number of apples, if there is any.</param>
    sealed record News(string Headline, string Detail, uint Apples, PlayerInfo? Player, string Icon);

    Image avatar = null!;
    Image kind = null!;
    Label playerName = null!;
    LocalizeTextLabel headline = null!;
    LocalizeTextLabel detail = null!;
    Tween? closing;

    protected override void PrivateAwake()
    {
        CurrentUIType.IsLockMapMove = false;
        Node.GetOrAdd<HiddenWhenCovered>();
        avatar = this.Part<Image>("BGGroup/DescriptionGroup/PlayerAvatarGroup/Background/PlayerAvatarImage");
        kind = this.Part<Image>("BGGroup/DescriptionGroup/PlayerAvatarGroup/TypeImage");
        playerName = this.Part<Label>("BGGroup/DescriptionGroup/PlayerNameText");
        headline = this.Part<LocalizeTextLabel>("BGGroup/DescriptionGroup/DescriptionText");
        detail = this.Part<LocalizeTextLabel>("BGGroup/RewardText");
    }

    /// <summary>Shows what the server has told, and closes after a moment.</summary>
    public void PopNoticeTip(IMessage? message)
    {
        // Set before the message is read, so the default head stands if there is no message or its
        // type is unknown.
        ShowSprite(avatar, "PlayerAvater", "Common_Icon_PlayerHead_Default_1");
        if (message is not null)
            Show(Read(message));
        // Without this the older timer would cut the new notice short: one that comes after 2 s
        // would vanish 1 s later instead of 3.
        closing?.Kill();
        closing = Tween.Later(ShownSeconds, Close, ignoreTimeScale: true);
    }

    /// <summary>
    /// A message of another type gives null, which Show takes as blank news.
    /// </summary>
    static News? Read(IMessage message) => message switch
    {
        PSteal steal => Steal(steal.StealedFriendTokens, steal.StealerInfo, "Common_Icon_Steal_1"),
        PDefense defense => Steal(0, defense.StealerInfo, "Common_Icon_Shield_Enabeld_1"),
        PVisited visit => new(
            "&key.UI_homenews_title_visit",
            visit.AddFriendToken > 0 ? "&key.UI_homenews_dec_visit_success" : "&key.UI_homenews_dec_visit_fail",
            visit.AddFriendToken, visit.VisitorInfo?.PlayerInfo, "Common_Icon_Visit_1"),
        _ => null,
    };

    /// <summary>
    /// The number alone picks the text: a defence passes 0 and gets the defended line, as does a
    /// theft of 0 apples, though that keeps the theft icon.
    /// </summary>
    static News Steal(uint apples, StealerInfo? stealer, string icon) =>
        new("&key.UI_homenews_title_steal",
            apples > 0 ? "&key.UI_homenews_dec_steal_success" : "&key.UI_homenews_dec_steal_defend", apples,
            stealer?.PlayerInfo, icon);

    void Show(News? news)
    {
        var texts = LocalizationManager.Instance;
        headline.SetText(texts.GetLocalizedString(news?.Headline));
        detail.SetText(texts.GetLocalizedStringWithFormat(news?.Detail, news?.Apples.ToString() ?? ""));
        playerName.SetName(news?.Player?.FacebookName ?? "");
        // Texts and name are already overwritten here; only the two pictures stay as they were.
        if (news is null)
            return;
        ShowSprite(kind, "CommonIconsAtlas", news.Icon);
        PlayerCard.Show(news.Player ?? new(), avatar);
    }

    /// <summary>
    /// A sprite that isn't found leaves the present picture in place.
    /// </summary>
    static void ShowSprite(Image image, string atlas, string sprite) =>
        image.Sprite = ResourcesManager.Instance.GetSpriteVariant(atlas, sprite) ?? image.Sprite;
}
