using System.Numerics;

namespace Dwellory;

/// <summary>The arrow that fills up under a finger while its press becomes a long one.</summary>
public sealed class LongPressArrowComponent : Component, PoolableComponent
{
    public const string Template = "UI/UIWorld/LongPressArrow";

    const float FillSeconds = 0.5f;

    Image Arrow => field ??= this.Part<Image>("Arrow");

    public void Show(Vector2 screenPos)
    {
        Empty();
        Node.Active = true;
        Node.Position = new Vector3(UIRoot.Instance.mRoot.ScreenToLocal(screenPos), 0);
        Tween.Number(0, 1, FillSeconds, amount => Arrow.FillAmount = amount, Node).Then(Hide);
    }

    public void Hide() => Node.Active = false;

    public void OnSpawn() => Empty();
    public void OnDespawn() => Empty();

    void Empty()
    {
        Tween.KillAll(Node);
        Arrow.FillAmount = 0;
    }
}

/// <summary>Marks an object that answers a long press.</summary>
[NotUsed]
public sealed class LongPressComponent : Component;
