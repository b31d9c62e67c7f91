using System.Numerics;

namespace Dwellory.Engine;

/// <summary>A component that knows how large its object should be.</summary>
public interface IMeasured
{
    /// <param name="width">The width that is there; infinite when the object may be as wide as it likes.</param>
    Vector2 Measure(float width);
}
