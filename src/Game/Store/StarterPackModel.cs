namespace Dwellory;

public sealed class StarterPackModel : Manager<StarterPackModel>
{
    public void Init() { }
}
