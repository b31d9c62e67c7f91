namespace Dwellory;

/// <summary>The present for a first purchase.</summary>
public sealed class FirstPayModel : Manager<FirstPayModel>
{
    public bool CheckFirstPayOpen() => false;
}
