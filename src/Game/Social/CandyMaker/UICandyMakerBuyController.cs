namespace Dwellory;

/// <summary>There is nothing to collect: offers the next batch at once, or says that the player's jar is full.</summary>
public sealed class UICandyMakerBuyController : UIWindow
{
    public const string Path = "UICandyMaker/UICandyMakerBuy";

    const string Board = "UICandyMakerBuy/BgImage/";

    Button buy = null!, ok = null!;

    /// <summary>Nobody pays for a batch that is done, also before it lies in the maker.</summary>
    protected override bool IsDue => ok.Node.Active || JobModule.Instance.GetJob(JobType.Candy)?.IsRuning() == true;

    static int Price => Config.Common.GlobalConfig.CandyCoolDownPrice;

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        buy = this.Bind(Board + "BottomGroup/BuyButton", OnBtnBuy, static () => CandyMakerModule.Instance.NoNeedOfBatch);
        ok = this.Bind(Board + "BottomGroup/ConfirmButton", Close);
        this.Bind(Board + "TopGroup/CloseGroup/CloseButton", Close);
        this.Follow(ShowBatch);
    }

    public void UpdateContent(bool full)
    {
        this.Part(Board + "MiddleGroup/FullNoticeGroup").Active = ok.Node.Active = full;
        this.Part(Board + "MiddleGroup/TimerGroup").Active = buy.Node.Active = !full;
        buy.Part<LocalizeTextLabel>("NumberText").SetText(Price);
    }

    void ShowBatch()
    {
        var maker = CandyMakerModule.Instance;
        var picture = this.Part<Image>(Board + "MiddleGroup/CandyMakerGroup");
        picture.Sprite = ResourcesManager.Instance.GetSpriteVariant("UICandyMakerAtlas", $"CandyMaker_{maker.Level}");
        // After an upgrade more than one batch waits.
        picture.Part<LocalizeTextLabel>("CandyGroup/NumberText")
            .SetText(Math.Max(maker.CurrentCandyMakerNum, maker.GetCurrentLevelProduce()));
        this.Part<LocalizeTextLabel>(Board + "MiddleGroup/TimerGroup/TimerText").SetText(UICandyMakerNoticeController.Countdown);
    }

    [NotUsed] public void JobUpdate(BaseEvent? evt) => ShowBatch();

    /// <summary>The next batch is done: there is nothing to buy.</summary>
    [NotUsed]
    public void JobComplete(JobCompleteEvent completed)
    {
        if (completed.Job.JobType == JobType.Candy)
            Close();
    }

    void OnBtnBuy()
    {
        if (!UICandyMakerController.Pay(Price, new(ItemChangeReason.BuyBoost)))
            return;
        CandyMakerModule.Instance.InstantBuy();
        Close();
    }
}
