namespace Dwellory;

/// <summary>How a window behaves towards the others. A window sets it in its <see cref="UIWindow.PrivateAwake"/>.</summary>
public sealed class UIType
{
    /// <summary>Opening the window first forgets the windows that wait under each other.</summary>
    public bool IsClearStack { get; set; }

    /// <summary>The home map can't be moved while the window is open.</summary>
    public bool IsLockMapMove { get; set; } = true;

    public UIFormType UIForms_Type { get; set; }
    public UIFormShowMode UIForms_ShowMode { get; set; }
}

public enum UIFormType { Normal, Fixed, PopUp }

public enum UIFormShowMode
{
    /// <summary>Stands beside the others.</summary>
    Normal,

    /// <summary>Takes the place of the one before until it closes.</summary>
    ReverseChange,

    /// <summary>Hides all others until it closes.</summary>
    HideOther,
}

public enum UIWindowType { Normal, PopupTip, Fixed }

public enum UIWindowLayer { None, Normal, Tips, Notice, Effect, Waiting, Max }
