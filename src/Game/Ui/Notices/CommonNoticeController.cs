using System.Globalization;
using Google.Protobuf;

namespace Dwellory;

/// <summary>Tells for a moment who was at the player's home and what they did there.</summary>
public sealed class CommonNoticeController : UIWindow
{
    const float ShownFor = 3; // seconds, even while the game rests
    const string Raid = "&key.UI_homenews_title_steal", Visit = "&key.UI_homenews_title_visit", Defended = "&key.UI_homenews_dec_steal_defend";
    const string Cat = "Common_Icon_Steal_1", Shield = "Common_Icon_Shield_Enabeld_1", Guest = "Common_Icon_Visit_1";

    Image m_AvatarImage = null!, m_TypeImage = null!;
    LocalizeTextLabel m_ContentText = null!, m_RewardText = null!;
    Label m_NameText = null!;

    protected override void PrivateAwake()
    {
        CurrentUIType.IsLockMapMove = false;
        m_AvatarImage = this.Part<Image>("BGGroup/DescriptionGroup/PlayerAvatarGroup/Background/PlayerAvatarImage");
        m_TypeImage = this.Part<Image>("BGGroup/DescriptionGroup/PlayerAvatarGroup/TypeImage");
        m_NameText = this.Part<Label>("BGGroup/DescriptionGroup/PlayerNameText");
        m_ContentText = this.Part<LocalizeTextLabel>("BGGroup/DescriptionGroup/DescriptionText");
        m_RewardText = this.Part<LocalizeTextLabel>("BGGroup/RewardText");
    }

    /// <summary>Shows one message of the server's and closes by itself.</summary>
    public void PopNoticeTip(IMessage? message)
    {
        m_AvatarImage.Sprite = Find("PlayerAvater", "Common_Icon_PlayerHead_Default_1");
        switch (message)
        {
            case PSteal { StealedFriendTokens: > 0 } raid:
                Show(Raid, Format("&key.UI_homenews_dec_steal_success", raid.StealedFriendTokens), raid.StealerInfo?.PlayerInfo, Cat);
                break;
            case PSteal raid:
                Show(Raid, Text(Defended), raid.StealerInfo?.PlayerInfo, Cat);
                break;
            case PDefense raid:
                Show(Raid, Text(Defended), raid.StealerInfo?.PlayerInfo, Shield);
                break;
            case PVisited { AddFriendToken: > 0 } visit:
                Show(Visit, Format("&key.UI_homenews_dec_visit_success", visit.AddFriendToken), visit.VisitorInfo?.PlayerInfo, Guest);
                break;
            case PVisited visit:
                Show(Visit, Text("&key.UI_homenews_dec_visit_fail"), visit.VisitorInfo?.PlayerInfo, Guest);
                break;
            default:
                Show("", "", null, null);
                break;
        }
        CommonUtils.DelayedCall(ShownFor, () => CloseWindowWithinUIMgr(true), ignoreTimeScale: true);
    }

    void Show(string headline, string detail, PlayerInfo? player, string? kind)
    {
        m_ContentText.SetText(Text(headline));
        m_RewardText.SetText(detail);
        m_NameText.Text = player?.FacebookName ?? "";
        if (kind is not null)
            m_TypeImage.Sprite = Find("CommonIconsAtlas", kind);
        if (player is { IsRobot: true })
            m_AvatarImage.Sprite = Find("RobotAvater", player.RobotAvatarId.ToString(CultureInfo.InvariantCulture));
    }

    static Sprite? Find(string atlas, string name) => ResourcesManager.Instance.GetSpriteVariant(atlas, name);
    static string Text(string key) => key == "" ? "" : LocalizationManager.Instance.GetLocalizedString(key);
    static string Format(string key, uint count) => LocalizationManager.Instance.GetLocalizedStringWithFormats(key, count.ToString(CultureInfo.InvariantCulture));
}
