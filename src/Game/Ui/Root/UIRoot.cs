using System.Numerics;

namespace Dwellory;

/// <summary>
/// The top of the interface: it makes windows, hands out drawing orders and owns what lies above all windows. It stays
/// through all scenes.
/// </summary>
public sealed partial class UIRoot : Manager<UIRoot>
{
    const int FirstOrder = 10, FirstFixedOrder = 8000;

    // These have a template of their own for screens that are nearly square.
    static readonly HashSet<string> wideScreenWindows =
        ["UpgradeCookerItem", "UIStealRewardPanel", "UIStory", "UIVisitFriendSettlementPanel", "UIWorldMain"];

    static readonly Lazy<Dictionary<string, Func<UIWindow>>> windowClasses = new(static () =>
        typeof(UIRoot).Assembly.GetTypes()
            .Where(static type => !type.IsAbstract && type.IsSubclassOf(typeof(UIWindow)))
            .ToDictionary(static type => type.Name, static type => (Func<UIWindow>)(() => (UIWindow)Activator.CreateInstance(type)!)));

    /// <summary>The parent of all windows.</summary>
    public Node mRoot { get; private set; } = null!;

    /// <summary>The parent of what hovers over the home map: signs, bubbles, rewards.</summary>
    public Node mWorldUIRoot { get; private set; } = null!;

    /// <summary>The parent of guide masks and arrows.</summary>
    public Node mGuideRoot { get; private set; } = null!;

    /// <summary>The parent of the loading screens.</summary>
    public Node mUILoadingRoot { get; private set; } = null!;

    /// <summary>The parent of icons that fly over the windows.</summary>
    public Node EffectRoot { get; private set; } = null!;

    public Camera mUICamera { get; private set; } = null!;

    /// <summary>The order in which the next window shown will be drawn.</summary>
    public int CanvasOrder { get; private set; } = FirstOrder;

    [NotUsed] public float ScreenWidth => canvas.WithRect().Width;
    [NotUsed] public float ScreenHeight => canvas.WithRect().Height;

    Node canvas = null!;

    /// <summary>Builds the interface under an object that stays through all scenes.</summary>
    public static UIRoot Create(Node parent) => parent.AddChild("UIRoot").Add<UIRoot>();

    // From the lowest to the highest. Windows have running orders; what must lie above them has a fixed one.
    protected override void OnCreated()
    {
        mUICamera = Node.AddChild("UICamera").Add<Camera>();
        mUICamera.Order = 1;
        canvas = Node.AddChild("Canvas");
        canvas.WithRect().Size = new Vector2(Screen.Width, Screen.Height);
        canvas.SetScale(1 / Screen.UnitsPerWorld);
        mUICamera.Shows = canvas;
        mWorldUIRoot = Layer(canvas, "WorldUIRoot");
        mRoot = Layer(canvas, "Windows");
        EffectRoot = Layer(canvas, "UIEffect", FirstFixedOrder);
        mGuideRoot = Layer(canvas, "GuideRoot", 8500);
        PrepareTouchBlock(Layer(canvas, "TouchBlock", FirstFixedOrder));
        mUILoadingRoot = Layer(canvas, "LoadingRoot", 9100);
        mUILoadingRoot.Active = false;
        AddDebugConsole();
    }

    static Node Layer(Node parent, string name, int? order = null)
    {
        var layer = parent.AddChild(name);
        layer.WithRect().Stretch();
        if (order is not null)
            layer.Add<Canvas>().Order = order;
        return layer;
    }

    public void ShowWorldUIRoot() => mWorldUIRoot.Active = true;
    public void HideWorldUIRoot() => mWorldUIRoot.Active = false;

    /// <summary>
    /// Loads an atlas that something on the screen asks for late. The home map hears of it, too: its ground may wait for it.
    /// </summary>
    [NotUsed]
    public void OnLoadAtlas(string atlasName, Action<SpriteAtlas?> callback)
    {
        DebugUtil.Log($"Loading the atlas '{atlasName}'.");
        callback(ResourcesManager.Instance.LoadSpriteAtlasVariant(atlasName));
        GameMain.App?.DecorationMgr?.OnHomeAtlasLoaded(atlasName);
    }

    /// <summary>
    /// Makes a window from its template and attaches its controller: "UIWorld/UIWorldMain" is run by UIWorldMainController.
    /// </summary>
    public UIWindow? CreateWindow(string windowName, string uiPrefix, UIWindowType type, UIWindowLayer layer)
    {
        var name = windowName[(windowName.LastIndexOf('/') + 1)..];
        // A window without a template for tablets shows its usual one.
        if (DeviceHelper.IsTablet && GetWideScreenWindowName(windowName) is var variant && variant != windowName
            && ResourcesManager.Instance.LoadResource<Template>($"{uiPrefix}/{variant}") is not null)
            windowName = variant;

        // Without a template there may still be one in the built-in resources: the launch screen asks its questions before any pool exists.
        var path = uiPrefix + "/" + windowName;
        var node = GameMain.App?.ObjectPoolMgr?.SpawnSceneObject(path) ?? BuiltInResources.Load<Template>("Export/" + path)?.Create(mRoot);
        if (node is null)
        {
            Log.Error($"The window '{windowName}' has no template.");
            return null;
        }
        if (!windowClasses.Value.TryGetValue(name + "Controller", out var create))
        {
            Log.Error($"The window '{windowName}' has no class {name}Controller.");
            SceneObjectPoolManager.Return(node);
            return null;
        }
        node.SetParent(mRoot, keepWorldPlace: false);
        node.Reset();
        // What covers the screen takes the taps that miss its buttons: nobody presses what lies behind.
        if (node.Get<Panel>() is not null)
            node.GetOrAdd<TouchArea>();
        // Windows open over a game that stands still, too.
        if (node.Get<Animator>() is { } animator)
            animator.InRealTime = true;
        var window = (UIWindow)node.Add(create());
        SetCanvasOrder(node);
        return window;
    }

    public string GetWideScreenWindowName(string windowName) =>
        wideScreenWindows.Contains(windowName[(windowName.LastIndexOf('/') + 1)..]) ? windowName + "_IPAD" : windowName;

    /// <summary>Draws a window above all that were shown before.</summary>
    public void SetCanvasOrder(Node window)
    {
        if (window.Get<Canvas>() is not { } own)
            return;
        own.Order = CanvasOrder;
        CanvasOrder += 2;
    }

    /// <summary>Numbers anew from the start, so that the orders never reach those of the notices.</summary>
    internal void RestartCanvasOrder(IEnumerable<UIWindow> open)
    {
        CanvasOrder = FirstOrder;
        // Questions keep theirs.
        foreach (var canvas in open.Select(static window => window.Node.Get<Canvas>()).Where(static own => own?.Order < FirstFixedOrder)
            .OrderBy(static own => own!.Order).ToList())
            SetCanvasOrder(canvas!.Node);
    }
}
