/*
 * Sets what the player holds of each currency against the number and total price of the looks it
 * can still buy, and adds the event pieces that are missing, all in one line of text.
 */
using static Dwellory.Tables.ConstDefine;

namespace Dwellory.Tools;

/// <summary>What a player has, and what the hill still offers for it.</summary>
static class Purse
{
    static readonly (string Name, int Resource)[] purses =
    [
        ("coins", RESOURCE_BUILDING_COIN_ID), ("apples", RESOURCE_FRIEND_COIN_ID), ("diamonds", RESOURCE_GEM_ID),
        ("candies", RESOURCE_CANDY_ID),
    ];

    public static string Describe()
    {
        // Grouped by the resource that pays for them. A lookup answers an unknown key with an
        // empty sequence, so a currency with nothing left to buy needs no check and is shown by
        // its amount alone.
        var looks = GameMain.App.DecorationMgr.BuildingPoints.Values.SelectMany(static point => point.BuildingDict.Values)
            .Where(static building => building is { IsUnlock: false, IsSold: true, Config.OpenActivityType: 0 })
            .ToLookup(static building => building.Config.OpenResource, static building => building.Config.Price);
        // Prices of 30 in one kind of piece, with 12 held, leave 18 missing.
        var pieces = looks.Where(static look => IsFragment(look.Key)).Select(static look => look.Sum() - Held(look.Key)).ToList();
        return string.Join(", ", purses.Select(purse => looks[purse.Resource].ToList() is { Count: > 0 } prices
            ? $"{Held(purse.Resource)} {purse.Name} for {prices.Count} looks of {prices.Sum()}"
            : $"{Held(purse.Resource)} {purse.Name}").Append($"{pieces.Sum()} pieces of {pieces.Count} looks missing"));

        static int Held(int resource) => UserDataMoudule.Instance.GetResourceAmount(resource);
    }
}
