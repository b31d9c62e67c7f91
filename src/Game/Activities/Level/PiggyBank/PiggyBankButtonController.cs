namespace Dwellory;

/// <summary>The bank on the main screen. It counts up to what the last levels have dropped.</summary>
public sealed class PiggyBankButtonController : EntryButton
{
    public const string Template = "UI/UIPiggyBank/PiggyBankButton";

    /// <summary>The least that a bar shows of a bank that is not empty.</summary>
    public const float LeastBar = 0.07f;

    public const float CountSeconds = 1;

    Tween? counting;
    float NowValue;

    static PiggyBankActivityModel Model => PiggyBankActivityModel.Instance;

    protected override bool IsDue => Model.IsShown();
    protected override string Caption => $"{Utils.FormatNumber((int)NowValue)}/{Utils.FormatNumber(Model.Bank.RewardUp)}";
    protected override bool HasNews => Model.GetRewardDiamondNumber() >= Model.Bank.RewardUp;

    public void ReloadFromData()
    {
        if (!IsDue || counting is { IsDone: false })
            return;
        Count(Model.GetOneData().LastDiamondData);
        StartAnim();
    }

    /// <summary>Counts up to what the bank holds, if it has shown less.</summary>
    public void StartAnim()
    {
        if (!IsDue || Model.GetOneData().LastDiamondData is var from && from >= Model.Held)
            return;
        counting?.Kill();
        Model.GetOneData().LastDiamondData = Model.Held;
        counting = Tween.Number(from, Model.Held, CountSeconds, Count, Node).With(Ease.Linear);
    }

    /// <summary>Shows or hides the button, and tells which.</summary>
    [NotUsed]
    public bool SetRootNodeActive()
    {
        Refresh();
        return Node.Active;
    }

    public override void Refresh()
    {
        base.Refresh();
        if (!Node.Active)
            return;
        (this.Part("Root/FullState").Active, this.Part("Root/NormalState").Active) = (HasNews, !HasNews);
        this.Part<Slider>("Root/ProgressBar").Value =
            NowValue > 0 ? Math.Max(LeastBar, NowValue / Math.Max(1, Model.Bank.RewardUp)) : 0;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        this.Follow(ReloadFromData);
    }

    protected override void OnStarted()
    {
        if (Model.IsActivityOpened())
            Model.SendBI(OpsEventAction.ShowIcon, "lobby");
    }

    protected override void OnClicked() => PiggyBankMainUIController.Open(isAuto: false);

    void Count(float value)
    {
        NowValue = value;
        Refresh();
    }
}
