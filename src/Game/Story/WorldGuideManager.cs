namespace Dwellory;

/// <summary>Leads the player's first steps on the home map.</summary>
public sealed class WorldGuideManager
{
    public void Init() { }
    public void Update() { }
    public void Clean() { }
}
