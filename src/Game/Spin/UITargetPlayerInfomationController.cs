namespace Dwellory;

/// <summary>Whose home this is, and beside it the first two of those whom a higher bet hits as well.</summary>
public sealed class UITargetPlayerInfomationController : Component
{
    const int ShortViews = 2;

    public void SetData(PlayerInfo host, IReadOnlyList<PlayerInfo>? others = null) => Show(host, others ?? [], isGuide: false);

    public void SetTutoralNpcData(PlayerInfo guide) => Show(guide, [], isGuide: true);

    void Show(PlayerInfo host, IReadOnlyList<PlayerInfo> others, bool isGuide)
    {
        this.Part<UISinglePlayerInfoView>("PlayerInfoDetailed").SetData(host, isGuide);
        for (var i = 0; i < ShortViews; i++)
            this.Part<UISinglePlayerInfoView>($"PlayerInfoSimple{i + 1}").SetData(others.ElementAtOrDefault(i));
        this.Part("MorePlayerShow").Active = others.Count > ShortViews;
        this.Part<Label>("MorePlayerShow/Text").Text = $"+{others.Count - ShortViews}";
    }
}

public sealed class UISinglePlayerInfoView : Component
{
    /// <summary>Shows a player, with the name if the view has one; nobody hides the view.</summary>
    public void SetData(PlayerInfo? player, bool isGuide = false)
    {
        Node.Active = player is not null;
        if (player is not null)
            PlayerCard.Show(player, this.Part<Image>("HeadGroup/PlayerHeadImage"), Node.Get<Label>("InformationGroup/PlayerNameText"),
                this.Part<Label>("InformationGroup/LevelText"), isGuide);
    }
}
