namespace Dwellory;

/// <summary>The days on which flowers count double. There are none yet.</summary>
public sealed class DoubleFlowerActivityModel : Manager<DoubleFlowerActivityModel>
{
    public bool IsActivityOpened() => false;
}
