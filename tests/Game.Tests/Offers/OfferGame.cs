using Dwellory.Tools;
using Game.Tests.App;

namespace Game.Tests.Offers;

/// <summary>The game of a player who meets offers and buys them by real taps.</summary>
public abstract class OfferGame : HomeGame
{
    protected static UserDataMoudule Player => UserDataMoudule.Instance;

    protected static OfferWindow? Shown => Habits.TopWindow as OfferWindow;

    /// <summary>Comes home some days later and closes whatever greets the player.</summary>
    protected void WaitDays(double days)
    {
        StorageManager.Instance.SaveToLocal();
        ComeBack(TimeSpan.FromDays(days));
        GameRun.PlayUntil(static () => !UIRoot.Instance.mUILoadingRoot.Active);
        PlaySeconds(1);
        CloseAll();
    }

    protected static void CloseAll()
    {
        foreach (var window in Habits.OpenWindows.Where(static window => window is not UIWorldMainController).ToList())
            window.Close();
        PlaySeconds(0.5f);
    }

    /// <summary>Opens the wheel with no spin energy left.</summary>
    protected static void OpenDryWheel()
    {
        if (UISpinController.Shown is null)
            WheelRun.Open();
        GameNetConnection.Instance.RequestDebug(DebugType.AddSpinEnergy, -Player.SpinEnergy);
        GameRun.PlayUntil(static () => Player.SpinEnergy == 0);
    }

    protected static T Expect<T>() where T : UIWindow
    {
        PlaySeconds(0.5f);
        return Assert.IsType<T>(Habits.TopWindow);
    }

    protected static OfferCard Card(int number = 1) => Shown!.Part($"Root/Cards/Card{number}").Get<OfferCard>()!;

    /// <summary>Buys a card of the open offer. Its goods must be these, read so on the card, and arrive exactly once.</summary>
    protected static void Buy(int number, params (int Resource, int Amount, string Text)[] goods)
    {
        var card = Card(number);
        Assert.Equal(
            goods.Select(static line => line.Text),
            card.Part("Room").GetAllInTree<Label>(hidden: false).Select(static label => label.Text)
                .Where(static text => text.Any(char.IsDigit)));
        var price = Config.Common.GetShopConfig(card.Offer!.ShopItemId)!.Price;
        Assert.Equal(StoreUIModel.Dollars(price), card.Part<Label>("BuyButton/PriceText").Text);
        Pays(
            () => StoreRun.Buy($"Card{number}/BuyButton"),
            [.. goods.Where(static line => line.Amount > 0).Select(static line => new Proceeds(line.Resource, line.Amount))]);
    }

    /// <summary>Makes a purchase and confirms its reward window.</summary>
    protected static void Pays(Action purchase, params Proceeds[] lines)
    {
        var bought = lines.ToLookup(static line => line.m_ResourceId, static line => line.m_Amount);
        // What belongs to the server refills meanwhile.
        var all = Config.Common.ResourceConfigs.Select(static row => row.Id).Where(id => bought.Contains(id) || !UserDataMoudule.BelongsToServer(id));
        var (before, count) = (all.ToDictionary(static id => id, Owned), Purchases);
        purchase();
        foreach (var (id, owned) in before)
        {
            // Times run down while the purchase goes on.
            var slack = id is ConstDefine.RESOURCE_INFINITY_ENERGY_ID or ConstDefine.RESOURCE_BUFF_FLOWER_DOUBLE ? 10 : 0;
            Assert.InRange(Owned(id) - owned - bought[id].Sum(), -slack, slack);
        }
        Assert.Equal(count + 1, Purchases);
        Tap(Assert.IsAssignableFrom<CommonGetRewardController>(Habits.TopWindow).Node.Name + "/Button");
        PlaySeconds(1.5f);
    }

    static long Purchases => StorageManager.Instance.GetStorage<StorageCommon>().RevenueCount;

    static int Owned(int resource) => resource switch
    {
        ConstDefine.RESOURCE_INFINITY_ENERGY_ID => EnergyModel.Instance.EnergyUnlimitedLeftTime() / 1000,
        ConstDefine.RESOURCE_BUFF_FLOWER_DOUBLE =>
            (int)BuffModel.Instance.GetBuffRemainingSecondTime(BuffModel.BuffType.Buff_Flower_Double),
        _ => Player.GetResourceAmount(resource),
    };
}
