namespace Dwellory;

/// <summary>What the common confirm window asks. Texts are those that the player reads, not keys.</summary>
public sealed class NoticeUIData
{
    public string DescString { get; set; } = "";

    public Action? OKCallback { get; set; }

    /// <summary>"OK" in the player's language when there is none.</summary>
    public string? OKButtonText { get; set; }

    public bool HasCancelButton { get; set; }
    public Action? CancelCallback { get; set; }

    /// <summary>"Cancel" in the player's language when there is none.</summary>
    public string? CancelButtonText { get; set; }

    public bool HasCloseButton { get; set; } = true;
    public bool HasOkButton { get; set; } = true;

    /// <summary>The window is gone before the callback runs: for callbacks that open the next question.</summary>
    public bool NoTweenClose { get; set; }

    /// <summary>The back key does nothing while the window is up.</summary>
    public bool IsLockSystemBack { get; set; }

    /// <summary>The window lies above everything else.</summary>
    public bool IsHighSortingOrder { get; set; } = true;

    /// <summary>
    /// What it says still holds; null for what stays true. A question that waits is asked this before it shows, and goes when it
    /// no longer holds.
    /// </summary>
    public Func<bool>? Holds { get; set; }

    /// <summary>OK runs its callback and leaves the window open.</summary>
    public bool IsOkNotClose { get; set; }

    internal bool SaysTheSameAs(NoticeUIData other) =>
        (DescString, OKCallback, CancelCallback) == (other.DescString, other.OKCallback, other.CancelCallback);
}
