/*
 * Runs a steal from the arrival at the target's home to the reward panel. Opening the window
 * starts the camera's glide and the cat's entrance, after which the map takes touches and the
 * arrow shows. A StealEvent then either offers another try or a way out, or plays one of three
 * endings and opens the panel. The amounts come from StealModule, which fills them before it sends
 * the event. The cat and the apples are pooled objects that this window must give back, except for
 * apples that have flown off.
 */
using System.Numerics;

namespace Dwellory;

/// <summary>What lies over the target's home: who lives there, other targets, and the cat that does the stealing.</summary>
public sealed class UIStealController : UIWindow
{
    public const string Path = "UISteal/UISteal";

    const string Counter = "GetFriendshipGroup/GetFriendship";
    const float JUMP_TIME = 1, STEAL_TIME = 1.5f, FLY_APPLE_TIME = 1.5f; // seconds

    /// <summary>
    /// Holds apples that have dropped but not yet flown. PickupApples takes each one out as it
    /// leaves, so closing the window doesn't return it a second time.
    /// </summary>
    readonly List<Node> apples = [];
    UIStealCatAnimationController? cat;
    Button revengeButton = null!;

    static StealModule Module => StealModule.Instance;
    static DecorationBuildingPoint? Tree => FriendTreeModule.Instance.FriendTree;

    protected override void PrivateAwake()
    {
        revengeButton = this.Bind("StealInformationGroup/RevengeGroup/RevengeButton",
            static () => UIManager.Instance.OpenWindow<UIStealRevengeListController>());
        this.Bind("StealInformationGroup/FriendGroup/FriendButton", static () => GameNetConnection.Instance.RequestStealFriends(
            static () => UIManager.Instance.OpenWindow<UIStealFriendsListController>(), waitLoading: true));
        this.ListenWhileShown<StealEvent>(StealCallBack);
        GuestWorld.FitTablet(this, "TopGroup/TargetPlayerInformationGroup", "StealInformationGroup");
    }

    protected override void OnOpenWindow(object[] objs)
    {
        ShowChoices(true);
        revengeButton.Node.Parent!.Active = !Module.m_IsRevenge;
        this.Part("GetFriendshipGroup").Active = false;
        this.Part<UITargetPlayerInfomationController>("TopGroup/TargetPlayerInformationGroup").SetData(
            Module.m_StealPlayerInfo, Module.m_BetPlayerInfoList);
        OnFocusClicked();
        Run(CoCatAppear);
    }

    protected override void OnCloseWindow(bool destroy)
    {
        // The flows end first, or one still running could add an apple or use the cat after both
        // were given back.
        EndFlows();
        RecycleResources();
        // Each result is added to the total, so it must be back at zero before the next steal. The
        // reward panel reads the same total, so this window must not close before that panel has
        // opened.
        Module.ClearData();
    }

    void RecycleResources()
    {
        foreach (var apple in apples)
            SceneObjectPoolManager.Return(apple);
        apples.Clear();
        SceneObjectPoolManager.Return(cat?.Node);
        cat = null;
    }

    /// <summary>
    /// Glides to the tree. A young one is seen from nearer than the map lets the player go, or the cat would hide it.
    /// </summary>
    public void OnFocusClicked()
    {
        const float ShownHeight = 2.6f, Nearest = 0.52f; // world units at scale 1; camera scale
        if (GuestWorld.Map.CurrentWorld?.PinchMap is not { } camera || Tree is not { SceneObject: { } foot } tree)
            return;
        var height = UIStealCatAnimationController.HeightOf(tree);
        // Aims at 60% of the tree's height: for a tree 2 units high, 1.2 above its foot.
        var (from, to) = (GuestWorld.Map.GetCamera().Node.WorldPosition, foot.WorldPosition + Vector3.UnitY * height * 0.6f);
        // A height of 2 gives 2 / 2.6 = 0.77; one of 0.7 would give 0.27 and is held at 0.52; from
        // 2.6 upwards it stays 1.
        var (far, near) = (camera.CurrentCameraScale, Math.Clamp(height / ShownHeight, Nearest, 1));
        Tween.Number(0, 1, 0.7f, share =>
            camera.FocusTargetPosition(Vector3.Lerp(from, to, share), float.Lerp(far, near, share), false), Node)
            .With(Ease.SineInOut);
    }

    void ShowChoices(bool areShown) => this.Part("StealInformationGroup").Active = this.Part("Hint").Active = areShown;

