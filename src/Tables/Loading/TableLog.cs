namespace Dwellory.Tables;

/// <summary>Where the tables say what is wrong with them. The game connects its own logs.</summary>
public static class TableLog
{
    /// <summary>Shipped tables that are missing or broken.</summary>
    public static Action<string> Error { get; set; } = static line => Console.Error.WriteLine(line);

    /// <summary>What only a developer wants to read, such as faults in a server's configuration.</summary>
    public static Action<string> Debug { get; set; } = _ => { };
}
