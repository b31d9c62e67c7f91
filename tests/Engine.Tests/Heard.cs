using Dwellory.Engine;

namespace Engine.Tests;

/// <summary>Hears what is logged, in place of the console, until it is disposed.</summary>
sealed class Heard : IDisposable
{
    readonly Action<string> usual = Log.Sink;

    public Heard() => Log.Sink = Lines.Add;

    public List<string> Lines { get; } = [];

    public void Dispose() => Log.Sink = usual;
}
