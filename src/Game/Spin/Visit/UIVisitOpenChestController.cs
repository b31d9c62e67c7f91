/*
 * Plays a chest from the tap that opens it to its disappearance, with one pooled cell for each
 * line. ShowChest fills the cells while they are still hidden, waits for the tap, then starts them
 * at staggered times and waits long enough for the last to finish. Each cell counts its bar up
 * from what the player owned before this chest. Nothing is granted here; the amounts are for show
 * until the visit is settled.
 */
namespace Dwellory;

/// <summary>A chest over the visited home. A tap opens it, and its fragments come out one after another.</summary>
public sealed class UIVisitOpenChestController : Component
{
    /// <summary>
    /// Used for both the cells' start and the total wait, so they stay in step. Three lines appear
    /// at 0.2, 0.6 and 1.0 seconds, and the chest stays for 3 + 1.2 = 4.2.
    /// </summary>
    const float CELL_DELAY_APPEAR_TIME = 0.4f; // seconds

    PooledCells<UIVisitGetBoxRewardCellController> cells = null!;
    /// <summary>
    /// Cleared whenever a chest is shown, so a tap on the last one can't open the next.
    /// </summary>
    bool isTapped;

    protected override void OnCreated()
    {
        cells = new("UI/UIVisit/UIVisitGetBoxRewardCell", this.Part("UIVisitGetBox/VisitReawrdContentGroup/RewardGroup"));
        this.Part<TouchArea>("BlackAlpha").OnClick(this, () => isTapped = true);
        if (DeviceHelper.IsTablet)
            this.Part("BlackAlpha").SetScale(1.25f);
    }

    public async Task ShowChest(IReadOnlyList<ChestRewardItem> lines, bool isPerfect)
    {
        var (chest, title) = (this.Part<Animator>("UIVisitGetBox"), this.Part<Animator>("RewardDesctiptionText"));
        // Kept for the whole run, so that the map set free at the end is the one that was stopped,
        // even if the current world has changed.
        var map = GuestWorld.Map.CurrentWorld?.PinchMap;
        (isTapped, Node.Active) = (false, true);
        chest.Part("VisitBoxGroup/RewardButton").Active = !isPerfect;
        chest.Part("VisitBoxGroup/RewardPerfectButton").Active = title.Node.Active = this.Part("FrequencyGroup").Active = isPerfect;
        cells.Show(lines, static (cell, line) => cell.SetData(line));
        map?.DisableMove();
        try
        {
            await Wait.Until(() => isTapped);
            AudioManager.PlaySound("sfx_visit_lootbox");
            this.Part("FrequencyGroup").Active = false;
            title.Trigger("UIVisitRewardDesctiptionText_disappear");
            _ = chest.Play("UIVisitGetBox_open");
            foreach (var (k, cell) in cells.Shown.Index())
                cell.Appear(0.2f + CELL_DELAY_APPEAR_TIME * k);
            await Wait.RealSeconds(3 + CELL_DELAY_APPEAR_TIME * lines.Count);
            _ = chest.Play("UIVisitGetBox_disappear");
            await Wait.RealSeconds(0.5f);
        }
        finally
        {
            // Runs even when a wait breaks off; otherwise the map would stay stuck.
            map?.EnableMove();
            cells.Clear();
        }
        Node.Active = false;
    }
}

/// <summary>A line of a chest: the building that its fragments belong to, and how near it is to being whole.</summary>
public sealed class UIVisitGetBoxRewardCellController : Component
{
    ChestRewardItem line = null!;
    FragementConfig? fragment;
    int owned;

    public void SetData(ChestRewardItem shown)
    {
        (line, fragment) = (shown, Config.Common.GetFragementConfig(shown.m_FragmentId));
        // Finds of earlier digs are not granted yet and must be added. With 12 in store and 3 from
        // the first dig, a chest in the second starts at 15.
        owned = UserDataMoudule.Instance.GetResourceAmount(line.m_FragmentId)
            + VisitFriendMoudule.Instance.FoundBefore(line.m_FragmentId);
        this.Part<Image>("BG/PropImage").Sprite =
            Icons.OfResource(line.m_FragmentId) ?? Icons.OfBuilding("icon_101_06_2");
        this.Part<Image>("BG/TypeGroup/IconImage").Sprite = Icons.CornerOf(line.m_FragmentId);
        this.Part<Label>("BG/DiamondImage/RewardNumberText").Text = $"+{line.m_ExchangeToGemAmount}";
        this.Part<Label>("BG/Amount").Text = $"+{line.m_FragmentAmount}";
        // Exchanged lines come first because they need no config, and their fragment id may be 0.
        // ShowOwned divides by the limit, so it needs a known fragment.
        if (line.IsExchanged)
            ShowBar(1, LocalizationManager.Instance.GetLocalizedString("&key.UI_store_energy_full_text"));
        else if (fragment is null)
            ShowBar(0, $"+{line.m_FragmentAmount}");
        else
            ShowOwned(owned);
        this.Part<Animator>("").Release();
        this.Part("BG").Active = false;
    }

    public void Appear(float delay) => Run(async () =>
    {
        var clips = this.Part<Animator>("");
        await Wait.Seconds(delay);
        this.Part("BG").Active = true;
        _ = clips.Play("appear");
        await Wait.Seconds(0.6f);
        if (line.IsExchanged)
            _ = clips.Play("diamond");
        if (line.IsExchanged || fragment is null)
            return;
        // With a limit of 20, 15 and 4 more end at 19/20; with 5 more the bar reaches 20/20 and
        // the full clip plays.
        await Tween.Number(owned, owned + line.m_FragmentAmount, 1, ShowOwned, Node);
        if (owned + line.m_FragmentAmount >= fragment.UpperLimit)
            _ = clips.Play("full");
    });

    /// <summary>
    /// The count runs on Node, so it is stopped there before the pooled cell serves another line.
    /// </summary>
    protected override void OnDisabled() => Tween.KillAll(Node);

    /// <summary>
    /// The count is a fraction while it runs: at 15.9 of 20 the bar stands at 0.795 and the text
    /// still says 15/20.
    /// </summary>
    void ShowOwned(float count) => ShowBar(count / fragment!.UpperLimit, $"{(int)count}/{fragment.UpperLimit}");

    void ShowBar(float share, string text)
    {
        this.Part<Slider>("BG/GetChipSlider").Value = share;
        this.Part<Label>("BG/GetChipSlider/RewardNumberText").Text = text;
    }
}
