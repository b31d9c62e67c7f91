/*
 * Builds the debug commands for the account and the save, such as logging personas, logging out
 * and clearing the save. They need nothing, so Comand.ClickCallBack runs them before the login and
 * with empty fields too, and they leave the panel open.
 */
namespace Dwellory;

static class AccountCommands
{
    public static Comand LogPersonas => new("Log the kept personas", Needs.Nothing, Closes: false,
        _ => DebugUtil.Log(PlayerPropertiesManager.Instance.PlayerProperties));

    /// <summary>
    /// The log line is written by the reply callback, so it appears only once the server has
    /// answered.
    /// </summary>
    public static Comand FetchPersonas => new("Log the server's personas", Needs.Nothing, Closes: false,
        _ => APIManager.Instance.Send<CGetPersonas, SGetPersonas>(new CGetPersonas(),
            static reply => Log.Info(reply.ToString()), null));

    public static Comand LogOut => new("Log out", Needs.Nothing, Closes: false, _ => AccountManager.Instance.Clear());

    public static Comand ClearSave => new("Clear the save", Needs.Nothing, Closes: false, _ =>
    {
        StorageManager.Instance.ClearAll();
        APIManager.Instance.Clear();
    });

    public static Comand ShowDeletionNotice => new("Deleted save notice", Needs.Nothing, Closes: false,
        _ => DeleteStoryModel.Instance.OpenDeleteStorageWindow(static () => { }));
}
