/*
 * Lets others read the camera, which starts null, but not replace it.
 */
namespace Dwellory;

public sealed class DecorationWorld
{
    /// <summary>The map's camera.</summary>
    public PinchMapComponent? pinchMap { get; private set; }
}
