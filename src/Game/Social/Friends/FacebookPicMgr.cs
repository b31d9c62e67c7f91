namespace Dwellory;

/// <summary>Fetches the pictures of friends.</summary>
public sealed class FacebookPicMgr : Manager<FacebookPicMgr>
{
    static string fbAvatarUrl => ConfigurationController.Instance.APIServerURL + "/{0}/picture?width=84&height=84&type=normal";

    public string GetFacebookPicUrl(string? fbId) =>
        string.IsNullOrEmpty(fbId) ? "" : string.Format(fbAvatarUrl, Uri.EscapeDataString(fbId));

    /// <summary>Calls back with the id and the picture once it is there; never when it can't be had.</summary>
    public void GetFacebookPic(string fbId, Action<string, Sprite>? callback) =>
        WebPicture.Fetch(GetFacebookPicUrl(fbId), this, picture => callback?.Invoke(fbId, picture));

    /// <summary>Withdraws everybody's wait for this friend's picture.</summary>
    [NotUsed]
    public void RemoveImageDownloadingCallBack(string fbId) =>
        NetworkFileIOManager.Instance.RemoveGetFileBytesResponse(GetFacebookPicUrl(fbId));
}