    async Task CoCatAppear()
    {
        // Waits out the camera's glide, which also takes 0.7 seconds.
        await Wait.Seconds(0.7f);
        // If nothing is spawned, cat stays null and its later calls are skipped, so the steal can
        // still be played to its end.
        cat = GameMain.App.ObjectPoolMgr.SpawnSceneObject("UI/UISteal/UI_Steal_Cat", this.Part("Stage"))
            ?.GetOrAdd<UIStealCatAnimationController>();
        cat?.PlayAppearAni(Tree);
        await Wait.Seconds(1);
        GuestWorld.Map.ResumeTouch();
        StealManager.ShowArrow(true);
    }

    public void StealCallBack(StealEvent steal)
    {
        // The choices stay up after an error. RequestSteal has hidden the arrow, and the dialog's
        // retry button only brings it back: the next tap on the tree sends the request.
        if (steal.IsError)
        {
            TipNetworkError();
            return;
        }
        ShowChoices(false);
        Run(async () =>
        {
            // The shield comes first, since a blocked steal may have a count of 0 as well. The
            // count is that of the target alone, without the bet players.
            await (steal.IsDefended ? PlayCatDefendAnim() : Module.m_StealCount == 0 ? PlayCatGetNoneAnim() : PlayCatGetAppleAnim());
            ShowStealResultPanel();
        });
    }

    static void TipNetworkError() => Questions.Tell(new NoticeUIData
    {
        DescString = LocalizationManager.Instance.GetLocalizedString(SpinNotices.ServerError),
        HasCloseButton = false,
        OKButtonText = LocalizationManager.Instance.GetLocalizedString("&key.UI_button_retry_text"),
        OKCallback = static () => StealManager.ShowArrow(true),
        HasCancelButton = true,
        CancelButtonText = LocalizationManager.Instance.GetLocalizedString("&key.UI_button_exit"),
        CancelCallback = static () => GameMain.App.StealMgr.PutOff(),
    });

    async Task PlayCatDefendAnim()
    {
        cat?.PlayDefendAni();
        AudioManager.PlaySound("sfx_steal_blocked");
        await Wait.Seconds(3);
    }

    async Task PlayCatGetNoneAnim()
    {
        await JumpIntoTree();
        await Wait.Seconds(STEAL_TIME);
        Tree?.PlayFriendTreeNormalAnimation();
    }

    async Task PlayCatGetAppleAnim()
    {
        var held = UserDataMoudule.Instance.FriendCoin;
        await JumpIntoTree();
        // Gives 3 or 4 apples, as the upper bound is excluded, whatever the amount stolen. They
        // share 1.5 seconds, so the gap is 0.5 or 0.375.
        var count = Stage.Random.Next(3, 5);
        var gap = FLY_APPLE_TIME / count;
        for (var i = 0; i < count; i++)
        {
            await Wait.Seconds(gap);
            DropOneApple(i, gap);
        }
        // Shows how full the tree is left: with 40 apples, 10 stolen and a limit of 60 it is 0.5.
        // More than the limit counts as full, and a limit of 0 gives 0 instead of a division by
        // zero.
        var limit = FriendTreeModule.Instance.GetBuildingLevelConfig(Module.m_StealFriendTreeLv).Limit;
        Tree?.RefreshFriendTree(
            limit == 0 ? 0 : Math.Min(1, (Module.m_StealFriendTreeAppleAmount - Module.m_StealCount) / (float)limit));
        // The last apple falls for one gap, so this lets it land before the pickup starts.
        await Wait.Seconds(gap);
        Tree?.PlayFriendTreeNormalAnimation();
        // The coins held include the steal already, so the counter starts lower: with 130 held and
        // 30 stolen it runs from 100 to 130. The pickup runs beside the wait below; the last of
        // four apples leaves after 1.1 seconds and flies for 0.5, well within 2.3.
        _ = Run(() => PickupApples(held - Module.m_TotalStealCount, held));
        await Wait.Seconds(2.3f);
    }

    async Task JumpIntoTree()
    {
        cat?.PlayJumpAni(superEffect: Tree?.FriendTreeIconList.Count > 1);
        AudioManager.PlaySound("sfx_steal_get_apple");
        // The tree shakes only when the jump's time is over, as if the cat had landed in it.
        await Wait.Seconds(JUMP_TIME);
        Tree?.PlayFriendTreeStealShakeAnimation();
    }

