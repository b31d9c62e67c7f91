namespace Nuvlet;

/// <summary>The door to all outside services.</summary>
public sealed class SDK
{
    static readonly SDK instance = new();

    public static SDK GetInstance() => instance;
}
