namespace Dwellory;

/// <summary>One planned tap.</summary>
public class RobotAction(BaseComponent component)
{
    public BaseComponent Component { get; } = component;

    public virtual void Run() => Component.OnBtnClick(doScale: false);

    public int GetAreaId() => Component is AnimComponent ? 0 : Component.BaseAreaId;

    public override string ToString() => $"ClickAction {Component.GetType().Name} {GetAreaId()}";
}

/// <summary>Lets the time of one tap pass.</summary>
[NotUsed]
public sealed class RobotWaitAction(BaseComponent component) : RobotAction(component)
{
    public override void Run() { }
}

/// <summary>Taps, and if that does nothing taps twice, which throws the food away.</summary>
public sealed class RobotThrowAction(BaseComponent component) : RobotAction(component)
{
    public override void Run()
    {
        if (!Component.OnBtnClick(doScale: false))
            Component.OnDoubleClick(doScale: false);
    }

    public override string ToString() => $"ThrowAction {Component.GetType().Name}";
}
