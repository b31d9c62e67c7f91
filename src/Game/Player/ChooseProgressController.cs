namespace Dwellory;

/// <summary>Asks which of two saves counts.</summary>
public static class ChooseProgressController
{
    public static bool IsOpenWindow => false;
}
