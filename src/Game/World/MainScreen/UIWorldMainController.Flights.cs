using System.Numerics;
using static Dwellory.Tables.ConstDefine;

namespace Dwellory;

/// <summary>Rewards fly to their counters. They are in the save by then: a flight only shows what has happened.</summary>
public sealed partial class UIWorldMainController
{
    const float FlightSeconds = 1;
    const int MostCandies = 4;

    /// <summary>What is heard when a counter gets something. Diamonds ring one by one.</summary>
    static readonly Dictionary<int, string> landingSounds = new()
    {
        [RESOURCE_BUILDING_COIN_ID] = "sfx_add_coin",
        [RESOURCE_FRIEND_COIN_ID] = "sfx_add_apple",
    };

    static EffectManager Effects => EffectManager.Instance;

    /// <summary>The store lies over the main screen and has counters of its own.</summary>
    static StoreUIController? OpenStore => UIManager.Instance.GetOpenWindow<StoreUIController>();

    /// <summary>Flies a reward to its counter and then calls back. For one without a counter it calls back at once.</summary>
    public void AotoPlayFlyAddRewardAnimation(int rewardId, int count, Vector3 startPosition, Action? cb)
    {
        Action<int, Vector3, Action?> flight = rewardId switch
        {
            RESOURCE_CANDY_ID => PlayAddCandyAnimation,
            >= RESOURCE_ULTRA_COOKER_ID and <= RESOURCE_AUTO_SERVE_ID => (n, from, then) => PlayAddBoostAnimation(rewardId, n, from, then),
            RESOURCE_GEM_ID => PlayAddDiamondAnimation,
            RESOURCE_SPIN_ENERGY_ID => PlayAddEnergyAnimation,
            RESOURCE_BUILDING_COIN_ID => PlayAddBuildingCoinAnimation,
            RESOURCE_FRIEND_COIN_ID => (n, from, then) => PlayAddFriendCoinAnimation(n, from, then, null),
            _ => (_, _, then) => Land(rewardId, null, then),
        };
        Effects.TakeOff(rewardId, count);
        flight(count, startPosition, cb);
    }

    public void PlayAddBuildingCoinAnimation(int count, Vector3 startPosition, Action? cb) =>
        Effects.FlyCoin(startPosition.AsVector2(), PlaceOf(coinRoot), FlightSeconds, () => Land(RESOURCE_BUILDING_COIN_ID, coinRoot, cb));

    public void PlayAddDiamondAnimation(int count, Vector3 startPosition, Action? cb)
    {
        var counter = OpenStore?.DiamondImageNode ?? DiamondImage.Node;
        Effects.FlyDiamonds(startPosition.AsVector2(), PlaceOf(counter), FlightSeconds, count, () => Land(RESOURCE_GEM_ID, counter, cb));
    }

    /// <param name="nameList">The sprites that fly, in turn; plain apples without any.</param>
    public void PlayAddFriendCoinAnimation(int count, Vector3 startPosition, Action? cb, IReadOnlyList<string>? nameList) =>
        Effects.FlyFriendCoinCollect(count, nameList, startPosition.AsVector2(), PlaceOf(friendCoinRoot), FlightSeconds, () =>
            Land(RESOURCE_FRIEND_COIN_ID, friendCoinRoot, () => Tween.Later(0.8f, cb, ignoreTimeScale: true)));

    public void PlayAddEnergyAnimation(int count, Vector3 startPosition, Action? cb)
    {
        var inStore = OpenStore?.SpinEnergyImageNode;
        var pieces = Math.Clamp(count / 2, 3, 5);
        Effects.FlySpineEnergys(startPosition.AsVector2(), PlaceOf(inStore ?? spinButton.Node), FlightSeconds, pieces, () =>
        {
            if (inStore is null && IsAlive)
                CheerSpinButton();
            Land(RESOURCE_SPIN_ENERGY_ID, inStore, cb);
        });
    }

