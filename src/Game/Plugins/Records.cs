namespace Nuvlet;

/// <summary>What a plug-in says of itself.</summary>
/// <param name="m_PluginParam">Its id with the service, such as the application's token.</param>
public sealed record PluginDefine(string m_PluginParam = "", string m_PluginName = "", string m_PluginVersion = "");

/// <summary>A user as a login service knows it.</summary>
public sealed record UserInfo
{
    public string? userId { get; init; }
    public string? userName { get; init; }
    public string? userToken { get; init; }
    public string? email { get; init; }

    /// <summary>One of the login states of <see cref="Constants"/>.</summary>
    public int status { get; init; }

    public int[]? userPermissions { get; init; }
    public string? appleIdentityToken { get; init; }
    public string? appleAuthorizationCode { get; init; }
}

/// <summary>How a call to a service ended.</summary>
/// <param name="err">One of the error codes of <see cref="Constants"/>; 0 when all went well.</param>
/// <param name="channelErrno">The service's own number; -1 when it gave none.</param>
public sealed record SDKError(int err = Constants.kErrorSuccess, int channelErrno = 0, string? errmsg = null);

/// <summary>A report of a crash or another fault.</summary>
public sealed record PARAMErrorReport
{
    public string? logFilePath { get; init; }
    public string? reason { get; init; }
    public string[]? stackTrace { get; init; }
    public string? gameVersion { get; init; }
    public int urgentLevel { get; init; }
    public string? userId { get; init; }
    public string? userContact { get; init; }
    public long utcTimeInSeconds { get; init; }
    public string? description { get; init; }
}
