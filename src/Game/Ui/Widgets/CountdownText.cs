namespace Dwellory;

/// <summary>A countdown in a label. It can be set in every frame: the label is written anew only when another second has begun.</summary>
sealed class CountdownText(LocalizeTextLabel label)
{
    const long Nothing = -1, Ended = -2;

    long shown = Nothing; // seconds

    /// <summary>The time that is left: "01:02:03", "2d 5h", or in full "2d 05:10".</summary>
    public static string Of(long milliseconds, bool isFull = false)
    {
        var time = TimeSpan.FromSeconds(Math.Max(0, milliseconds / 1000));
        if (time.Days == 0)
            return time.ToString(@"hh\:mm\:ss");
        var days = time.Days.ToString() + LocalizationManager.Instance.GetLocalizedString("&key.UI_common_time_d");
        if (isFull)
            return $"{days} {time:hh\\:mm}";
        // Half an hour more than full days counts as one hour.
        var hours = time.Hours > 0 ? time.Hours : time.Minutes >= 30 ? 1 : 0;
        return hours == 0 ? days : days + " " + hours + LocalizationManager.Instance.GetLocalizedString("&key.UI_common_time_h");
    }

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
