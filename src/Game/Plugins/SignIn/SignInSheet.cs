namespace Nuvlet;

/// <summary>The question of both stand-ins for a sign-in.</summary>
public sealed class SignInSheet : Sheet
{
    public const string Template = "UI/UICommon/SignInSheet";

    /// <summary>Whom the player connects with; the name is that of the sheet's picture and ends the keys of its texts.</summary>
    public enum With { Neighbours, Computer }

    /// <summary>Answers once: true for "Connect".</summary>
    public static void Ask(With whom, Action<bool> answer)
    {
        if (Open<SignInSheet>(Template) is not { } sheet)
        {
            Stage.Post(() => answer(false));
            return;
        }
        foreach (var picture in sheet.Part("Sheet/Pictures").Children)
            picture.Active = picture.Name == $"{whom}";
        sheet.Part<LocalizeTextLabel>("Sheet/Note").SetTerm($"&key.UI_sign_in_note_{whom}");
        sheet.Part<LocalizeTextLabel>("Sheet/Title").SetTerm($"&key.UI_sign_in_title_{whom}");
        sheet.Answer("Sheet/Buttons/ConnectButton", () => answer(true));
        sheet.Decline("Sheet/Buttons/CancelButton", () => answer(false));
    }
}