    void DropOneApple(int index, float seconds)
    {
        if (GameMain.App.ObjectPoolMgr.SpawnSceneObject("UI/UIEffect/Friendship", this.Part("Stage")) is not { } apple)
            return;
        var icons = Tree?.FriendTreeIconList ?? ["Common_Currency_Friendship"];
        // Each apple has its own strip 70 wide: the first falls between -100 and -31, the second
        // between -30 and 39, so they don't start at the same place.
        apple.Move(70 * index - 100 + Stage.Random.Next(70), 20);
        apple.GetOrAdd<UIStealFlyAppleController>().Drop(seconds, icons[Stage.Random.Next(icons.Count)]);
        apples.Add(apple);
    }

    async Task PickupApples(int before, int after)
    {
        var number = this.Part<LocalizeTextLabel>(Counter + "/RewardCell/RewardText");
        number.SetText(before);
        this.Part("GetFriendshipGroup").Active = true;
        await Wait.Seconds(0.5f);
        _ = Run(async () =>
        {
            await Wait.Seconds(0.5f);
            await number.Count(before, after, 1);
        });
        var basket = this.Part(Counter + "/RewardCell/Icon").WorldPosition.AsVector2();
        while (apples.Count > 0)
        {
            apples[0].Get<UIStealFlyAppleController>()!.Fly(basket);
            apples.RemoveAt(0);
            await Wait.Seconds(0.2f);
        }
    }

    // The cat sits on the panel from now on.
    void ShowStealResultPanel()
    {
        // The counter is shown only by the ending with apples; the other two have nothing to fade
        // out.
        if (this.Part("GetFriendshipGroup").Active)
            this.Part<Animator>(Counter).Play("UIStealGetFriendship_Disappear");
        cat?.Node.Active = false;
        UIManager.Instance.OpenWindow<UIStealRewardPanelController>();
    }
}

/// <summary>The cat at the target's tree. Its origin is the tree's foot.</summary>
public sealed class UIStealCatAnimationController : FollowTargetBase
{
    /// <summary>The height of the tree for which the clips are made, in world units.</summary>
    const float UsualTree = 2;

    /// <summary>
    /// Measures from foot to tip, but at least 0.7. If either is missing the difference is null and
    /// the usual 2 is taken.
    /// </summary>
    public static float HeightOf(DecorationBuildingPoint tree) =>
        Math.Max(0.7f, (tree.TipTransform?.WorldPosition.Y - tree.SceneObject?.WorldPosition.Y) ?? UsualTree);

    public void PlayAppearAni(DecorationBuildingPoint? tree)
    {
        if (tree?.SceneObject is { } foot)
        {
            FollowTarget(Node, foot);
            // Fits the cat to the tree: one 3 units high gives 1.5.
            _baseScale = HeightOf(tree) / UsualTree;
        }
        Play("Cat_appear");
    }

    public void PlayJumpAni(bool superEffect) => Play(superEffect ? "Cat_jump_2" : "Cat_jump");
    public void PlayDefendAni() => Play("Cat_hit");

    void Play(string clip)
    {
        foreach (var figure in Node.GetAllInTree<Figure>())
            figure.Restart(figure.StartLoops);
        this.Part<Animator>("").Play(clip);
    }
}

/// <summary>An apple that falls off the tree and then flies into the counter.</summary>
public sealed class UIStealFlyAppleController : Component
{
    const string Trail = "Particle System";
    const float FlyTime = 0.5f;

    public void Drop(float seconds, string icon)
    {
        // A flight of its last use would take it back at once.
        if (Node.Get<EffectFly>() is { } flight)
            Node.Remove(flight);
        this.Part<Image>("EnergyImage").Sprite = ResourcesManager.Instance.GetSpriteVariant("CommonIconsAtlas", icon);
        Node.MoveTo(new Vector2(Node.Position.X, Stage.Random.Next(-200, -160)), seconds).With(Ease.BounceOut);
    }

    public void Fly(Vector2 to)
    {
        // Leaves the window's stage for the effect root before the flight, whose start and end are
        // both world positions.
        Node.SetParent(EffectManager.Instance.EffectRoot);
        this.Part(Trail).Active = true;
        EffectManager.Instance.FlyStealApple(Node, Node.WorldPosition.AsVector2(), to, FlyTime);
        Node.Get<EffectFly>()!.ArrivalSound = "sfx_add_apple";
    }

    // The same objects fly as plain friend coins.
    protected override void OnDisabled()
    {
        // Stops a fall still under way, or it would go on moving the object in its next use.
        Tween.KillAll(Node);
        if (Node.IsDestroyed)
            return;
        this.Part(Trail).Active = false;
        this.Part<Image>("EnergyImage").Source = "CommonIconsAtlas#Common_Currency_Friendship";
        // DropOneApple adds the component anew when the object serves as an apple again.
        Node.Remove(this);
    }
}
