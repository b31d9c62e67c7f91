namespace Dwellory;

/// <summary>
/// Stands in for a screen of the platform: a purchase, a video, a sign-in. It is no window of <see cref="UIManager"/>: it lies
/// above touch block and waiting overlay, runs on real time and stays when a scene ends. Its template uses the part "Sheet".
/// </summary>
public abstract class Sheet : Component
{
    const int Order = 9500;

    static Sheet? latest;

    DecorationWorld? lockedWorld;
    Button? decline;
    bool isClosed;

    /// <summary>The sheet that waits for the player, if any.</summary>
    public static Sheet? Shown => latest.Alive() && !latest.isClosed ? latest : null;

    protected static T? Open<T>(string template) where T : Sheet, new()
    {
        if (ResourcesManager.Instance.LoadResource<Template>(template)?.Create(UIRoot.Instance.mRoot) is not { } node)
        {
            Log.Error($"The sheet '{template}' has no template.");
            return null;
        }
        node.GetOrAdd<Canvas>().Order = Order;
        node.GetOrAdd<TouchArea>();
        foreach (var animator in node.GetAllInTree<Animator>())
            animator.InRealTime = true;
        foreach (var figure in node.GetAllInTree<Figure>())
            figure.InRealTime = true;
        var sheet = node.Add<T>();
        sheet.lockedWorld = GameMain.App?.DecorationMgr?.CurrentWorld;
        sheet.lockedWorld?.PinchMap?.DisableMove();
        AudioManager.PlaySound("sfx_panel_in");
        latest = sheet;
        return sheet;
    }

    /// <summary>Lets a button close the sheet and then call. Only the first answer counts.</summary>
    protected Button Answer(string path, Action then) => this.Bind(path, () =>
    {
        if (Close())
            then();
    });

    /// <summary>The same for the button that declines, or just closes: the back key presses it, too.</summary>
    protected void Decline(string path, Action then) => decline = Answer(path, then);

    /// <summary>What the back key does.</summary>
    public void GoBack() => decline?.Click();

    /// <summary>Counts as closed at once; the way out swallows the rest of a double click. False when it was closed already.</summary>
    public bool Close()
    {
        if (isClosed)
            return false;
        isClosed = true;
        lockedWorld?.PinchMap?.EnableMove();
        Run(async () =>
        {
            if (Node.Get<Animator>() is { } animator)
                await animator.Play("disappear");
            Node.Destroy();
        });
        return true;
    }
}
