namespace Dwellory;

/// <summary>
/// For what points, speaks or announces: it can't be seen while a window, a sheet or the curtains lie over it, where it would
/// shine dimly through.
/// </summary>
public sealed class HiddenWhenCovered : Component
{
    protected override void OnEnabled() => Update();
    protected override void OnLateUpdate(float seconds) => Update();

    void Update() => Node.Alpha = UIRoot.Instance.IsCovered(Node) ? 0 : 1;
}
