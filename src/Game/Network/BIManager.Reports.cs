using Google.Protobuf;
using static TorvikSDK.Network.API.Protocol.BiEventCommon.Types;

namespace TorvikSDK;

/// <summary>
/// The reports of the game's foundation: steps of the login, purchases, faults. The game's own come from <see cref="DIZE"/>.
/// </summary>
public sealed partial class BIManager
{
    const ulong ERROR_EVENT_SLIDE_WINDOW_SIZE = 10_000; // milliseconds
    const int ERROR_EVENT_MAX_COUNT_IN_WINDOW = 10;
    const int DeepestCause = 15;

    readonly Dictionary<string, ThirdPartyTrackingConfig> thirdPartyTrackingConfigs = [];
    ulong errorEventSlidingWindow;
    int errorEventCountInWindow;

    /// <summary>Sends one of the kinds that <see cref="BiEventCommon"/> can carry.</summary>
    public void SendCommonEvent(IMessage message)
    {
        var wrapped = new BiEventCommon();
        MessageTypes.Set(wrapped, message.Descriptor.Name, message);
        SendEvent(wrapped);
    }

    public void SendCommonGameEvent(CommonGameEventType type, params IEnumerable<string> texts) =>
        SendCommonEvent(new CommonGameEvent { CommonGameEventType = type, Params = { texts } });

    /// <summary>Reports a fault, unless there were too many in the last seconds.</summary>
    public void SendErrorEvent(ErrorEvent errorEvent)
    {
        var window = (ulong)Time.UtcMilliseconds / ERROR_EVENT_SLIDE_WINDOW_SIZE;
        if (window != errorEventSlidingWindow)
            (errorEventSlidingWindow, errorEventCountInWindow) = (window, 0);
        else if (errorEventCountInWindow > ERROR_EVENT_MAX_COUNT_IN_WINDOW)
            return;
        errorEventCountInWindow++;
        SendCommonEvent(errorEvent);
    }

    /// <summary>Reports an exception after which the game goes on, and what has caused it.</summary>
    public void SendException(Exception exception, int depth)
    {
        for (var cause = exception; cause != null && depth <= DeepestCause + 1; cause = cause.InnerException, depth++)
        {
            var (type, stack) = (cause.GetType().FullName ?? "", cause.StackTrace ?? "");
            Log.Error($"Error Type: {type} , Msg : {cause.Message}\n Stack : {stack}");
            SendErrorEvent(new ErrorEvent { Errno = type, LogType = "Exception", Errmsg = cause.Message, Stack = stack });
            SDK.GetInstance().firebasePlugin?.LogException(cause);
            SDK.GetInstance().logService.SendErrorReport(
                new PARAMErrorReport { reason = $"{type}: {cause.Message}", stackTrace = stack.Split('\n') });
        }
    }

    /// <summary>Lets the outside services count an event of the game, too.</summary>
    [NotUsed]
    public void AddThirdPartyTrackingConfig(string gameEvent, ThirdPartyTrackingConfig config) =>
        thirdPartyTrackingConfigs.Add(Plain(gameEvent), config);

    public ThirdPartyTrackingConfig? GetThirdPartyTrackingConfig(string gameEvent) =>
        thirdPartyTrackingConfigs.GetValueOrDefault(Plain(gameEvent));

    void Forward(IMessage message)
    {
        if (message is not BiEventQZR { GameEvent: { } game } || GetThirdPartyTrackingConfig($"{game.GameEventType}") is not { } config)
            return;
        if (config.enableFirebase)
            SDK.GetInstance().firebase?.TrackEvent($"{game.GameEventType}", 0, "{}");
        if (config.enableAdjust && config.adjustEventToken != "")
            SDK.GetInstance().adjustPlugin?.TrackEventWithToken(config.adjustEventToken);
    }

    static string Plain(string gameEvent) => gameEvent.Replace("_", "").ToLowerInvariant();
}

/// <summary>Which outside services count an event of the game.</summary>
public sealed record ThirdPartyTrackingConfig(string eventName, bool enableAdjust, bool enableFirebase, string adjustEventToken);
