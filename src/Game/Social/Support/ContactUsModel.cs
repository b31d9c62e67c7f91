/*
 * Loads the support conversation from the server and sends new messages, holding the last list and
 * the last message for the window to show. Each request takes one callback for success and one for
 * failure; what a callback needs is stored before it runs, so it reads the result from the
 * properties. The player's account supplies the id and some of the details sent along, as well as
 * the address to suggest.
 */
using System.Text.RegularExpressions;

namespace Quenlo;

/// <summary>The player's conversation with support, which the server keeps.</summary>
public sealed partial class ContactUsModel : Manager<ContactUsModel>
{
    /// <summary>
    /// Null until a first answer comes; a failed request leaves the earlier list in place.
    /// </summary>
    public SListUserComplainMessage? MessageList { get; private set; }

    /// <summary>The message that was sent last.</summary>
    public UserComplainMessage? TempSendMessage { get; private set; }

    static StorageCommon Account => StorageManager.Instance.GetStorage<StorageCommon>();

    /// <summary>Whoever calls it has made the model.</summary>
    [NotUsed] public void ForceInit() { }

    public static bool IsEmail(string? text) => !string.IsNullOrEmpty(text) && Email().IsMatch(text.Trim());

    // Without the nested repetition that a long wrong address would keep busy for hours.
    [GeneratedRegex(@"^[0-9a-zA-Z](?:[-.\w]*[0-9a-zA-Z])?@(?:[0-9a-zA-Z][-\w]*[0-9a-zA-Z]\.)+[a-zA-Z]{2,9}$", RegexOptions.NonBacktracking)]
    private static partial Regex Email();

    public void GetMessageList(Action resultCB, Action errorCB) =>
        APIManager.Instance.Send<CListUserComplainMessage, SListUserComplainMessage>(
        new CListUserComplainMessage(),
        reply =>
        {
            MessageList = reply;
            resultCB();
        },
        (error, text, _) =>
        {
            errorCB();
            DebugUtil.LogError("ContactUs get messageList failed errno = {0} errmsg = {1}", error, text);
        });

    public void SenMyMessage(string email, string message, Action resultCB, Action errorCB)
    {
        // Set before the request goes out and kept when it fails, so it tells what was tried, not
        // what arrived.
        TempSendMessage = new UserComplainMessage
        {
            PlayerId = Account.PlayerId,
            Message = message,
            MessageType = UserComplainMessage.Types.MessageType.Complain,
            CreatedAt = (ulong)Time.UtcMilliseconds,
            Email = email,
            RevenueUsdCents = Account.RevenueUSDCents,
            DeviceType = DeviceHelper.GetDeviceType(),
            DeviceModel = DeviceHelper.GetDeviceModel(),
            DeviceMemory = $"{DeviceHelper.GetTotalMemory()}",
            NetworkType = $"{DeviceHelper.GetNetworkStatus()}",
            ResVersion = Account.ResVersion,
            NativeVersion = $"{TorvikNativeBridge.GetVersionCode()}",
            Platform = (Platform)DeviceHelper.GetPlatform(),
        };
        APIManager.Instance.Send<CSendUserComplainMessage, SSendUserComplainMessage>(
            new CSendUserComplainMessage { Message = TempSendMessage },
            _ => resultCB(),
            (error, text, _) =>
            {
                DebugUtil.LogError("ContactUs send message failed errno = {0} errmsg = {1}", error, text);
                errorCB();
            });
    }

    /// <summary>
    /// The account's own address wins over the Facebook one; callers must expect an empty result.
    /// </summary>
    public string GetSubscribeEmailAddress() => Account.Email != "" ? Account.Email : Account.FacebookEmail;
}
