namespace Dwellory;

/// <summary>Shows another player: head, and where there is room name and home level. It sits on the head's picture.</summary>
public sealed class PlayerCard : Component
{
    const string Heads = "PlayerAvater";

    PlayerInfo? shown;

    /// <param name="isGuide">The painter of the guided wheels, who is nobody on the server.</param>
    public static void Show(PlayerInfo player, Image head, Label? name = null, Label? level = null, bool isGuide = false)
    {
        if (name is not null)
            ShowName(name, player);
        level?.Text = $"{player.HomeLevel}";
        head.Node.GetOrAdd<PlayerCard>().ShowHead(player, head, isGuide);
    }

    public static void ShowName(Label label, PlayerInfo player) =>
        label.SetName(PlayerNames.Shorten(player.FacebookName));

    /// <summary>Shows to whom the next visit leads, in a group "TopGroup".</summary>
    public static void ShowTopPlayer(Node group)
    {
        if (SpinModule.Instance is { TopPlayerInfo: { } player } wheel)
            Show(player, group.Part<Image>("HeadGroup/HeadAvater"), group.Part<Label>("InformationGroup/PlayerNameText"),
                isGuide: wheel.IsGuided);
    }

    void ShowHead(PlayerInfo player, Image head, bool isGuide)
    {
        shown = player;
        var art = ResourcesManager.Instance;
        head.Sprite = (isGuide ? art.GetSpriteVariant(Heads, "Common_Icon_PlayerHead_Veraz_1")
                : player.IsRobot ? art.GetSpriteVariant("RobotAvater", $"{player.RobotAvatarId}")
                : null)
            ?? art.GetSpriteVariant(Heads, "Common_Icon_PlayerHead_Default_1");
        // The id becomes part of an address and of a file's name.
        if (isGuide || player.IsRobot || player.FacebookId == "" || !player.FacebookId.All(char.IsAsciiDigit))
            return;
        FacebookPicMgr.Instance.GetFacebookPic(player.FacebookId, (_, picture) =>
        {
            // Cards are pooled: this one may show somebody else by now.
            if (picture is not null && IsAlive && ReferenceEquals(shown, player))
                head.Sprite = picture;
        });
    }
}
