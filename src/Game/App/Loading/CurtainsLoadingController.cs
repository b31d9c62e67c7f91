namespace Dwellory;

/// <summary>The curtains between two scenes.</summary>
public sealed class CurtainsLoadingController : Component
{
    public void Init(CurtainsLoadingParm parm, Action? closed, Action? opened)
    {
    }
}
