namespace Dwellory;

/// <summary>Does what a link asks for that opened the game.</summary>
public sealed class DeepLinkModel : Manager<DeepLinkModel>
{
    public void OnWorking(DeepLinkEvent link) { }
}
