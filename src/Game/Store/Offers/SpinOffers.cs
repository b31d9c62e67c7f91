/*
 * Decides which offers stand beside the wheel and which windows can open for a player short of
 * spin energy. OfferButtons follows the events that run when it is read, and Open leads from a
 * button to its window. OfferNewYearBundle and OfferPack tell by their result whether a window has
 * opened; on false, onClose was not handed on and won't run.
 */
namespace Dwellory;

/// <summary>The offers around the wheel: their buttons, and those that a player without spin energy meets.</summary>
public sealed class SpinOffers : SpinActivity
{
    const int SpinEnergyPackId = 14;

    static bool IsGiftRunning => SalePackModel.Instance.IsRunning(SalePackModel.ActivityType.SpinSpecialGift);

    public override IEnumerable<SpinWidget> OfferButtons
    {
        // The conditions are asked while the caller walks the sequence, not when it takes the
        // property.
        get
        {
            if (NewYearBundleModel.Instance.IsActivityOpened())
                yield return new(NewYearBuyButtonController.Template, static node => node.Add<NewYearBuyButtonController>());
            if (DoubleFlowerActivityModel.Instance.IsActivityOpened())
                yield return new(
                    UIDoubleFlowerActivityEntryController.Template, static node => node.Add<UIDoubleFlowerActivityEntryController>());
            if (IsGiftRunning)
                yield return new(UISpinSpecialGiftEntry.Template, static node => node.Add<UISpinSpecialGiftEntry>());
        }
    }

    /// <summary>Opens the window behind a button, unless the wheel is busy.</summary>
    public static T? Open<T>() where T : OfferWindow =>
        SpinModule.Instance.m_IsAutoSpinState || UISpinController.Shown is { IsSpinning: true } or { CanCloseSpin: false }
            ? null
            : UIManager.Instance.OpenWindow<T>();

    public static bool OfferNewYearBundle(Action onClose)
    {
        var window = NewYearBundleModel.Instance.IsActivityOpened()
            ? UIManager.Instance.OpenWindow<UINewYearBuyEnergyController>()
            : null;
        window?.CloseCallback += onClose;
        return window is not null;
    }

    public static bool OfferPack(Action onClose)
    {
        // The pack gives way while the special gift runs, and a missing shop row means no offer.
        if (IsGiftRunning || Config.Common.GetShopConfig(SpinEnergyPackId) is not { } pack)
            return false;
        var window = UIManager.Instance.OpenWindow<UICommonNoticeBuyPropsController>();
        window?.SetData(pack, onClose);
        return window is not null;
    }
}
