using System.Text.Json;
using static TorvikSDK.Network.API.Protocol.BiEventCommon.Types;

namespace TorvikSDK;

/// <summary>The player's friends in the social network.</summary>
public sealed partial class FacebookManager
{
    const int Renewed = 1, Valid = 100;

    static readonly JsonSerializerOptions anyCase = new() { PropertyNameCaseInsensitive = true };

    /// <summary>Only a changed password makes the player sign in again; without this, every refusal does.</summary>
    public bool ReauthFacebookAccessTokenCareCode { get; set; } = true;

    /// <summary>A friend in the social network.</summary>
    public sealed record FacebookFriendInfoModel(string Id, string Name, string AvatarUrl = "", int AvatarHeight = 0,
        int AvatarWidth = 0, bool Is_sihouette = false);

    // The network's answer, member by member.
    sealed record FacebookRawDataModel(List<FacebookFriendModel>? Data);
    sealed record FacebookFriendModel(string? Id, string? Name, FacebookDataModel? Picture);
    sealed record FacebookDataModel(FacebookFriendImageModel? Data);
    sealed record FacebookFriendImageModel(int Height, int Width, bool Is_sihouette, string? Url);

    /// <summary>Friends who play, too. There is no answer when the player must sign in again first.</summary>
    public void GetFBFriendInGame(Action<List<FacebookFriendInfoModel>>? callback)
    {
        if (Network is null || !AccountManager.Instance.HasBindFacebook())
            callback?.Invoke([]);
        else
            GetFriends("me/friends?fields=id,name,picture", callback);
    }

    /// <summary>Friends who could be invited.</summary>
    [NotUsed]
    public void GetFBFriendInvitable(Action<List<FacebookFriendInfoModel>>? callback)
    {
        if (Network is not null && AccountManager.Instance.HasBindFacebook())
            GetFriends("/me/invitable_friends?fields=id,name,picture", callback);
    }

    /// <summary>Calls back with 100 when the player's data can be read, with 1 when that was renewed and with 0 when it wasn't.</summary>
    public void RequestFBData(Action<int> callback)
    {
        if (!TorvikNativeBridge.isFaceBookAccessTokenActive())
        {
            EventManager.Instance.Trigger<ReauthFacebookAccessTokenComfirmEvent>().Trigger();
            Report(CommonGameEventType.ReauthFacebookAccessTokenComfirm);
        }
        else if (!TorvikNativeBridge.isFacebookDataAccessExpired())
            callback(Valid);
        else
        {
            EventManager.Instance.Trigger<ReauthFacebookDataAccessPopEvent>().Trigger();
            Report(CommonGameEventType.ReauthFacebookDataAccessPop);
            TorvikNativeBridge.ReauthorizeFacebookDataAccess(callback);
        }
    }

    /// <summary>Reports what the network refused. When it is the login, the player is asked to sign in again.</summary>
    public void CheckGraphAPIError(GraphResult result)
    {
        BIManager.Instance.SendErrorEvent(
            new ErrorEvent { Errno = "FacebookGraphAPIError", Errmsg = $"error : {result.Error} result : {result.RawResult}" });
        try
        {
            using var answer = JsonDocument.Parse(result.RawResult);
            if (Member(answer.RootElement, "error") is { } error && IsLoginRefused(error))
                EventManager.Instance.Trigger<ReauthFacebookAccessTokenComfirmEvent>().Trigger();
        }
        catch (JsonException unreadable)
        {
            DebugUtil.LogError(unreadable.Message);
        }
    }

    bool IsLoginRefused(JsonElement error)
    {
        return Text("type").Equals("oauthexception", StringComparison.OrdinalIgnoreCase)
            && (!ReauthFacebookAccessTokenCareCode || Text("code") == "190" && Text("error_subcode") == "460");

        string Text(string name) => $"{Member(error, name)}";
    }

    static JsonElement? Member(JsonElement parent, string name) =>
        parent.ValueKind == JsonValueKind.Object && parent.TryGetProperty(name, out var member) ? member : null;

    // The network answers on any thread; the game goes on with it on its own.
    void GetFriends(string path, Action<List<FacebookFriendInfoModel>>? callback) => RequestFBData(access => Stage.Post(() =>
    {
        if (access == Renewed)
        {
            EventManager.Instance.Trigger<ReauthFacebookDataAccessSuccessEvent>().Trigger();
            Report(CommonGameEventType.ReauthFacebookDataAccessSuccess);
        }
        else if (access != Valid)
        {
            EventManager.Instance.Trigger<ReauthFacebookDataAccessFailureEvent>().Trigger();
            Report(CommonGameEventType.ReauthFacebookDataAccessFailure);
            callback?.Invoke([]);
            return;
        }
        Network?.Ask(path, form: null, result => Stage.Post(() =>
        {
            callback?.Invoke(result.Error is null ? ReadFriends(result.RawResult) : []);
            if (result.Error is not null)
                CheckGraphAPIError(result);
        }));
    }));

    static List<FacebookFriendInfoModel> ReadFriends(string json)
    {
        try
        {
            var friends = JsonSerializer.Deserialize<FacebookRawDataModel>(json, anyCase)?.Data ?? [];
            return [.. friends.Select(friend => friend.Picture?.Data is { } picture
                ? new FacebookFriendInfoModel(
                    friend.Id ?? "", friend.Name ?? "", picture.Url ?? "", picture.Height, picture.Width, picture.Is_sihouette)
                : new FacebookFriendInfoModel(friend.Id ?? "", friend.Name ?? ""))];
        }
        catch (JsonException unreadable)
        {
            DebugUtil.LogError(unreadable.Message);
            return [];
        }
    }

    static void Report(CommonGameEventType type) => BIManager.Instance.SendCommonGameEvent(type);
}
