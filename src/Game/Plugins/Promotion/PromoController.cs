/*
 * Fills the poster window for one app and passes clicks on its button to PromotionManager.
 */
namespace Quenlo;

/// <summary>A poster for something else, with a button that opens its page.</summary>
public sealed class PromoController : UIWindow
{
    public const string Path = "UICommon/Promo";

    public PromotionManager.PromotionApp? PromotionApp { get; private set; }

    protected override void PrivateAwake()
    {
        CurrentUIType.UIForms_Type = UIFormType.PopUp;
        this.Bind("Promotion/close", Close);
        // Reads the property at the click, because SetData can set it after the buttons are bound.
        this.Bind("Promotion/Play", () => PromotionManager.Instance.TryPlayPormotionApp(PromotionApp));
    }

    public void SetData(PromotionManager.PromotionApp? app)
    {
        PromotionApp = app;
        // Without a picture, image and title stay as they are.
        if (app?.FindPicture() is not { } picture)
            return;
        this.Part<Image>("Promotion/Frame/Image").Sprite = picture;
        this.Part<LocalizeTextLabel>("Promotion/Title/Text").SetText(app.appName.Replace("<", ""));
    }
}
