namespace Dwellory.Tools;

/// <summary>Buys in the test store by real taps, for tools and tests.</summary>
static class StoreRun
{
    /// <summary>Taps a price and takes the product. It returns when the purchase has ended; the reward window is still open.</summary>
    public static void Buy(string priceButton)
    {
        GameRun.Tap(priceButton);
        Take();
    }

    /// <summary>Takes the product of a purchase that has been started.</summary>
    public static void Take() => Answer("TakeButton");

    public static void Cancel() => Answer("CancelButton");

    /// <summary>Confirms the common reward window, so that the goods fly home.</summary>
    public static void Collect() => GameRun.Tap("CommonGetReward/Button");

    static void Answer(string button)
    {
        GameRun.Tap("Sheet/Buttons/" + button);
        GameRun.PlayUntil(static () => !SDK.GetInstance().iapManager.isPurchaseInProgress, "The purchase doesn't end");
        GameRun.Play(5); // the bag and the events follow
    }
}
