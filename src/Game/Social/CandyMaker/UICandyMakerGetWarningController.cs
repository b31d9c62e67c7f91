namespace Dwellory;

/// <summary>The batch is larger than the room that is left: take what fits, or leave it for later.</summary>
public sealed class UICandyMakerGetWarningController : UIWindow
{
    public const string Path = "UICandyMaker/UICandyMakerGetWarning";

    const string Board = "UICandyMakerGetWarning/BgImage/";

    static CandyMakerModule Maker => CandyMakerModule.Instance;

    /// <summary>What the player can still take of the batch.</summary>
    static int Fitting => Math.Clamp(Maker.Room, 0, Maker.CurrentCandyMakerNum);

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        this.Bind(Board + "BottomGroup/UpgradeButton", OnBtnOk);
        this.Bind(Board + "TopGroup/CloseGroup/CloseButton", Close);
        this.Follow(() => UpdateContent(Fitting, Maker.CurrentCandyMakerNum - Fitting));
    }

    /// <param name="getNum">What still fits.</param>
    /// <param name="exceed">What would be lost; the window doesn't show it.</param>
    public void UpdateContent(int getNum, int exceed)
    {
        this.Part<LocalizeTextLabel>(Board + "BottomGroup/UpgradeButton/NumberText").SetText(getNum);
        this.Part<LocalizeTextLabel>(Board + "MiddleGroup/DescriptionGroup/AmountGroup/AmountText")
            .SetText($"{UserDataMoudule.Instance.Candy}/{Maker.GetCurrentLevelLimit()}");
    }

    void OnBtnOk()
    {
        if (Fitting > 0)
            Maker.Collect(Fitting);
        Close();
    }
}
