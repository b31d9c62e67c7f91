namespace Dwellory;

/// <summary>The test store's question: this product, at this price, for no money.</summary>
public sealed class PurchaseSheet : Sheet
{
    public const string Template = "UI/UIStore/PurchaseSheet";

    /// <summary>Exactly one of the two is called. False: the sheet could not open, and neither is.</summary>
    public static bool Ask(StoreProduct product, Action taken, Action cancelled)
    {
        if (Open<PurchaseSheet>(Template) is not { } sheet)
            return false;
        sheet.Part<LocalizeTextLabel>("Sheet/Product/Name").SetText(product.LocalizedTitle);
        sheet.Part<LocalizeTextLabel>("Sheet/Product/Price").SetText(product.LocalizedPriceString);
        if (StoreUIModel.FindRow(product.Id) is { } row)
            sheet.Part<Image>("Sheet/Product/Picture").Sprite = StoreUIModel.GetPicture(row.Icon);
        sheet.Answer("Sheet/Buttons/TakeButton", taken);
        sheet.Decline("Sheet/Buttons/CancelButton", cancelled);
        return true;
    }
}