    public void PlayAddBoostAnimation(int boostType, int count, Vector3 startPosition, Action? cb) => Effects.FlySprite(
        Icons.OfResource(boostType), startPosition.AsVector2(), PlaceOf(nextLevelButton.Node), 1.2f, () =>
        {
            Effects.Land(boostType);
            cb?.Invoke();
        });

    public void PlayAddCandyAnimation(int count, Vector3 startPosition, Action? cb)
    {
        var bar = UICandyMakerBarController;
        bar.AnimIn();
        Tween.Later(0.2f, Fly, ignoreTimeScale: true);

        void Fly() => Effects.FlyCandyCollect(
            Math.Min(count, MostCandies), startPosition.AsVector2(), bar.TaggetNode.WorldPosition.AsVector2(), 0.8f, Landed);

        void Landed()
        {
            Effects.Land(RESOURCE_CANDY_ID);
            if (IsAlive)
                bar.StartAnim();
            cb?.Invoke();
        }
    }

    /// <summary>Flies in the spin energy that the last level has won, and then announces the level's result.</summary>
    public void FlyLastLevelSpineEnergy()
    {
        var last = GameStaticMemberManager.Instance;
        var won = last.LastLevelSpinReward;
        if (won < 1)
        {
            AnnounceResult();
            return;
        }
        last.LastLevelSpinReward = 0;
        DebugUtil.Log("{0} spin energy begins to fly.", won / 10);
        var stories = GameMain.App.StoryMgr;
        stories.AddStoryOccupy();
        UIRoot.Instance.Run(async () =>
        {
            // Nobody would see it behind the curtains.
            await Wait.Until(static () => !UIRoot.Instance.IsShowingCookingLoading());
            await Wait.Frame;
            // It would hover over the text of a window that greets the player.
            if (UIManager.Instance.IsExistWindowExceptMainUI())
                Landed();
            else
                PlayAddEnergyAnimation(won / 10, Vector3.Zero, Landed);
        });

        void Landed()
        {
            stories.SubStoryOccupy();
            AnnounceResult();
        }

        void AnnounceResult()
        {
            if (last.LastLevelId < 1)
                return;
            DebugUtil.Log($"Sending LevelResultEvent:{Time.Now}");
            EventDispatcher.Instance.DispatchEvent(new LevelResultEvent(last.LastLevelId, last.LastSuccessed));
            last.LastLevelId = 0;
        }
    }

    /// <summary>The end of each flight: the counter jumps and shows what the player has now.</summary>
    static void Land(int resourceId, Node? counter, Action? cb)
    {
        if (counter is { IsDestroyed: false, ActiveInTree: true })
        {
            counter.GetAbove<Animator>()?.Trigger("DiamondNum_Change");
            if (landingSounds.TryGetValue(resourceId, out var sound))
                AudioManager.PlaySound(sound);
        }
        Effects.Land(resourceId);
        EventDispatcher.Instance.DispatchEvent(new CurrencyChangeEvent(resourceId, Player.GetResourceAmount(resourceId), 0));
        cb?.Invoke();
    }

    /// <summary>Where a flight must end: a part that is still sliding in will have come to rest by then.</summary>
    Vector2 PlaceOf(Node target)
    {
        var place = target.WorldPosition.AsVector2();
        if (currentMode == BuildUIMode.Normal && target.IsUnder(Node))
            for (var part = target; part != Node; part = part.Parent!)
                place -= part.Pose.Shift / Screen.UnitsPerWorld;
        return place;
    }

    void CheerSpinButton()
    {
        spinButton.Node.Get<Animator>()?.Trigger("SpinButton_Get");
        foreach (var sparks in spinButton.Node.GetAllInTree<Particles>())
        {
            sparks.Node.Active = true;
            // Left active, they would burst again whenever the screen shows.
            Tween.Later(1, () => sparks.Node.Active = false);
        }
    }
}
