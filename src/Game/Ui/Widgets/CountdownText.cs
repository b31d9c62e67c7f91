namespace Dwellory;

/// <summary>A countdown in a label. It can be set in every frame: the label is written anew only when another second has begun.</summary>
sealed class CountdownText(LocalizeTextLabel label)
{
    const long Nothing = -1, Ended = -2;

    long shown = Nothing; // seconds

    public void Show(long milliseconds)
    {
        if (IsNew(milliseconds / 1000))
            label.SetText(Utils.GetTimeString("%mm:%ss", (int)shown));
    }

    /// <summary>Shows the text of a key in place of a time.</summary>
    public void End(string term)
    {
        if (IsNew(Ended))
            label.SetTerm(term);
    }

    bool IsNew(long now)
    {
        var isNew = now != shown;
        shown = now;
        return isNew;
    }
}
