/*
 * Changes the tree and apple counts in the player's purse and answers with the resulting bag.
 * Apples wait in TreeCoins until Pick pays them out, while Spend draws on FriendCoins. RemainTime
 * is asked of Economy only after the change, since it depends on the tree's level and on how many
 * apples hang there.
 */
using Dwellory.Tables;
using TorvikSDK.Network.API.Protocol;

namespace Dwellory.Server;

/// <summary>The apple tree: waking it, picking, raising its level, and spending apples.</summary>
sealed class TreeRequests(Economy economy, GameTables tables)
{
    public void AddTo(Dispatcher dispatcher)
    {
        dispatcher.Answer<CUnlockFriendTree, SUnlockFriendTree>(Wake);
        dispatcher.Answer<CFriendTokenTreeAdd, SFriendTokenTreeAdd>(Pick);
        dispatcher.Answer<CFriendTreeUpgrade, SFriendTreeUpgrade>(Raise);
        dispatcher.Answer<CUseFriendToken, SUseFriendToken>(Spend);
    }

    /// <summary>The tree wakes full of apples, and the player picks them at once.</summary>
    SUnlockFriendTree Wake(Player player, CUnlockFriendTree request)
    {
        var purse = player.State.Purse;
        // Waking a tree that is already awake pays nothing and still gets a normal answer.
        if (!purse.HasTree)
        {
            purse.HasTree = true;
            purse.PayCoins((ulong)Math.Max(0, tables.Common.GlobalConfig.InitialFriendTreeCoin));
        }
        return new SUnlockFriendTree { RemainTime = (uint)economy.TreeRemaining(player.State), Bag = purse.ToBag() };
    }

    SFriendTokenTreeAdd Pick(Player player, CFriendTokenTreeAdd request)
    {
        var purse = player.State.Purse;
        // Pays first and empties after, or the count would be lost. An empty tree pays 0.
        purse.PayCoins(purse.TreeCoins);
        purse.TreeCoins = 0;
        return new SFriendTokenTreeAdd { RemainTime = economy.TreeRemaining(player.State), Bag = purse.ToBag() };
    }

    /// <summary>The client pays the fertilizer.</summary>
    SFriendTreeUpgrade Raise(Player player, CFriendTreeUpgrade request)
    {
        var purse = player.State.Purse;
        if (purse.TreeLevel >= economy.TopTreeLevel)
            throw new RequestRefused(ErrorCode.DwelloryMaxLevelError, "the tree can't grow higher");
        // The new level picks the table row from which the time below is worked out.
        purse.TreeLevel++;
        return new SFriendTreeUpgrade { RemainTime = economy.TreeRemaining(player.State), Bag = purse.ToBag() };
    }

    static SUseFriendToken Spend(Player player, CUseFriendToken request)
    {
        var purse = player.State.Purse;
        // Holding 5 and asking for 8 is refused before anything is taken, so the count can't drop
        // below zero.
        if (request.Count == 0 || purse.FriendCoins < request.Count)
            throw new RequestRefused(ErrorCode.DwelloryNotEnoughError, "not enough apples");
        purse.FriendCoins -= request.Count;
        return new SUseFriendToken { Bag = purse.ToBag() };
    }
}
