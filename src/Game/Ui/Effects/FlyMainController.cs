namespace Dwellory;

/// <summary>An empty window over the others, for what flies.</summary>
[NotUsed]
public sealed class FlyMainController : UIWindow
{
    public const string Path = "UICommon/FlyMain";

    const int Order = 8000;

    protected override void PrivateAwake()
    {
        foreach (var canvas in Node.GetAllInTree<Canvas>())
            canvas.Order = Order;
    }
}
