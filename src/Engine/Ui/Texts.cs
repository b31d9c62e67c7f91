namespace Dwellory.Engine;

/// <summary>Where labels get the texts of the player's language. The game sets the look-up.</summary>
public static class Texts
{
    /// <summary>Gives the text of a key such as "UI_button_retry_text", or null when there is none.</summary>
    public static Func<string, string?>? Resolve { get; set; }

    /// <summary>Counts the changes of the language.</summary>
    internal static int Language { get; private set; }

    /// <summary>Call it when the language has changed: labels with a key look it up again.</summary>
    public static void TellChanged() => Language++;

    /// <summary>The text of a key; one that is missing shows its key, so that it is found.</summary>
    public static string Get(string key)
    {
        if (Resolve?.Invoke(key) is { } text)
            return text;
        if (Resolve is not null)
            Log.Once($"The text '{key}' is missing.");
        return key;
    }
}
