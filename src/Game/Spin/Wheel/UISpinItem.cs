using static TorvikSDK.Network.API.Protocol.Reel.Types;

namespace Dwellory;

/// <summary>One of the wheel's ten slots.</summary>
public sealed class UISpinItem : Component
{
    /// <param name="Word">The key of what stands in place of the amount.</param>
    /// <param name="Picture">It has a blurred twin. A slot without one shows its currency.</param>
    sealed record Look(string? Word, string? Picture, string TextStyle = "slot");

    static readonly Dictionary<SpinRewardType, Look> looks = new()
    {
        [SpinRewardType.Coins] = new(null, null),
        [SpinRewardType.Diamond] = new("&key.UI_spin_gem", null),
        [SpinRewardType.SpinEnergy] = new(null, "Spin_Icon_Content_Energy_1"),
        [SpinRewardType.Visit] = new("&key.UI_spin_visit", "Spin_Icon_Content_Visit_1", "slot.purple"),
        [SpinRewardType.Steal] = new("&key.UI_spin_steal", "Spin_Icon_Content_Steal_1", "slot.purple"),
        [SpinRewardType.Shield] = new("&key.UI_spin_shield", "Spin_Icon_Content_Defend_1"),
    };

    /// <summary>From so many times the reel's smallest sum a pile has one coin more.</summary>
    static readonly int[] piles = [0, 2, 3, 5, 10];

    Label value = null!;
    Image currency = null!, picture = null!, blurred = null!;
    bool hasPicture;

    public SpinRewardType RewardType { get; private set; } = SpinRewardType.Non;
    public int SlotIndex { get; private set; }

    static SpinModule Module => SpinModule.Instance;

    protected override void OnCreated()
    {
        value = this.Part<Label>("NumGroup/NumberOrDisText");
        currency = this.Part<Image>("NumGroup/CurrencyImage");
        (picture, blurred) = (this.Part<Image>("ContentImage"), this.Part<Image>("ContentImage_vague"));
        this.Follow(() =>
        {
            // What a turning wheel brings was decided when it set off.
            if (UISpinController.Shown is { IsSpinning: false })
                ShowActivityCells();
        });
    }

    public void SetData(ReelElement prize, int index)
    {
        (RewardType, SlotIndex) = (prize.Kind, index);
        var look = looks.GetValueOrDefault(RewardType) ?? looks[SpinRewardType.Coins];
        value.Style = look.TextStyle;
        if (look.Word is null)
            value.Text = Utils.FormatNumber(Module.SpinBet * prize.ItemCount);
        else
            value.Key = look.Word;

        hasPicture = look.Picture is not null;
        currency.Node.Active = !hasPicture;
        if (hasPicture)
            (picture.Sprite, blurred.Sprite) = (Find(look.Picture!), Find(look.Picture + "_vague"));
        else
            currency.Sprite = Find(RewardType == SpinRewardType.Diamond ? "Spin_Diamond_1" : $"Spin_Coins_{PileOf(prize)}");
        // Guides find a kind of slot by it, wherever the reel has put it.
        picture.Node.Tag = RewardType.ToString();
        Vague(0);
        ShowActivityCells();
        GameMain.App.WorldGuideMgr.TriggerWorldGuide(
            WorldGuideStartActionType.SPIN_ITEM_GUIDE, $"{(int)RewardType}", $"{index}", picture.Node, null);
    }

    public void ChangeContent() => this.Part<Animator>("").Play("Reward_changeBet");
    public void ShowGuideAnimation() => this.Part<Animator>("").Play("Reward_guide");

    /// <summary>Blurs the slot: 0 is sharp, and at 1 only a blurred picture is left, if it has one.</summary>
    public void Vague(float share)
    {
        Fade(value.Node.Parent!, 1 - share);
        Fade(picture.Node, hasPicture ? 1 - share : 0);
        Fade(blurred.Node, hasPicture ? share * 0.75f : 0);

        static void Fade(Node node, float alpha) => (node.Active, node.Alpha) = (alpha > 0, alpha);
    }

    static int PileOf(ReelElement prize)
    {
        var least = Module.GetSpinArray()!.Where(slot => slot.Kind == prize.Kind).Min(static slot => slot.ItemCount);
        return piles.Count(times => prize.ItemCount >= times * least);
    }

    [NotUsed] public void RefreshEasterEggState() => ShowActivityCells();
    [NotUsed] public void RefreshGreenbackState() => ShowActivityCells();

    /// <summary>Marks a slot that also pays an event's currency, and says how many times.</summary>
    void ShowActivityCells()
    {
        var host = this.Part("NumGroup/Cells");
        List<(SpinWidget Cell, int Times)> drops = [];
        foreach (var activity in GameMain.App.SpinMgr.Activities)
            if (activity.SlotCell(SlotIndex) is { } template)
                drops.Add((new(template, static _ => { }), Module.SpinBet * (activity.IsDoubleDrop ? 2 : 1)));
        SpinWidget.Keep(host, drops.Select(static drop => drop.Cell));
        foreach (var (widget, times) in drops)
            if (widget.Under(host) is { } cell)
            {
                cell.Part("ContentGroup/StateGroup").Active = times >= 2;
                cell.Part<Label>("ContentGroup/StateGroup/MultipleState/NumberText").Text = $"x{times}";
            }
    }

    static Sprite? Find(string name) => ResourcesManager.Instance.GetSpriteVariant("UISpinAtlas", name);
}
