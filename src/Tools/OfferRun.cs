namespace Dwellory.Tools;

/// <summary>Brings a running game to where its offers show, for tools and tests.</summary>
static class OfferRun
{
    const int AppleCart = 3101670, FirstLevelWithOffers = 15;

    /// <summary>A player past the first hour.</summary>
    /// <param name="withStarterPack">Otherwise its time is over, so that it hides no other offer.</param>
    public static void MakeRegular(bool withStarterPack = false)
    {
        HomeMap.BuildUpTo(AppleCart);
        HomeMap.TakeRewards();
        UserDataMoudule.Instance.PassLevel(1, LevelIds.Of(1, FirstLevelWithOffers));
        if (!withStarterPack)
            UserDataMoudule.Instance.StorageCook.StarterPackBeginTime = new(1);
        EventDispatcher.Instance.DispatchEvent(new ActivityUpdateEvent());
        GameRun.Play(3);
    }

    /// <summary>Plays until the resources of the running special sale are here.</summary>
    public static void WaitForSale() => GameRun.PlayUntil(static () => SaleModel.Instance.OpenSales.Any(), "No special sale opens");
}
