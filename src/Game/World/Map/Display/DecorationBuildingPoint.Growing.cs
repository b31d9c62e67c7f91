namespace Dwellory;

/// <summary>The points of the friend tree and the candy maker: their modules decide what shows, and they have bubbles.</summary>
public sealed partial class DecorationBuildingPoint
{
    const float UpgradeSeconds = 1.5f;

    static readonly int[] ApplesOfTree = [3, 6, 10];

    GuideArrow? friendTreeArrow;

    public UICandyMakerNoticeController? CandyNotice { get; private set; }
    public UIFriendTreeNoticeController? FriendTreeNotice { get; private set; }

    /// <summary>The icons that fly from the tree: the golden one has its own.</summary>
    public List<string> FriendTreeIconList => CurrentBuilding is null || CurrentBuilding.Id / 100 == Config.DefaultBuilding / 100
        ? ["Common_Currency_Friendship"]
        : [.. Enumerable.Range(1, 4).Select(n => "Common_Currency_Friendship" + n)];

    internal bool IsSpecial => IsUpgrade || IsFriendTreeUpgrade;

    static FriendTreeModule Tree => FriendTreeModule.Instance;
    static CandyMakerModule Candy => CandyMakerModule.Instance;

    bool IsRevealed => IsFriendTreeUpgrade ? Tree.IsUnlock() : !(IsCandy || IsCandyUpgrade) || Candy.EnableShow;

    bool HasBubble => buildIsShow && SceneFsm.IsAtHome;

    /// <summary>The figure of the tree that is seen.</summary>
    Figure? TreeFigure => (previewBuilding ?? CurrentBuilding)?.Figure;

    /// <summary>1 to 3, by the clip in which the tree rests.</summary>
    int TreeSize => TreeFigure?.StartClip switch
    {
        { } clip when clip.Contains("Tree_1") => 1,
        { } clip when clip.Contains("Tree_2") => 2,
        _ => 3,
    };

    public void BindCandy(UICandyMakerNoticeController? candyNotice) => CandyNotice = candyNotice;

    public void BindFriendTree(UIFriendTreeNoticeController? friendTreeNotice, GuideArrow? arrow) =>
        (FriendTreeNotice, friendTreeArrow) = (friendTreeNotice, arrow);

    // New art keeps the bubbles and the arrow that the point has.
    void BindModules()
    {
        if (IsCandy)
        {
            Candy.BindCandy(this);
            BindCandy(CandyNotice ?? MapNodes.SpawnWidget<UICandyMakerNoticeController>(ProducerBubble.Template));
        }
        else if (IsFriendTree)
        {
            Tree.BindFriendTree(this);
            BindFriendTree(
                FriendTreeNotice ?? MapNodes.SpawnWidget<UIFriendTreeNoticeController>(ProducerBubble.Template),
                friendTreeArrow ?? GuideArrow.Create(UIRoot.Instance.mWorldUIRoot));
            friendTreeArrow?.Hide();
        }
        else if (IsCandyUpgrade)
            Candy.BindCandyUpgrade(this);
        else if (IsFriendTreeUpgrade)
            Tree.BindFriendTreeUpgrade(this);
    }

    /// <summary>The building that shows the level which the tree or the candy maker has reached.</summary>
    DecorationBuilding? FindGrown(int chosenId) => FindBuilding(
        (IsCandy || IsCandyUpgrade) && SceneFsm.IsAtHome
            ? Config.DefaultBuilding + Candy.Level - 1
            : AtShownLevel(chosenId));

    void RefreshNotices()
    {
        if (TipTransform is not { } tip)
            return;
        CandyNotice?.FollowTarget(tip);
        FriendTreeNotice?.FollowTarget(tip);
        friendTreeArrow?.FollowTarget(SceneObject!);
        if (HasBubble)
        {
            CandyNotice?.Show();
            FriendTreeNotice?.Show();
        }
        else
        {
            CandyNotice?.Hide();
            FriendTreeNotice?.Hide();
        }
    }

    /// <summary>How many apples are seen on a tree that is so full, from 0 to 1.</summary>
    public int CalculateDisplayApple(float percent) =>
        percent <= 0 ? 0 : Math.Max(1, TreeFigure is null ? 0 : (int)(ApplesOfTree[TreeSize - 1] * MathF.Min(percent, 1)));

    public void RefreshFriendTree(float percent) =>
        TreeFigure?.Skin = CalculateDisplayApple(percent) is > 0 and var apples ? "Apple" + apples : "default";

    public void PlayFriendTreeTabAnimation() => InterruptTree("_click");
    public void PlayFriendTreeStealShakeAnimation() => LoopTree("_steal");
    public void PlayFriendTreeNormalAnimation() => LoopTree("");

    public void PlayFriendTreeUpgradeAnimatin(Action? cb)
    {
        InterruptTree("_upgrade");
        PlayUpgradeEffect("UI/UIWorld/Tree_upgrade_tx_" + TreeSize, TreeFigure is null ? null : CurrentBuilding?.SceneObject, cb);
    }

    public void PlayCandyMakerUpgradeAnimation(Action? cb)
    {
        CurrentBuilding?.PlayTabAnimation();
        PlayUpgradeEffect("UI/UIWorld/Car_upgrade_tx", CurrentBuilding?.SceneObject, cb);
    }

    /// <summary>Points at the tree, or stops doing so.</summary>
    public void RefreshFriendTreeArrow(bool isShow)
    {
        if (!isShow)
        {
            friendTreeArrow?.Hide();
            return;
        }
        friendTreeArrow?.FollowTarget(CurrentBuilding?.CollectTipTransform ?? SceneObject!);
        friendTreeArrow?.ResetPosition();
        friendTreeArrow?.Show();
    }

    static void PlayUpgradeEffect(string path, Node? on, Action? cb)
    {
        if (on is null)
            cb?.Invoke();
        else
            MapNodes.PlayEffect(path, on, UpgradeSeconds, cb);
    }

    /// <summary>Plays one of the tree's clips once, unless it plays already; then the tree rests again.</summary>
    void InterruptTree(string ending)
    {
        if (TreeFigure is not { StartClip: { } rest } tree || tree.Current == rest + ending || !tree.Has(rest + ending))
            return;
        tree.Clear();
        tree.Play(rest + ending, loop: false);
        tree.PlayNext(rest);
    }

    void LoopTree(string ending)
    {
        if (TreeFigure is not { StartClip: { } rest } tree || !tree.Has(rest + ending))
            return;
        tree.Clear();
        tree.Play(rest + ending);
    }
}
