namespace Dwellory.Tables;

/// <summary>A column that holds the number of a kind. Who writes a table writes its word.</summary>
[AttributeUsage(AttributeTargets.Property)]
public abstract class KindAttribute : Attribute
{
    public abstract IReadOnlyDictionary<string, int> Words { get; }
}

/// <inheritdoc/>
public sealed class KindAttribute<T> : KindAttribute where T : IKinds
{
    public override IReadOnlyDictionary<string, int> Words => T.Words;
}

public interface IKinds
{
    /// <summary>The number of each kind, which is what the game saves and sends, by its word. Only with a kind "" may a cell be empty.</summary>
    static abstract IReadOnlyDictionary<string, int> Words { get; }
}

/// <summary>Kinds whose words are the names of an enum. "None" is an empty cell.</summary>
public sealed class Named<T> : IKinds where T : struct, Enum
{
    public static IReadOnlyDictionary<string, int> Words { get; } =
        Enum.GetValues<T>().ToDictionary(static kind => $"{kind}" is "None" ? "" : $"{kind}", static kind => Convert.ToInt32(kind));
}
