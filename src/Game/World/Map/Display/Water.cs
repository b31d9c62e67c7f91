namespace Dwellory;

/// <summary>Water whose waves follow a time that somebody feeds it: its looping clip stands where that time says.</summary>
public sealed class WaterMaterial(Animator waves)
{
    /// <summary>None for an object without clips.</summary>
    public static WaterMaterial? Of(Node water) => water.Get<Animator>() is { } waves ? new WaterMaterial(waves) : null;

    /// <param name="seconds">A float would soon be too coarse: some leave the game open for days.</param>
    public void SetFloat(string name, double seconds)
    {
        waves.Speed = 0;
        if (waves.Current is { } clip && waves.Length(clip) is > 0 and var length)
            waves.Seek((float)(seconds % length));
    }
}

/// <summary>Water that moves for as long as it is seen. In a template: tag="Sea" on an object with a looping clip.</summary>
public sealed class Sea : Component
{
    double seen;

    public WaterMaterial? Material { get; set; }

    protected override void OnStarted() => Material ??= WaterMaterial.Of(Node);

    protected override void OnLateUpdate(float seconds) => Material?.SetFloat("_Dt", seen += seconds);
}

/// <summary>Water that runs by the game's clock, so all stretches of a river keep in step. In a template: tag="River".</summary>
public sealed class RiverWater : Component
{
    const float Pace = 1.5f;

    public WaterMaterial? mMateiral { get; private set; }

    protected override void OnStarted() => mMateiral = WaterMaterial.Of(Node);

    protected override void OnLateUpdate(float seconds) => mMateiral?.SetFloat("u_time", Time.Now * Pace);
}
