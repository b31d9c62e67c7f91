/*
 * Shows the chest that the model has ready and lets the player open it with one tap and close it
 * with another. A single handler is bound to the whole window and runs whatever onTap holds, so
 * changing that field moves the window to its next stage. OpenChest starts the animation and the
 * bar from the old amounts, then claims, then waits before it accepts the closing tap. That tap
 * also moves the collection bar on.
 */
namespace Dwellory;

/// <summary>A chest that flowers have paid for. The tap that opens it hands over what is inside; the next puts it away.</summary>
public sealed class UISpringChallengeGetBoxController : ActivityWindow
{
    public const string Path = "UISpringChallenge/UISpringChallengeGetBox";

    const string Fragment = "Root/ReawrdContentGroup/RewardFragment", Currency = "Root/ReawrdContentGroup/RewardImage";
    const float OpeningSeconds = 2;

    Action? onTap;

    static SpringChallengeModel Model => SpringChallengeModel.Instance;
    /// <summary>
    /// Whatever is neither gems nor building coins counts as a fragment.
    /// </summary>
    static bool IsFragmentChest =>
        Model.ChestResourceId is not (ConstDefine.RESOURCE_GEM_ID or ConstDefine.RESOURCE_BUILDING_COIN_ID);

    protected override IActivity Activity => Model;

    protected override void PrivateAwake() => this.BindAnywhere(() => onTap?.Invoke());

    protected override void OnOpenWindow(object[] objs)
    {
        Report(OpsEventAction.PopReward, $"{Model.GetCurrStepIdx()}");
        onTap = () => Run(OpenChest);
        this.OfferTap("&key.UI_button_open");
        SetChestContent();
    }

    public void SetChestContent()
    {
        (this.Part(Fragment).Active, this.Part(Currency).Active) = (IsFragmentChest, !IsFragmentChest);
        var icon = this.Part<Image>(IsFragmentChest ? Fragment + "/IconImage" : Currency);
        icon.Sprite = Icons.OfResource(Model.ChestResourceId);
        this.Part<LocalizeTextLabel>(Currency + "/RewardNumberText").SetText(RewardView.AmountText(Model.ChestResourceAmount));
        if (FragmentCard.BuildingOf(Model.ChestResourceId) is { } building)
            this.Part<LocalizeTextLabel>(Fragment + "/NameText").SetTerm(building.Config.Name);
    }

    async Task OpenChest()
    {
        var id = Model.ChestResourceId;
        // Cleared first, so further taps do nothing until the opening time is over.
        onTap = null;
        this.OfferTap(null);
        AudioManager.PlaySound("sfx_visit_lootbox");
        _ = this.Part<Animator>("").Play(
            UserDataMoudule.Instance.HasAllFragments(id, Model.ChestResourceAmount) ? "GetBox_Full" : "GetBox_open");
        if (IsFragmentChest)
        {
            var bar = this.Part<Slider>(Fragment + "/GetChipSlider");
            var text = bar.Part<LocalizeTextLabel>("RewardNumberText");
            // Read before the claim, so the bar starts at the old count. With 3 of 10 held and 2
            // in the chest, it starts at 3.
            SpringChallengeModel.GetFragmentAmount(id, out var held, out var need);
            FragmentCard.SetBarPercent(text, bar, held, need);
            _ = FragmentCard.FillBar(text, bar, id, Model.ChestResourceAmount, OpeningSeconds);
        }
        // Claimed before the wait, so the reward doesn't depend on the animation or on the second
        // tap.
        Model.ClaimCurrChest();
        await Wait.RealSeconds(OpeningSeconds);
        onTap = OnBtnClaimChest;
        this.OfferTap("&key.UI_button_claim_text");
    }

    void OnBtnClaimChest()
    {
        Close();
        CollectionActivities.MoveBar();
    }
}
