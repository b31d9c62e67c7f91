using System.Text.Json;
using static TorvikSDK.Network.API.Protocol.SInviteFinished.Types;

namespace Dwellory;

/// <summary>The social network of this game: the made-up neighbours of its own server. Nothing here leaves the computer.</summary>
public sealed partial class NeighboursNetwork : Manager<NeighboursNetwork>, ISocialNetwork
{
    const string TokenKey = "NeighboursToken";

    // Whether the next invitation would be taken up, and when the server has said so.
    DwelloryNext next;
    Countdown heard;

    /// <summary>The device with the checksum of its login, so it proves no more than a device login does.</summary>
    public static string DeviceToken =>
        $"{DeviceHelper.GetDeviceId()}:{Sha1.HashEx(DeviceHelper.GetDeviceId() + ConfigurationController.Instance.APIServerSecret)}";

    /// <summary>
    /// The token of the player who is signed in; empty when nobody is. It is made anew each time: a new server has another secret.
    /// </summary>
    public string Token => Stage.Store.Has(TokenKey) ? DeviceToken : "";

    public bool IsTokenActive => Token != "" && !IsTokenLapsed;

    // What can go wrong with a network, for tests and testers to set.
    public bool IsTokenLapsed { get; set; }
    public bool IsDataAccessExpired { get; set; }
    public GraphResult? ErrorAnswer { get; set; }

    /// <summary>As if the network had an application of its own here, with a feed.</summary>
    public bool IsInstalled { get; set; }

    /// <summary>Signs the player in and gives their token.</summary>
    public string SignIn()
    {
        IsTokenLapsed = false;
        Stage.Store.Set(TokenKey, "signed in");
        return Token;
    }

    public void SignOut() => Stage.Store.Delete(TokenKey);

    public void RenewDataAccess(Action done)
    {
        IsDataAccessExpired = false;
        done();
    }

    public void Ask(string path, IReadOnlyDictionary<string, string>? form, Action<GraphResult> answer)
    {
        if (ErrorAnswer is { } error)
            answer(error);
        else if (path.TrimStart('/').StartsWith("me/friends", StringComparison.Ordinal))
            APIManager.Instance.Send<CGetFriends, SGetFriends>(
                new CGetFriends(),
                reply => answer(new(ToJson(reply))),
                (code, message, _) => answer(new("{}", $"{code} {message}")));
        else if (path.TrimStart('/').StartsWith("me?", StringComparison.Ordinal))
            answer(DescribePlayer());
        else
            answer(new(form is null ? """{"data":[]}""" : """{"success":true}"""));
    }

    static string ToJson(SGetFriends friends) => JsonSerializer.Serialize(new
    {
        data = friends.PlayerInfoList.Select(friend => new
        {
            id = friend.FacebookId,
            name = friend.FacebookName,
            picture =
                new { data = new { url = FacebookPicMgr.Instance.GetFacebookPicUrl(friend.FacebookId), width = 84, height = 84 } },
        }),
    });

    public void Invite(string message) => HandOverInvitation();

    /// <summary>
    /// Nobody else would take an invitation up, so a neighbour does: it sends the player's own code to the server.
    /// </summary>
    public void HandOverInvitation() => TellInvitation($"{StorageManager.Instance.GetStorage<StorageCommon>().PlayerId}");

    /// <summary>Why nobody would take up another invitation now, as far as the server has said.</summary>
    public NoNeed? NoNeedOfInvitation => next switch
    {
        DwelloryNext.Tomorrow when heard.IsToday(Time.UtcMilliseconds) => new("&key.UI_invite_tomorrow"),
        DwelloryNext.NobodyLeft => new("&key.UI_invite_nobody_left"),
        _ => null,
    };

    public void AskForNeighbours() => TellInvitation("");

    void TellInvitation(string code) => APIManager.Instance.Send<CInviteFinished, SInviteFinished>(
        new CInviteFinished { InviteCode = code },
        reply => (next, heard) = (reply.DwelloryNext, Countdown.OfDay(Time.UtcMilliseconds)),
        static (code, message, _) => DebugUtil.Log("The invitation did not arrive: {0} {1}", code, message));

    public void ShareLink(Uri link, string title, string description, Uri? picture) =>
        ShareSheet.Show(new(title, description, link.AbsoluteUri, picture?.AbsoluteUri ?? ""));

    public bool SendLink(string link, string picture, string pageId, string title, string subtitle, string button)
    {
        if (!AccountManager.Instance.HasBindFacebook())
            return false;
        ShareSheet.Show(new(title, subtitle, link, picture, IsForNeighbours: true));
        return true;
    }
}
