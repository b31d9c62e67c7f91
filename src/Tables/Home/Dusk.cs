namespace Dwellory.Tables;

/// <summary>The colours of the evening on the hill, for the running game and for pictures of it.</summary>
public static class Dusk
{
    /// <summary>All that stands there is multiplied by it.</summary>
    public const string Shade = "#94A4D8";

    /// <summary>Then it is mixed in: so much of it near, and so much far up the hill.</summary>
    public const string Mist = "#33246E";

    public const float Near = 0.02f, Far = 0.14f;
}
