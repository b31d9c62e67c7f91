using System.Text.Json.Nodes;
using static TorvikSDK.CheckUpdateEvent.CheckUpdateEventType;
using static TorvikSDK.Network.API.Protocol.BiEventCommon.Types;

namespace TorvikSDK;

/// <summary>Asks the server, once a day at most, how old the program may be.</summary>
public sealed partial class VersionManager
{
    AppUpdateResult versionStatus = AppUpdateResult.Newest;

    /// <summary>Game time of the last question; null when it is to be asked again.</summary>
    double? appCheckedAt;

    /// <summary>
    /// Calls back at once with what is known so far. A new answer comes later, as a <see cref="CheckUpdateEvent"/>.
    /// </summary>
    public void CheckAppVersion(Action<AppUpdateResult> callback)
    {
        if (!OfflineMode && !(Time.Now - appCheckedAt < TimeSpan.SecondsPerDay))
            AskForOldestVersion();
        callback(versionStatus);
    }

    // Only the store of another platform reviews applications and tells their versions.
    [NotUsed] public bool IsAppInReview() => false;
    [NotUsed] public int GetIOSVersionCodeOnline() => -1;

    void AskForOldestVersion()
    {
        appCheckedAt = Time.Now;
        IServerClient.Current.SendCommonGameEvent(CommonGameEventType.CheckUpdateStart);
        IServerClient.Current.Send<CGetConfig, SGetConfig>(
            new CGetConfig { Route = "minSupportAppVer" },
            answer => TakeAnswer(answer.Config?.Json),
            (code, message, _) => FailCheck(code.ToString(), message));
    }

    void TakeAnswer(string? json)
    {
        if (Parse(json) is not { } answer)
        {
            FailCheck("json", "The answer about the oldest supported version is no JSON object.");
            return;
        }
        var isTooOld = TorvikNativeBridge.AndroidVersionCode < Number(answer["google"]);
        versionStatus = !isTooOld ? AppUpdateResult.Newest : IsForced(answer["force"]) ? AppUpdateResult.Force : AppUpdateResult.Suggested;
        EventManager.Instance.Trigger<CheckUpdateEvent>().Data(CHECK_UPDATE_EVENT_TYPE_FINISH, versionStatus).Trigger();
        IServerClient.Current.SendCommonGameEvent(CommonGameEventType.CheckUpdateSuccess, versionStatus.ToString());
    }

    void FailCheck(string code, string message)
    {
        DebugUtil.LogError("{0} {1}", code, message);
        versionStatus = AppUpdateResult.Newest;
        IServerClient.Current.SendCommonGameEvent(CommonGameEventType.CheckUpdateFailure, code, message);
    }

    // Numbers, flags and even objects may come as texts.
    static int Number(JsonNode? node) =>
        int.TryParse(node?.ToString(), out var number) ? number : 0;

    static bool IsForced(JsonNode? force) =>
        bool.TryParse(((force as JsonObject) ?? Parse(force?.ToString()))?["google"]?.ToString(), out var isForced) && isForced;

    static JsonObject? Parse(string? json)
    {
        try
        {
            return json is null ? null : JsonNode.Parse(json) as JsonObject;
        }
        catch (System.Text.Json.JsonException)
        {
            return null;
        }
    }
}
