namespace Dwellory;

/// <summary>What the wheel, visits and steals say when something can't be done.</summary>
static class SpinNotices
{
    public const string ServerError = "&key.UI_errmsg_server_5";

    public static void TellServerError() => NoticeController.Tell(ServerError);

    /// <summary>Whether there is a network; if not, the player is told.</summary>
    public static bool NeedNetwork()
    {
        if (!IServerClient.Current.HasNetwork)
            NoticeController.TellNoNetwork();
        return IServerClient.Current.HasNetwork;
    }
}
