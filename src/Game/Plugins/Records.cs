namespace Nuvlet;

/// <summary>What a plug-in says of itself.</summary>
/// <param name="m_PluginParam">Its id with the service, such as the application's token.</param>
public sealed record PluginDefine(string m_PluginParam = "", string m_PluginName = "", string m_PluginVersion = "")
{
    /// <param name="services">Kinds of services of <see cref="Constants"/>. They are not kept.</param>
    public PluginDefine(string id, string type, string version, IEnumerable<int> services) : this(id, type, version) { }

    public override string ToString() =>
        $"[PluginDefine pluginId({m_PluginParam}), pluginType({m_PluginName}), pluginVersion({m_PluginVersion}))]";
}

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

    /// <summary>Reads a user from parts of a message; null when there are none.</summary>
    /// <exception cref="FormatException">The login state is no number.</exception>
    [NotUsed]
    public static UserInfo? Decode(string[]? str, int startIndex)
    {
        if (str is null or [])
            return null;
        return new UserInfo
        {
            userId = Part(0),
            userName = Part(1),
            userToken = Part(2),
            email = Part(3),
            status = Part(4) is { } state ? int.Parse(state) : 0,
            userPermissions = Part(5) is { } permissions ? [.. permissions.Split(',').Select(ReadPermission).OfType<int>()] : null,
        };

        string? Part(int index) => startIndex + index < str.Length ? str[startIndex + index] : null;
    }

    /// <summary>Without tokens and address, which must not reach a log.</summary>
    public override string ToString() => $"the user {userId}";

    static int? ReadPermission(string text)
    {
        if (int.TryParse(text, out var permission))
            return permission;
        SDK.FormatError("UserInfo.Create ----> {0} is not a valid permission number", text);
        return null;
    }
}

/// <summary>How a call to a service ended.</summary>
/// <param name="err">One of the error codes of <see cref="Constants"/>; 0 when all went well.</param>
/// <param name="channelErrno">The service's own number; -1 when it gave none.</param>
public sealed record SDKError(int err = Constants.kErrorSuccess, int channelErrno = 0, string? errmsg = null)
{
    public override string ToString() => $"[SDKPluginError err({err}), channelErrno({channelErrno}), errmsg({errmsg})]";
}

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
