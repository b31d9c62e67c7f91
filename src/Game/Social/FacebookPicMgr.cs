namespace Dwellory;

/// <summary>Fetches the pictures of friends.</summary>
public sealed class FacebookPicMgr : Manager<FacebookPicMgr>
{
    /// <summary>Calls back with the id and the picture once it is there.</summary>
    public void GetFacebookPic(string fbId, Action<string, Sprite?> callback) { }
}
